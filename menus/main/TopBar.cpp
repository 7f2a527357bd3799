/*
 * Connects the player's amounts to the counters, and the bar's buttons to callbacks. The Update
 * methods show whatever the player has, while OnLateUpdate passes the same amounts every frame but
 * lets them only lower a counter. Bars enter a static list in OnCreate and leave it in OnDestroy;
 * GetMainTopBar picks from that list.
 */
#include "menus/main/TopBar.h"

#include <algorithm>

#include "engine/registry/Class.h"
#include "menus/settings/SettingsPopup.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"

namespace Game {

using GamePlayer::GameData;

void TopBar::Describe(Class<TopBar>& c) {
  c.Name("Game.UI.TopBar").Extends<Component>().Field<&TopBar::xpResource>("xpResource");
  c.Field<&TopBar::goldResource>("goldResource").Field<&TopBar::gemsResource>("gemsResource");
  c.Field<&TopBar::buyGoldButton>("buyGoldButton").Field<&TopBar::buyGemsButton>("buyGemsButton");
  c.Field<&TopBar::settingsButton>("settingsButton");
}

Ref<TopBar> TopBar::GetMainTopBar() {
  // Searched from the back, since new bars are appended. An old bar still waiting for its
  // destruction is passed over.
  const auto newest = std::find_if(activeBars.rbegin(), activeBars.rend(), [](const Ref<TopBar>& bar) {
    return bar && !bar->GetNode().MarkedForDestruction();
  });
  return newest == activeBars.rend() ? nullptr : *newest;
}

void TopBar::OnCreate() {
  // The handlers look up the callbacks at the click, so Init may come after OnCreate or be
  // repeated, and a button without a callback does nothing.
  buyGoldButton->onClick.Add(this, [this] {
    if (onBuyGoldButtonClickedCallback) onBuyGoldButtonClickedCallback();
  });
  buyGemsButton->onClick.Add(this, [this] {
    if (onBuyGemsButtonClickedCallback) onBuyGemsButtonClickedCallback();
  });
  settingsButton->onClick.Add(this, &TopBar::OnSettingsButtonClicked);
  activeBars.emplace_back(this);
}

void TopBar::OnDestroy() {
  // Also drops references whose bar is already gone.
  std::erase_if(activeBars, [this](const Ref<TopBar>& bar) { return !bar || bar.Get() == this; });
}

void TopBar::Init(std::function<void()> onBuyGoldButtonClicked, std::function<void()> onBuyGemsButtonClicked,
                  std::function<void()> onSettingsPopupClosed) {
  onBuyGoldButtonClickedCallback = std::move(onBuyGoldButtonClicked);
  onBuyGemsButtonClickedCallback = std::move(onBuyGemsButtonClicked);
  onSettingsPopupClosedCallback = std::move(onSettingsPopupClosed);
}

void TopBar::OnSettingsButtonClicked() {
  SettingsPopup::ShowPopup(OnResult(this, [this](UIPopupResult) {
    if (onSettingsPopupClosedCallback) onSettingsPopupClosedCallback();
  }));
}

void TopBar::UpdateResources() {
  // Without a player the counters keep what they show. The three methods called below do not check
  // this, so whoever calls them directly needs a player.
  if (!GameData::GetPlayer()) return;
  UpdateGold();
  UpdateGems();
  UpdatePlayerXpAndLevel();
}

void TopBar::UpdateGold() {
  goldResource->UpdateValue(GameData::GetPlayer()->GetInventory().GetGold().GetAmount());
}

void TopBar::UpdateGems() {
  gemsResource->UpdateValue(GameData::GetPlayer()->GetInventory().GetGems().GetAmount());
}

void TopBar::UpdatePlayerXpAndLevel() {
  const GamePlayer::PlayerProgressData& progress = GameData::GetPlayer()->GetProgress();
  xpResource->UpdateValue(progress.GetLevel(), progress.GetXp());
}

void TopBar::OnLateUpdate() {
  if (!GameData::GetPlayer()) return;
  const GamePlayer::InventoryData& inventory = GameData::GetPlayer()->GetInventory();
  // With 500 shown, a balance of 450 is drawn at once, but one of 600 leaves the 500 standing
  // until a reward or UpdateGold raises it.
  goldResource->UpdateConsumption(inventory.GetGold().GetAmount());
  gemsResource->UpdateConsumption(inventory.GetGems().GetAmount());
  const GamePlayer::PlayerProgressData& progress = GameData::GetPlayer()->GetProgress();
  xpResource->UpdateConsumption(progress.GetLevel(), progress.GetXp());
}

Ref<TopBarPlayerResource> TopBar::GetResource(FlyingRewardType type) const {
  switch (type) {
    case FlyingRewardType::XP: return xpResource;
    case FlyingRewardType::Gold: return goldResource;
    case FlyingRewardType::Gems: return gemsResource;
  }
  return nullptr;
}

}  // namespace Game
