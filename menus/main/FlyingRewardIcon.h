#pragma once

#include "engine/animation/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "menus/main/TopBarPlayerResource.h"
#include "ui/common/pictures/ViewFactory.h"

namespace Game {

class FlyingReward;

/// One coin, gem or star of a flying reward.
class FlyingRewardIcon final : public Component {
public:
  static void Describe(Class<FlyingRewardIcon>& c);

  /// Fades the icon in while it moves between two points of the world.
  void Spawn(Vector3 from, Vector3 to);
  /// Flies to a counter's icon, and tells the reward on arrival.
  void FlyToTopBar(const TopBarPlayerResource& targetResource, float duration);
  /// Whether the flight has ended.
  bool Complete() const { return complete; }
  /// Stops the icon where it is.
  void StopAllTweens();
  /// Stops the icon and destroys its node.
  void Destroy();

  void OnCreate() override;

  Ref<FlyingReward> reward;

private:
  float spawnDuration = 0.5F;
  Ref<CanvasGroup> canvasGroup;
  Tween spawnFade, spawnMove, flightScale, flightMove;
  bool complete = false;
};

/// Makes the icons "XP", "Coin" and "Gem".
class FlyingRewardIconFactory final : public ViewFactory<FlyingRewardIconFactory, FlyingRewardIcon> {
public:
  static void Describe(Class<FlyingRewardIconFactory>& c);

protected:
  std::string GetBlueprintsFolder() const override { return "UI/FlyingRewards"; }
};

}  // namespace Game
