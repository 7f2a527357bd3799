/*
 * Shows one chest, either in a player's slot or in the shop, with the action that its state
 * allows. OnPopupInit copies the parameters into popupParameters and settles the chest definition
 * there; the model, labels, contents and action are all drawn from that copy, so it has to come
 * first. Price and remaining time are then worked out again on each update. A tap on a button goes
 * back to the opener through one callback.
 */
#include "menus/rewards/ChestInfoPopup.h"

#include "foundation/localization/LocalizationHelper.h"
#include "foundation/localization/LocalizationUtils.h"
#include "menus/chests/ChestUI3D.h"
#include "menus/main/MenuUtils.h"
#include "menus/main/Prices.h"
#include "model/catalogs/Catalogs.h"
#include "model/catalogs/GameConstants.h"
#include "model/game/GameData.h"
#include "ui/common/CountFromOne.h"

namespace Game {

void ChestInfoPopup::Describe(Class<ChestInfoPopup>& c) {
  using Self = ChestInfoPopup;
  c.Name("Game.UI.ChestInfoPopup").Extends<UIPopup>().Field<&Self::chestContainer>("chestContainer");
  c.Field<&Self::popupContainers>("PopupContainers");
  c.Field<&Self::smallPopupContainers>("SmallPopupContainers");
  c.Field<&Self::bigPopupContainers>("BigPopupContainers");
  c.Field<&Self::startUnlockContainer>("StartUnlockContainer");
  c.Field<&Self::buyFromShopContainer>("BuyFromShopContainer");
  c.Field<&Self::openingContainer>("OpeningContainer");
  c.Field<&Self::lockedByOtherContainer>("LockedByOtherContainer");
  c.Field<&Self::slotPointersContainer>("SlotPointersContainer");
  c.Field<&Self::homeContainer>("HomeContainer").Field<&Self::shopContainer>("ShopContainer");
  c.Field<&Self::startUnlockBtn>("StartUnlockBtn");
  c.Field<&Self::openingOpenNowBtn>("OpeningOpenNowBtn").Field<&Self::buyFromShopBtn>("BuyFromShopBtn");
  c.Field<&Self::lockedByOtherOpenNowBtn>("LockedByOtherOpenNowBtn");
  c.Field<&Self::openingTimer>("OpeningTimer").Field<&Self::openingOpenNowCost>("OpeningOpenNowCost");
  c.Field<&Self::lockedByOtherOpenNowCost>("LockedByOtherOpenNowCost");
  c.Field<&Self::buyFromShopCost>("BuyFromShopCost");
  DescribeContents(c);
}

void ChestInfoPopup::OnPopupAwake() {
  // One handler serves the four buttons, because ShowAction shows at most one action at a time and
  // the opener knows which it offered. The callback is read from popupParameters at the time of
  // the tap, so parameters that arrive after this registration still count. It may be empty, and
  // calling an empty std::function would throw.
  for (const auto& button : {startUnlockBtn, openingOpenNowBtn, lockedByOtherOpenNowBtn, buyFromShopBtn})
    button->onClick.Add(this, [this] {
      if (popupParameters.onActionClicked) popupParameters.onActionClicked();
    });
}

void ChestInfoPopup::OnPopupInit(const ChestInfoPopupParameters& parameters) {
  popupParameters = parameters;
  // This is a reference into the stored copy, so the assignment below also changes what
  // FindChances reads later. The definition of the player's own chest wins over one passed in.
  auto& definition = popupParameters.chestDefinition;
  if (parameters.chestData)
    definition = parameters.chestData->GetDefinition(GameCatalog::Catalogs::Instance().GetChests());

  ChestUI3D::Create(*chestContainer, definition);
  ShowPlace();
  const NamedValues values{{"chestId", definition ? definition->GetId() : "unknown"},
                           {"stadiumNumber", CountFromOne(GetMapNumber())}};
  for (const auto& panel : GetPanelNodes()) LocalizationHelper::RefreshLabels(*panel, values);
  const auto chances = FindChances();
  // ShowContents needs an object, so missing chances become default ones.
  ShowContents(chances ? *chances : GameCatalog::ChestChancesDefinition());
  ShowAction();
  ShowPriceAndTime();
}

// A planet that was passed in wins over the map stored in the chest; with neither, the number is
// 0.
int ChestInfoPopup::GetMapNumber() const {
  if (popupParameters.planetDefinition) return popupParameters.planetDefinition->GetMapNumber();
  return popupParameters.chestData ? popupParameters.chestData->GetMapNumber() : 0;
}

std::shared_ptr<GameCatalog::ChestChancesDefinition> ChestInfoPopup::FindChances() const {
  const auto& chest = popupParameters.chestDefinition;
  if (!chest) return nullptr;
  const auto& catalogs = GameCatalog::Catalogs::Instance();
  // Ordinary chests have chances for each type and map. A chest that exists only in the tutorial
  // takes those of the first tutorial step that names it, whatever the map.
  if (!chest->TutorialOnly())
    return catalogs.GetChestsChances().FindChancesByChestTypeAndMapNumber(chest->GetId(), GetMapNumber());
  for (const auto& step : catalogs.GetTutorialProgress().GetEntries())
    if (step->GetChestId() == chest->GetId()) return step->GetChances();
  return nullptr;
}

void ChestInfoPopup::ShowPlace() {
  const bool shop = popupParameters.buyFromShop;
  if (shop)
    for (const auto& container : popupContainers) container->SetLocalPosition(Vector3::zero);
  homeContainer->SetActive(!shop);
  shopContainer->SetActive(shop);

  const auto& pointers = slotPointersContainer->GetTransform().GetChildren();
  const int slot = popupParameters.slotIndex, count = int(pointers.size());
  // The pointers show only if the template has exactly one for each chest slot; otherwise they
  // could point at the wrong place. The default slot of -1 hides them too. With four pointers,
  // four slots and slot 2, the third pointer lights up.
  slotPointersContainer->SetActive(!shop && slot >= 0 && slot < count &&
                                   count == GamePlayer::GameData::GetGameConstants().GetMaxChests());
  for (int i = 0; i < count; ++i) pointers[i]->GetNode().SetActive(i == slot);
}

// The shop overrides the state, and a closed chest splits into startable and locked, so at most
// one of the four actions is visible. A chest in another state, such as Available, shows none
// outside the shop. For example, a closed chest with lockedByOther set gets the big containers and
// the locked action.
void ChestInfoPopup::ShowAction() {
  const bool shop = popupParameters.buyFromShop;
  const bool closed = !shop && popupParameters.state == ChestUI::State::Closed;
  const bool opening = !shop && popupParameters.state == ChestUI::State::Opening;
  const bool locked = closed && popupParameters.lockedByOther;
  const bool startable = closed && !locked;
  for (const auto& container : smallPopupContainers) container->SetActive(shop || startable);
  for (const auto& container : bigPopupContainers) container->SetActive(opening || locked);
  startUnlockContainer->SetActive(startable);
  buyFromShopContainer->SetActive(shop);
  openingContainer->SetActive(opening);
  lockedByOtherContainer->SetActive(locked);
}

void ChestInfoPopup::ShowPriceAndTime() {
  int price = popupParameters.shopGemsPrice;
  // In the shop the fixed price stands even if chestData is set. Elsewhere the cost of opening now
  // depends on the server's time, so it is computed afresh together with the timer.
  if (const auto& chest = popupParameters.chestData; chest && !popupParameters.buyFromShop) {
    const std::int64_t now = GetServerNow();
    price = chest->GetOpeningSpeedupCostInGems(now, GameCatalog::Catalogs::Instance().GetChests());
    openingTimer->SetText(LocalizationUtils::FormatTimeSpan(chest->GetRemainingTime(now)));
  }
  // All three texts get the same price, as only the container of the current action is visible.
  for (const auto& cost : {buyFromShopCost, lockedByOtherOpenNowCost, openingOpenNowCost}) {
    cost->SetText(std::to_string(price));
    // Both colours are set each time, so the text recovers once the player has enough gems. Having
    // exactly the price is enough: 10 gems for a price of 10 stay white, 9 do not.
    cost->SetColor(Prices::GetGems() < price ? Prices::TOO_DEAR : WHITE);
  }
}

}  // namespace Game
