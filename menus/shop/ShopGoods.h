#pragma once

// The three kinds of goods in the shop's catalog.

#include "menus/shop/ShopItemUI.h"

namespace Game {

/// A chest. A tap tells what it holds, and a bought one opens at once.
class ShopChestUI final : public ShopItemUI {
public:
  static void Describe(Class<ShopChestUI>& c);

protected:
  void OnInit() override;
  NamedValues GetLocalizationReplaceObj() const override;
  void OnButtonClicked() override;
  void OnShopBuyComplete(const GamePlayer::Rewards& rewards) override;

private:
  Ref<Transform> chestIconContainer;
  std::shared_ptr<GameCatalog::ChestDefinition> chestDefinition;
};

/// A pack of gold. A tap asks before it buys.
class ShopGoldUI final : public ShopItemUI {
public:
  static void Describe(Class<ShopGoldUI>& c);

protected:
  void OnButtonClicked() override;
  void OnShopBuyComplete(const GamePlayer::Rewards& rewards) override;
};

/// A pack of gems. A tap buys it.
class ShopGemsUI final : public ShopItemUI {
public:
  static void Describe(Class<ShopGemsUI>& c);

protected:
  void OnButtonClicked() override { BuyShopItem(); }
  void OnShopBuyComplete(const GamePlayer::Rewards& rewards) override;
  void Refuse() const override;
};

}  // namespace Game
