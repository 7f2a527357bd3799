/*
 * Links a shop entry to the chest or card it sells and checks that the link can be made.
 * InitDependencies turns itemId into a pointer through the catalog that itemType selects, and
 * Validate logs an error when the same lookup finds nothing. Equality and the hash cover the
 * linked pointers too, so their results can change once linking has run.
 */
#include "model/catalogs/ShopItemDefinition.h"

#include <tuple>

#include "model/catalogs/Catalogs.h"
#include "model/views/ViewCatalogs.h"

namespace GameCatalog {

void ShopItemDefinition::Describe(Class<ShopItemDefinition>& c) {
  c.Name("GameCatalog.Model.ShopItemDefinition")
      .Extends<BaseCatalogEntry>()
      .Field<&ShopItemDefinition::itemType>("ItemType")
      .Field<&ShopItemDefinition::itemId>("ItemId")
      .Field<&ShopItemDefinition::itemName>("ItemName")
      .Field<&ShopItemDefinition::itemQuantity>("ItemQuantity")
      .Field<&ShopItemDefinition::itemGemPrice>("ItemGemPrice");
  c.Property<&ShopItemDefinition::GetItemChest>("ItemChest").JsonIgnore();
  c.Property<&ShopItemDefinition::GetItemCard>("ItemCard").JsonIgnore();
  c.Property<&ShopItemDefinition::GetView>("View").JsonIgnore();
}

// Looks the view up by the item's own id on each call, so the item keeps no pointer to it.
std::shared_ptr<ShopItemViewDefinition> ShopItemDefinition::GetView() const {
  return ViewCatalogs::Instance().GetShopItems().FindById(GetId());
}

bool ShopItemDefinition::operator==(const ShopItemDefinition& other) const {
  const auto values = [](const ShopItemDefinition& item) {
    // The last two are compared by address: a linked chest item differs from an unlinked one with
    // the same five values.
    return std::tie(item.itemType, item.itemId, item.itemName, item.itemQuantity, item.itemGemPrice,
                    item.itemChest, item.itemCard);
  };
  return values(*this) == values(other);
}

std::size_t ShopItemDefinition::GetHashCode() const {
  std::size_t hash = 0;
  // Each step is (hash * 397) ^ value hash, so the order counts: value hashes 2 and 3 give 2, then
  // 794 ^ 3 = 793.
  const auto fold = [&hash]<class... V>(const V&... values) {
    ((hash = hash * 397 ^ std::hash<V>()(values)), ...);
  };
  // Takes the same members as operator==; one that equality ignores would let equal items hash
  // apart.
  fold(itemType, itemId, itemName, itemQuantity, itemGemPrice, itemChest, itemCard);
  return hash;
}

std::string ShopItemDefinition::ToString() const {
  return "ItemType: " + itemType + ", ItemId: " + itemId + ", ItemName: " + itemName +
         ", ItemQuantity: " + std::to_string(itemQuantity) +
         ", ItemGemPrice: " + std::to_string(itemGemPrice);
}

void ShopItemDefinition::Validate(const Catalogs& catalogs) const {
  BaseCatalogEntry::Validate(catalogs);
  // An item of another type passes with any itemId, as there is no catalog entry to find.
  if (itemType == ShopItemType::Chest && catalogs.GetChests().FindById(itemId) == nullptr)
    LogValidationError("Invalid chest itemId: " + itemId);
  if (itemType == ShopItemType::Card && catalogs.GetCards().FindById(itemId) == nullptr)
    LogValidationError("Invalid card itemId: " + itemId);
}

void ShopItemDefinition::InitDependencies(const Catalogs& catalogs) {
  if (itemType == ShopItemType::Chest) itemChest = catalogs.GetChests().FindById(itemId);
  if (itemType == ShopItemType::Card) itemCard = catalogs.GetCards().FindById(itemId);
}

}  // namespace GameCatalog
