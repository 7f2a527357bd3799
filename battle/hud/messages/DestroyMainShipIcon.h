#pragma once

#include "battle/rules/Forward.h"
#include "engine/math/Curve.h"
#include "engine/ui/Image.h"
#include "engine/ui/text/Text.h"
#include "ui/common/Namespaces.h"

namespace Game {

class BattleScreen;

/// A ship's icon that flies from a wreck to the score of the side that destroyed it. The score changes when
/// it lands.
class DestroyMainShipIcon final : public Component {
public:
  static void Describe(Class<DestroyMainShipIcon>& c);

  /// Starts an icon where a ship was destroyed, at a point of the scene.
  static Ref<DestroyMainShipIcon> Create(BattleScreen& battleScreen, const GameBattle::Unit& victim,
                                         Vector3 position);

  /// Whether it is still on its way to this score.
  bool FliesTo(const Text& score) const { return target.Get() == &score && elapsedTime < flyingTime; }

  void OnUpdate() override;

private:
  void Launch(BattleScreen& screen, const GameBattle::Unit& victim, Vector3 position);

  Ref<Image> shipIcon;
  Ref<Sprite> blueTeamTexture, redTeamTexture;  // when the player scores, and when the opponent does
  float flyingTime = 3;
  Curve movementCurve = Curve::Straight(), scaleCurve = Curve::Straight();

  Ref<BattleScreen> battleScreen;
  Ref<Text> target;  // the score of the side that destroyed the ship
  Vector3 initialPosition, targetPosition;
  float elapsedTime = 0;
};

}  // namespace Game
