#pragma once

#include <memory>

#include "battle/view/Namespaces.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Image.h"

namespace Game {

/// A clock that fills while a unit deploys, and closes when it has arrived or is gone.
class DeployDelayUI final : public Component {
public:
  static void Describe(Class<DeployDelayUI>& c);

  /// Shows the clock of a unit of the running battle over a point of the scene. None when the template is
  /// missing, or the unit is null.
  static Ref<DeployDelayUI> Create(Vector3 position, const Unit* unit);

  void OnStart() override;
  void OnUpdate() override;

private:
  Color blueTeam, redTeam;  // for the local side, and for the other
  Ref<Image> clockFill;
  Ref<Transform> clockNeedle;
  Ref<Animator> animator;
  float closeDuration = 0.75F;

  Vector3 position;
  std::shared_ptr<const Unit> unit;  // keeps its battle alive
};

}  // namespace Game
