#pragma once

// A gain that the player watches arrive: icons burst out of a point, and fly one after another into the
// counter of the newest top bar, which counts the amount on meanwhile.

#include "foundation/singletons/SceneActorSingleton.h"
#include "menus/main/FlyingRewardIcon.h"
#include "menus/main/TopBar.h"
#include "model/views/FlyingRewardSize.h"

namespace Game {

/// One burst of icons. It is destroyed when the last of them has arrived.
class FlyingReward final : public Component {
public:
  static constexpr float CREATION_TIME = 0.5F;  // seconds in which all icons appear
  static constexpr float FLY_TIME = 1;          // seconds in which all icons set out

  static void Describe(Class<FlyingReward>& c);

  void Play() { StartRoutine(Run()); }
  /// Bumps the counter that an icon has reached.
  void IconReachedTarget(FlyingRewardIcon& icon);

  void OnDestroy() override;

  FlyingRewardType type = FlyingRewardType::XP;
  int amount = 0;
  FlyingRewardSize size = FlyingRewardSize::Real;
  Vector3 position;  // in the world

private:
  Routine Run();
  void ShowAmount() const;
  void SpawnIcon(const TopBar& topBar, float radius);
  void RemoveArrivedIcons();
  Ref<TopBarPlayerResource> FindCounter() const;

  std::vector<Ref<FlyingRewardIcon>> rewardIcons;  // they go with the screen or popup that they stand on
};

class FlyingRewardsManager final : public SceneActorSingleton<FlyingRewardsManager> {
public:
  static void Describe(Class<FlyingRewardsManager>& c);

  /// The first size whose limit the amount does not exceed, or else XL.
  static FlyingRewardSize GetRewardSize(int amount, int maxRealAmount, int maxSAmount, int maxMAmount,
                                        int maxLAmount);

  /// Starts a reward at a point of the world. None, with an error in the log, when there is no top bar.
  Ref<FlyingReward> ShowFlyingReward(FlyingRewardType type, int amount, FlyingRewardSize size,
                                     Vector3 position);
  /// Ends all rewards where they are.
  void ClearAllRewards();

private:
  std::vector<Ref<FlyingReward>> currentRewards;
};

}  // namespace Game
