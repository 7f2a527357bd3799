/*
 * Runs the purchase that all catalog goods share. A tap reaches OnButtonClicked, where each kind
 * decides how to get to BuyShopItem; that checks the price, shows the wait and sends the purchase
 * off. On success OnPurchaseSuccess ends the wait and redraws the item and the main screen before
 * OnShopBuyComplete lets the kind celebrate. The flag waitingServer allows one purchase at a time
 * for each widget.
 */
#include "menus/shop/ShopItemUI.h"

#include "foundation/localization/LocalizationHelper.h"
#include "foundation/localization/LocalizationUtils.h"
#include "foundation/sound/SoundManager.h"
#include "menus/main/MainScreen.h"
#include "menus/main/MenuUtils.h"
#include "model/game/GameData.h"
#include "model/views/ShopItemViewDefinition.h"
#include "server/ShopItemPurchaseStrategy.h"
#include "server/analytics/AnalyticsManager.h"
#include "ui/common/cards/CardPortraitUtils.h"

namespace Game {

namespace {

// Each type has its own report; an item of any other type goes unreported.
void ReportItemPurchase(const GameCatalog::ShopItemDefinition& item) {
  namespace ItemType = GameCatalog::ShopItemType;
  GameAnalytics::AnalyticsManager::IfAvailable([&](GameAnalytics::AnalyticsManager& analytics) {
    const auto& player = *GamePlayer::GameData::GetPlayer();
    if (item.GetItemType() == ItemType::Gold)
      analytics.BuyGold(item.GetItemQuantity(), item.GetItemGemPrice(), item.GetItemName(), player);
    else if (item.GetItemType() == ItemType::Gems)
      analytics.BuyGems(item.GetItemQuantity(), 0, item.GetItemName(), player);
    else if (item.GetItemType() == ItemType::Chest)
      analytics.BuyChest(item.GetItemGemPrice(), item.GetItemName(), player);
  });
}

}  // namespace

// Without a view or a picture the image is switched off instead of being drawn blank, and the
// result lets the caller log it.
bool ShopItemUIData::ShowIcon(RawImage& image) const {
  const auto view = definition->GetView();
  const Ref<Texture> picture = view ? CardPortraitUtils::GetTextureImage(view->GetIcon()) : nullptr;
  image.SetTexture(picture);
  image.SetEnabled(bool(picture));
  return bool(picture);
}

// Two empty items are equal, an empty and a filled one are not, and two filled ones are compared
// by content. The shop tab relies on this to decide whether a group must be rebuilt.
bool ShopItemUIData::operator==(const ShopItemUIData& other) const {
  return definition == other.definition ||
         (definition && other.definition && *definition == *other.definition);
}

void ShopItemUI::Describe(Class<ShopItemUI>& c) {
  using Self = ShopItemUI;
  c.Name("Game.UI.ShopItemUI").Extends<ItemUI>().Field<&Self::button>("button").Field<&Self::icon>("icon");
  c.Field<&Self::price>("price").Field<&Self::insufficientFunds>("InsuficientFunds");
  c.Field<&Self::waitingServerContainer>("waitingServerContainer").Field<&Self::buySound>("buySound");
}

void ShopItemUI::OnCreate() {
  if (button) button->onClick.Add(this, &ShopItemUI::OnButtonClicked);
}

void ShopItemUI::OnInit() {
  // The icon is optional, and only one that exists but finds no picture is an error.
  if (icon && !item.ShowIcon(*icon))
    GetLog().Error("Missing picture of shop item " + GetDefinition().GetId());
  Refresh();
}

// Changes labels and color only, so it can be repeated on a living widget. The values come from a
// virtual method, to which a subclass can add its own.
void ShopItemUI::Refresh() {
  LocalizationHelper::RefreshLabels(GetNode(), GetLocalizationReplaceObj());
  if (price) price->SetColor(TooDear() ? insufficientFunds : WHITE);
}

NamedValues ShopItemUI::GetLocalizationReplaceObj() const {
  return {{"id", GetDefinition().GetId()},
          {"quantity", LocalizationUtils::FormatNumber(GetDefinition().GetItemQuantity())},
          {"price", LocalizationUtils::FormatNumber(GetDefinition().GetItemGemPrice())}};
}

// The order counts: a second tap during a purchase is dropped first, and the price is checked
// before the popup closes, so a refused player keeps the popup.
void ShopItemUI::BuyShopItem() {
  if (waitingServer) return;
  if (TooDear()) return Refuse();
  if (infoPopup) infoPopup->ClosePopup(UIPopupResult::Cancel);
  SoundManager::Instance()->PlayUISound(buySound);
  SetWaitingServer(true);

  // The reply may come after the widget has gone, so both callbacks test this reference. The
  // report and the error log need no widget and happen in either case.
  const Ref<ShopItemUI> self = this;
  const auto onSuccess = [self](const auto& bought, const GamePlayer::Rewards& rewards) {
    ReportItemPurchase(*bought);
    if (self) self->OnPurchaseSuccess(rewards);
  };
  const auto onError = [self](const auto& wanted, const std::string& message) {
    // Ending the wait makes the item available for another try.
    if (self) self->SetWaitingServer(false);
    GetLog().Error("Could not buy shop item " + wanted->GetId() + ": " + message);
  };
  const ServerWait wait;
  GameShop::ShopItemPurchaseStrategyFactory::BuildPurchaseStrategy(item.GetDefinition(), wait.Then(onSuccess),
                                                                   wait.Then(onError))
      ->BuyItem();
}

void ShopItemUI::SetWaitingServer(bool value) {
  waitingServer = value;
  if (waitingServerContainer) waitingServerContainer->SetActive(value);
}

// The wait ends first, so the item can be bought again while the celebration is still running.
void ShopItemUI::OnPurchaseSuccess(const GamePlayer::Rewards& rewards) {
  SetWaitingServer(false);
  Refresh();
  MainScreen::RefreshActive();
  OnShopBuyComplete(rewards);
}

// Only names the class for the registry; the base class does the work.
void ShopItemsContainerUI::Describe(Class<ShopItemsContainerUI>& c) {
  c.Name("Game.UI.ShopItemsContainerUI").Extends<ItemsContainerFromBlueprintUI>();
}

}  // namespace Game
