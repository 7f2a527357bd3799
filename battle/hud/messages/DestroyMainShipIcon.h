#pragma once

#include "engine/math/Curve.h"
#include "engine/ui/Image.h"
#include "ui/common/Namespaces.h"

namespace Game {

class BattleScreen;
class UnitView;

/// A ship's icon that flies from a wreck to the score of the side that destroyed it. The score changes when
/// it lands.
class DestroyMainShipIcon final : public Component {
public:
  static void Describe(Class<DestroyMainShipIcon>& c);

  /// Starts an icon at a destroyed ship. The view is not needed afterwards.
  static Ref<DestroyMainShipIcon> Create(BattleScreen& battleScreen, const UnitView& victim);

  void OnUpdate() override;

private:
  void Launch(BattleScreen& screen, const UnitView& victim);

  Ref<Image> shipIcon;
  Ref<Sprite> blueTeamTexture, redTeamTexture;  // when the player scores, and when the opponent does
  float flyingTime = 3;
  Curve movementCurve = Curve::Straight(), scaleCurve = Curve::Straight();

  Ref<BattleScreen> battleScreen;
  Vector3 initialPosition, targetPosition;
  float elapsedTime = 0;
};

}  // namespace Game
