/*
 * Fills the gold popup from its parameters: the pack's definition, which must not be null, gives
 * the labels and the price, and the opener's callback goes to the buy button. Too few gems only
 * change the price's color; refusing the purchase is left to the callback.
 */
#include "menus/shop/ShopGoldInfoPopup.h"

#include "engine/registry/MathTypes.h"
#include "foundation/localization/LocalizationHelper.h"

namespace Game {

void ShopGoldInfoPopup::Describe(Class<ShopGoldInfoPopup>& c) {
  using Self = ShopGoldInfoPopup;
  c.Name("Game.UI.ShopGoldInfoPopup").Extends<UIPopup>().Field<&Self::icon>("icon");
  c.Field<&Self::buyBtn>("BuyBtn").Field<&Self::buyCost>("BuyCost");
  c.Field<&Self::insufficientFunds>("InsuficientFunds");
}

void ShopGoldInfoPopup::OnPopupInit(const ShopGoldInfoPopupParameters& parameters) {
  if (parameters.onBuyClicked) buyBtn->onClick.Add(this, parameters.onBuyClicked);
  parameters.item.ShowIcon(*icon);
  const GameCatalog::ShopItemDefinition& pack = *parameters.item.GetDefinition();
  for (const auto& panel : GetPanelNodes())
    LocalizationHelper::RefreshLabels(*panel, {{"id", pack.GetId()}, {"quantity", pack.GetItemQuantity()}});
  buyCost->SetText(std::to_string(pack.GetItemGemPrice()));
  // Exactly enough gems keep the price white.
  buyCost->SetColor(Prices::GetGems() < pack.GetItemGemPrice() ? insufficientFunds : WHITE);
}

}  // namespace Game
