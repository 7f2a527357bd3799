#pragma once

#include "menus/shop/ShopItemUI.h"

namespace Game {

class ShopGoldInfoPopupParameters : public UIPopupParameters {
public:
  ShopItemUIData item;
  std::function<void()> onBuyClicked;
};

/// Asks before a pack of gold is bought. Whoever opens the popup buys the pack and closes it.
class ShopGoldInfoPopup final : public UIPopupWith<ShopGoldInfoPopupParameters> {
public:
  static constexpr const char* POPUP_NAME = "ShopGoldInfoPopup";

  static void Describe(Class<ShopGoldInfoPopup>& c);

protected:
  void OnPopupInit(const ShopGoldInfoPopupParameters& parameters) override;

private:
  Ref<RawImage> icon;
  Ref<Button> buyBtn;
  Ref<Text> buyCost;
  Color insufficientFunds = Prices::TOO_DEAR;
};

}  // namespace Game
