/*
 * Plays a gain as a burst of icons that fly to a counter. ShowFlyingReward creates a FlyingReward,
 * fills in its fields and starts its routine, which shows the amount, spawns the icons, sends them
 * off in the same order and sweeps up those that have arrived. The routine looks the top bar up
 * again in each frame of the first two phases, and waits while there is none. The manager keeps
 * its list of rewards so that ClearAllRewards can end them early.
 */
#include "menus/main/FlyingRewardsManager.h"

#include "engine/registry/Class.h"
#include "engine/scene/Time.h"
#include "foundation/localization/LocalizationUtils.h"
#include "ui/common/popups/FloatingMessage.h"
#include "ui/common/widgets/RandomUtils.h"

namespace Game {

namespace {

/// The templates of a reward, by FlyingRewardType.
constexpr struct {
  const char* icon;
  const char* message;
} REWARD_LOOKS[] = {
    {"XP", "XPFloatingMessage"}, {"Coin", "CoinsFloatingMessage"}, {"Gem", "GemsFloatingMessage"}};

/// The shape of a burst, by FlyingRewardSize. Real has an icon for each unit of the amount.
constexpr struct {
  int icons;
  float radius;  // in world units
} REWARD_BURSTS[] = {{0, 0.5F}, {35, 0.75F}, {50, 1}, {70, 1.5F}, {100, 2}};

constexpr float ICON_FLIGHT_SECONDS = 1;

/// Whether an icon's turn has come, when the turns of all are spread evenly over a span of time.
bool IconIsDue(int index, int count, float elapsed, float span) {
  // Turns count from one, so the last icon is due exactly when the span ends: of 35 icons in 0.5
  // seconds, the first is due after about 0.014 seconds. Testing the index first also keeps a
  // count of zero from reaching the division.
  return index < count && elapsed >= span * float(index + 1) / float(count);
}

}  // namespace

void FlyingReward::Describe(Class<FlyingReward>& c) { c.Name("Game.UI.FlyingReward").Extends<Component>(); }

Routine FlyingReward::Run() {
  // Real turns an amount of 12 into 12 icons. With a count of zero both loops are skipped, and
  // only the message and the counter show the gain.
  const int count = size == FlyingRewardSize::Real ? amount : REWARD_BURSTS[int(size)].icons;
  // A top bar that appears later shows the gain from its start, so this counter is the one that lacks it.
  const Ref<TopBarPlayerResource> counterBehind = FindCounter();
  ShowAmount();
  int made = 0;
  for (float elapsed = 0; made < count; elapsed += GetTime().GetDeltaTime()) {
    const Ref<TopBar> topBar = TopBar::GetMainTopBar();
    // Several icons can be due in one frame after a slow one, or when a top bar appears late,
    // because the elapsed time grows even while none is there.
    for (; topBar && IconIsDue(made, count, elapsed, CREATION_TIME); ++made)
      SpawnIcon(*topBar, REWARD_BURSTS[int(size)].radius);
    co_yield Frame{};
  }

  if (counterBehind) counterBehind->AnimateTo(amount, ICON_FLIGHT_SECONDS, FLY_TIME);
  int sent = 0;
  for (float elapsed = 0; sent < count; elapsed += GetTime().GetDeltaTime()) {
    // An icon that has gone with its screen still counts as sent, so the loop can reach its end.
    const auto counter = FindCounter();
    for (; counter && IconIsDue(sent, count, elapsed, FLY_TIME); ++sent)
      if (rewardIcons[sent]) rewardIcons[sent]->FlyToTopBar(*counter, ICON_FLIGHT_SECONDS);
    co_yield Frame{};
  }

  while (!rewardIcons.empty()) {
    RemoveArrivedIcons();
    co_yield Frame{};
  }
  Destroy(&GetNode());
}

void FlyingReward::ShowAmount() const {
  FloatingMessageParameters message;
  message.messageId = "TTID_flying_reward_amount";
  message.replaceObj = {{"amount", LocalizationUtils::FormatNumber(amount)}};
  message.replaceKeys = {"amount"};
  // The type's value is the index into REWARD_LOOKS, so the rows must keep the order of the enum.
  FloatingMessage::ShowFloatingMessage(REWARD_LOOKS[int(type)].message, message, position, false);
}

void FlyingReward::SpawnIcon(const TopBar& topBar, float radius) {
  const Ref<FlyingRewardIcon> icon =
      FlyingRewardIconFactory::Instance()->GetInstance(REWARD_LOOKS[int(type)].icon);
  // The icon becomes a sibling of the top bar and not a child of the reward, so destroying the
  // reward's node does not take it along. OnDestroy has to do that.
  icon->GetTransform().SetParent(topBar.GetTransform().GetParent());
  icon->GetTransform().SetLocalScale(Vector3::one);
  icon->reward = this;
  icon->Spawn(position, RandomUtils::RandomInCircle(position, -Vector3::forward, radius));
  // Run uses places in this list as turn numbers, so nothing may be removed from it until all
  // icons are sent.
  rewardIcons.push_back(icon);
}

void FlyingReward::RemoveArrivedIcons() {
  for (const auto& icon : rewardIcons)
    if (icon && icon->Complete()) icon->Destroy();
  // The flag is tested again so that an icon leaves the list whether or not its reference is
  // already empty after Destroy.
  std::erase_if(rewardIcons, [](const auto& icon) { return !icon || icon->Complete(); });
}

Ref<TopBarPlayerResource> FlyingReward::FindCounter() const {
  const Ref<TopBar> topBar = TopBar::GetMainTopBar();
  return topBar ? topBar->GetResource(type) : nullptr;
}

void FlyingReward::IconReachedTarget(FlyingRewardIcon& /*icon*/) {
  if (const auto counter = FindCounter()) counter->AnimateValueChange();
}

void FlyingReward::OnDestroy() {
  // Icons are left here only when the reward ends early, since a full run empties the list first.
  for (const auto& icon : rewardIcons)
    if (icon) icon->Destroy();
}

void FlyingRewardsManager::Describe(Class<FlyingRewardsManager>& c) {
  c.Name("Game.UI.FlyingRewardsManager");
}

// The limits must ascend. With 10, 50, 200 and 1000, an amount of 10 gives Real, 11 gives S and
// 1001 gives XL.
FlyingRewardSize FlyingRewardsManager::GetRewardSize(int amount, int maxRealAmount, int maxSAmount,
                                                     int maxMAmount, int maxLAmount) {
  using enum FlyingRewardSize;
  if (amount <= maxRealAmount) return Real;
  if (amount <= maxSAmount) return S;
  if (amount <= maxMAmount) return M;
  return amount <= maxLAmount ? L : XL;
}

Ref<FlyingReward> FlyingRewardsManager::ShowFlyingReward(FlyingRewardType type, int amount,
                                                         FlyingRewardSize size, Vector3 position) {
  if (!TopBar::GetMainTopBar()) {
    GetLog().Error("Can't show FlyingReward without TopBar target.");
    return nullptr;
  }
  const Ref<FlyingReward> reward =
      SceneNode::Create("FlyingReward", &GetTransform())->AddComponent<FlyingReward>();
  reward->type = type;
  reward->amount = amount;
  reward->size = size;
  reward->position = position;
  // Rewards that ended by themselves leave empty references behind, which would otherwise pile up.
  std::erase_if(currentRewards, [](const auto& running) { return !running; });
  currentRewards.push_back(reward);
  // Run reads the type, amount, size and position, so they must be set before this call.
  reward->Play();
  return reward;
}

void FlyingRewardsManager::ClearAllRewards() {
  for (const auto& reward : std::exchange(currentRewards, {}))
    if (reward) DestroyNow(Ref<SceneNode>(&reward->GetNode()));
}

}  // namespace Game
