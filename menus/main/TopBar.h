#pragma once

// The strip with the player's level, gold and gems. Spending shows at once. A gain shows when a flying reward
// brings it, or at UpdateResources.

#include <functional>

#include "engine/ui/widgets/Button.h"
#include "menus/main/TopBarPlayerResource.h"

namespace Game {

enum class FlyingRewardType { XP = 0, Gold = 1, Gems = 2 };

class TopBar final : public Component {
public:
  static void Describe(Class<TopBar>& c);

  /// The newest of the live top bars, or none. One marked for destruction no longer counts.
  static Ref<TopBar> GetMainTopBar();

  /// Sets what the buttons do. Each callback may be empty.
  void Init(std::function<void()> onBuyGoldButtonClicked, std::function<void()> onBuyGemsButtonClicked,
            std::function<void()> onSettingsPopupClosed);

  /// Shows all of the player's amounts, if there is a player.
  void UpdateResources();
  // Each shows one of the player's amounts.
  void UpdateGold();
  void UpdateGems();
  void UpdatePlayerXpAndLevel();
  /// The counter that rewards of a type fly to.
  Ref<TopBarPlayerResource> GetResource(FlyingRewardType type) const;

  void OnCreate() override;
  void OnStart() override { UpdateResources(); }
  /// Shows spending late in the frame, so that no running count is drawn above what the player has.
  void OnLateUpdate() override;
  void OnDestroy() override;

private:
  void OnSettingsButtonClicked();

  inline static std::vector<Ref<TopBar>> activeBars;  // oldest first

  Ref<TopBarPlayerResourceXP> xpResource;
  Ref<TopBarPlayerResource> goldResource, gemsResource;
  Ref<Button> buyGoldButton, buyGemsButton, settingsButton;
  std::function<void()> onBuyGoldButtonClickedCallback, onBuyGemsButtonClickedCallback;
  std::function<void()> onSettingsPopupClosedCallback;
};

}  // namespace Game
