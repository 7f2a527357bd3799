#pragma once

// The goods of the shop's catalog, which all cost gems. A subclass says what a tap does and how a purchase is
// celebrated.

#include "engine/sound/AudioClip.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/text/Text.h"
#include "menus/main/Prices.h"
#include "model/catalogs/ShopItemDefinition.h"
#include "model/player/RewardData.h"
#include "ui/framework/UIPopup.h"
#include "ui/framework/widgets/ItemsContainerUI.h"

namespace Game {

/// What a widget of the shop's goods shows. Two are equal when their definitions are.
class ShopItemUIData {
public:
  ShopItemUIData() = default;
  explicit ShopItemUIData(std::shared_ptr<GameCatalog::ShopItemDefinition> item)
      : definition(std::move(item)) {}

  const std::shared_ptr<GameCatalog::ShopItemDefinition>& GetDefinition() const { return definition; }
  /// Shows the item's picture in an image. Without one it hides the image and returns false.
  bool ShowIcon(RawImage& image) const;

  bool operator==(const ShopItemUIData& other) const;
  std::size_t GetHashCode() const { return definition ? definition->GetHashCode() : 0; }

private:
  std::shared_ptr<GameCatalog::ShopItemDefinition> definition;
};

class ShopItemUI : public ItemUI<ShopItemUIData> {
public:
  static void Describe(Class<ShopItemUI>& c);

  /// Fills the labels, and colours the price by the player's gems.
  void Refresh();

  void OnCreate() override;

protected:
  void OnInit() override;
  /// The values that the widget's labels may name.
  virtual NamedValues GetLocalizationReplaceObj() const;
  virtual void OnButtonClicked() {}
  /// Called once the player has the rewards of a purchase.
  virtual void OnShopBuyComplete(const GamePlayer::Rewards& /*rewards*/) {}
  /// Tells the player that the gems do not suffice.
  virtual void Refuse() const { Prices::ShowNotEnoughGems(); }

  const GameCatalog::ShopItemDefinition& GetDefinition() const { return *item.GetDefinition(); }
  /// Closes the info popup and buys the item, unless a purchase is in flight or the player cannot pay.
  void BuyShopItem();

  Ref<Button> button;
  Ref<UIPopup> infoPopup;  // the one that offers this item, if any

private:
  bool TooDear() const { return Prices::GetGems() < GetDefinition().GetItemGemPrice(); }
  void SetWaitingServer(bool value);
  void OnPurchaseSuccess(const GamePlayer::Rewards& rewards);

  // Each is optional.
  Ref<RawImage> icon;
  Ref<Text> price;
  Ref<SceneNode> waitingServerContainer;

  Color insufficientFunds = Prices::TOO_DEAR;
  Ref<AudioClip> buySound;
  bool waitingServer = false;
};

/// One group of the shop's goods.
class ShopItemsContainerUI final : public ItemsContainerFromBlueprintUI<ShopItemUIData, ShopItemUI> {
public:
  static void Describe(Class<ShopItemsContainerUI>& c);
};

}  // namespace Game
