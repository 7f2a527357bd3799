#pragma once

#include "engine/sound/AudioClip.h"
#include "menus/main/Prices.h"
#include "model/catalogs/CardDefinition.h"
#include "model/player/DynamicShopData.h"
#include "ui/common/cards/CardUI.h"

namespace Game {

/// One of the day's card offers, whose card must be in the catalog. A part of an owned card is sold at once;
/// a card that is new to the player waits for the server's reply.
class ShopCardUI final : public ItemUI<std::shared_ptr<GameShop::ShopCardData>> {
public:
  static void Describe(Class<ShopCardUI>& c);

  /// Shows the offer's present price and the copies left.
  void Refresh();

  void OnCreate() override;

protected:
  void OnInit() override;

private:
  bool CostsGold() const { return item->GetPriceType() == GameShop::PriceType::Gold; }
  bool CostsGems() const { return item->GetPriceType() == GameShop::PriceType::Gems; }
  bool TooDear() const;
  void Buy();
  void SetUnlockingCard(bool value);
  void ShowPurchase();

  Ref<CardUI> cardBlueprint;
  Ref<Transform> cardHolder;
  Ref<Button> cardButton, buyButton;
  Ref<SceneNode> waitingServerContainer, costIconGold, costIconGems;  // each is optional
  Ref<Text> price;
  Color insufficientFunds = Prices::TOO_DEAR;
  Ref<AudioClip> buySound;

  Ref<CardUI> cardUI;
  std::shared_ptr<GameCatalog::CardDefinition> cardDefinition;
  bool unlockingCard = false;  // the purchase of a new card is in flight
};

/// The row of card offers.
class ShopCardsContainerUI final
    : public ItemsContainerFromBlueprintUI<std::shared_ptr<GameShop::ShopCardData>, ShopCardUI> {
public:
  static void Describe(Class<ShopCardsContainerUI>& c);
};

}  // namespace Game
