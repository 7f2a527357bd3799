/*
 * Draws one card offer and carries out its purchase. OnInit looks up the card and creates its
 * picture, and Refresh then updates whatever a purchase can change, so it may be called again at
 * will. Buy takes one of two paths, depending on whether the player owns the card: either it shows
 * the result right after sending the request, or it raises unlockingCard and leaves the rest to
 * the reply. Both paths show a purchase through ShowPurchase, which also refreshes the main
 * screen.
 */
#include "menus/shop/ShopCardUI.h"

#include "foundation/localization/LocalizationHelper.h"
#include "foundation/localization/LocalizationUtils.h"
#include "foundation/sound/SoundManager.h"
#include "foundation/utils/LetterCase.h"
#include "menus/cards/CardInfoPopup.h"
#include "menus/main/MainScreen.h"
#include "menus/main/MenuUtils.h"
#include "model/catalogs/Catalogs.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"
#include "server/analytics/AnalyticsManager.h"
#include "ui/common/cards/CardRarityUI.h"
#include "ui/common/cards/CardUtils.h"
#include "ui/framework/UIManager.h"

namespace Game {

void ShopCardUI::Describe(Class<ShopCardUI>& c) {
  using Self = ShopCardUI;
  c.Name("Game.UI.ShopCardUI").Extends<ItemUI>().Field<&Self::cardBlueprint>("cardBlueprint");
  c.Field<&Self::cardHolder>("CardHolder").Field<&Self::cardButton>("cardButton");
  c.Field<&Self::buyButton>("buyButton").Field<&Self::waitingServerContainer>("waitingServerContainer");
  c.Field<&Self::costIconGold>("costIconGold").Field<&Self::costIconGems>("costIconGems");
  c.Field<&Self::price>("price").Field<&Self::insufficientFunds>("InsuficientFunds");
  c.Field<&Self::buySound>("buySound");
}

void ShopCardUI::OnCreate() {
  // The definition is read at the time of the click, so this handler can be added before OnInit
  // has found the card.
  cardButton->onClick.Add(this, [this] { CardInfoPopup::Show(*cardDefinition); });
  buyButton->onClick.Add(this, &ShopCardUI::Buy);
}

void ShopCardUI::OnInit() {
  cardDefinition = GameCatalog::Catalogs::Instance().GetCards().FindById(item->GetCardType());
  if (costIconGold) costIconGold->SetActive(CostsGold());
  if (costIconGems) costIconGems->SetActive(CostsGems());

  cardUI = Instantiate(cardBlueprint, cardHolder.Get());
  UIManager::CenterRectTransformToParent(RectTransform::Of(cardUI->GetNode()));
  cardUI->Init(CardUIData(cardDefinition.get(), cardDefinition->GetLevelDefinition(0)));
  UIUtils::SetRarityUI(GetNode(), cardDefinition->GetCardRarity());
  Refresh();
}

void ShopCardUI::Refresh() {
  cardUI->Refresh();
  // Cost and level are hidden after the card's own refresh, so that this has the last word; the
  // offer shows its own price.
  cardUI->SetCostVisible(false);
  cardUI->SetLevelVisible(false);
  buyButton->GetNode().SetActive(item->IsAvailable());
  price->SetColor(TooDear() ? insufficientFunds : WHITE);
  LocalizationHelper::RefreshLabels(GetNode(),
                                    {{"cardId", cardDefinition->GetId()},
                                     {"quantity", item->GetRemaining()},
                                     {"price", LocalizationUtils::FormatNumber(item->GetCurrentPrice())},
                                     {"cardRarity", ToLower(EnumText(cardDefinition->GetCardRarity()))},
                                     {"level", 0}});
}

// Having exactly the price is enough: at a cost of 100 gold, 99 is too little and 100 will do. A
// price in neither currency is never too dear.
bool ShopCardUI::TooDear() const {
  const int cost = item->GetCurrentPrice();
  return (CostsGold() && Prices::GetGold() < cost) || (CostsGems() && Prices::GetGems() < cost);
}

void ShopCardUI::Buy() {
  const auto player = GamePlayer::GameData::GetPlayer();
  // A tap does nothing while an unlock is in flight or once the offers have expired by the
  // server's clock.
  if (unlockingCard || !player->GetDynamicShop().GetShopCards().IsValid(GetServerNow())) return;
  // TooDear is true only for gold or gems, so a price that is not in gold is in gems here.
  if (TooDear()) return CostsGold() ? Prices::ShowNotEnoughGold() : Prices::ShowNotEnoughGems();

  SoundManager::Instance()->PlayUISound(buySound);
  const auto server = GameServer::Server::Instance();
  const GameShop::ShopBuyCardActionParameter request(player, item);
  // Holds its own copies of the player and the offer, since the reply may come when the widget is
  // gone.
  const auto report = [player, offer = item](const auto& /*reply*/) {
    GameAnalytics::AnalyticsManager::IfAvailable(
        [&](auto& analytics) { analytics.BuyCard(*player, *offer); });
  };
  // Ownership is asked before the request goes out, because the purchase itself makes a new card
  // an owned one.
  if (CardUtils::IsCardOwned(*cardDefinition)) {
    server->ShopBuyCard(request, report);
    return ShowPurchase();
  }

  SetUnlockingCard(true);
  const ServerWait wait;
  // The widget may have gone by the time of the reply. The purchase is reported even then.
  const auto onUnlocked = [self = Ref<ShopCardUI>(this), report](const auto& reply) {
    if (self) {
      self->SetUnlockingCard(false);
      self->ShowPurchase();
    }
    report(reply);
  };
  // A failure only lowers the flag, which lets the player tap again.
  server->ShopBuyCard(request, wait.Then(onUnlocked),
                      wait.Then(Bound(this, [this](const auto&...) { SetUnlockingCard(false); })));
}

void ShopCardUI::SetUnlockingCard(bool value) {
  unlockingCard = value;
  if (waitingServerContainer) waitingServerContainer->SetActive(value);
}

void ShopCardUI::ShowPurchase() {
  Refresh();
  MainScreen::RefreshActive();
}

// Adds nothing but a name for the registry; the base class builds the row.
void ShopCardsContainerUI::Describe(Class<ShopCardsContainerUI>& c) {
  c.Name("Game.UI.ShopCardsContainerUI").Extends<ItemsContainerFromBlueprintUI>();
}

}  // namespace Game
