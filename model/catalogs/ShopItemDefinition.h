#pragma once

#include "model/catalogs/BaseCatalog.h"
#include "model/catalogs/CardDefinition.h"
#include "model/catalogs/ChestDefinition.h"

namespace GameCatalog {

class ShopItemViewDefinition;

namespace ShopItemType {
inline constexpr std::string_view Card = "CARD";
inline constexpr std::string_view Gold = "GOLD";
inline constexpr std::string_view Chest = "CHEST";
inline constexpr std::string_view Gems = "GEMS";
}  // namespace ShopItemType

/// Something that the shop sells for gems.
class ShopItemDefinition final : public BaseCatalogEntry {
public:
  static void Describe(Class<ShopItemDefinition>& c);

  /// One of ShopItemType.
  const std::string& GetItemType() const { return itemType; }
  /// The chest type or card id that the item gives.
  const std::string& GetItemId() const { return itemId; }
  /// The name that analytics reports.
  const std::string& GetItemName() const { return itemName; }
  /// The gold or gems that the item gives.
  int GetItemQuantity() const { return itemQuantity; }
  int GetItemGemPrice() const { return itemGemPrice; }

  /// The chest of a chest item, otherwise null.
  const std::shared_ptr<ChestDefinition>& GetItemChest() const { return itemChest; }
  /// The card of a card item, otherwise null.
  const std::shared_ptr<CardDefinition>& GetItemCard() const { return itemCard; }
  /// The item's view, or null.
  std::shared_ptr<ShopItemViewDefinition> GetView() const;

  /// Items are equal when they give the same for the same price, whatever their ids.
  bool operator==(const ShopItemDefinition& other) const;
  /// A hash of the values that equality compares.
  std::size_t GetHashCode() const;
  /// The item's values on one line, for logs.
  std::string ToString() const;

  void Validate(const Catalogs& catalogs) const override;
  void InitDependencies(const Catalogs& catalogs) override;

private:
  std::string itemType;
  std::string itemId;
  std::string itemName;
  int itemQuantity = 0;
  int itemGemPrice = 0;

  std::shared_ptr<ChestDefinition> itemChest;
  std::shared_ptr<CardDefinition> itemCard;
};

class ShopItemsCatalog final : public BaseCatalog<ShopItemDefinition> {
public:
  ShopItemsCatalog() : BaseCatalog("ShopItemsCatalog") {}
};

}  // namespace GameCatalog
