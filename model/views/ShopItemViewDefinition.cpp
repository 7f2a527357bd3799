/*
 * Names the picture and reward size of a shop item's view and checks that the item exists.
 */
#include "model/views/ShopItemViewDefinition.h"

#include "model/catalogs/Catalogs.h"

namespace GameCatalog {

void ShopItemViewDefinition::Describe(Class<ShopItemViewDefinition>& c) {
  c.Name("GameCatalog.Model.ShopItemViewDefinition")
      .Extends<BaseCatalogEntry>()
      .Field<&ShopItemViewDefinition::icon>("Icon")
      .Field<&ShopItemViewDefinition::flyingRewardSize>("FlyingRewardSize");
}

void ShopItemViewDefinition::Validate(const Catalogs& catalogs) const {
  BaseCatalogEntry::Validate(catalogs);
  // The lookup uses the view's own id, so renaming a shop item means renaming its view as well.
  if (catalogs.GetShopItems().FindById(GetId()) == nullptr)
    LogValidationError("No ShopItem with id " + GetId() + " found in ShopItems catalog");
}

}  // namespace GameCatalog
