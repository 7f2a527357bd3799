#pragma once

#include "model/catalogs/BaseCatalog.h"
#include "model/views/FlyingRewardSize.h"

namespace GameCatalog {

/// How the shop item with the same id is shown.
class ShopItemViewDefinition final : public BaseCatalogEntry {
public:
  static void Describe(Class<ShopItemViewDefinition>& c);

  const std::string& GetIcon() const { return icon; }
  /// The size of the reward that flies from the shop after a purchase.
  Game::FlyingRewardSize GetFlyingRewardSize() const { return flyingRewardSize; }

  void Validate(const Catalogs& catalogs) const override;

private:
  std::string icon;
  Game::FlyingRewardSize flyingRewardSize = Game::FlyingRewardSize::Real;
};

class ShopItemsViewCatalog final : public BaseCatalog<ShopItemViewDefinition> {
public:
  ShopItemsViewCatalog() : BaseCatalog("ShopItemsViewCatalog") {}
};

}  // namespace GameCatalog
