#pragma once

// How the game's data is shown: templates, pictures and stat lines by the ids of the game definitions. The
// document is packaged with the client and read after the game catalogs, against which it is validated.

#include "model/views/BotReactionViewDefinition.h"
#include "model/views/CardViewDefinition.h"
#include "model/views/ChestViewDefinition.h"
#include "model/views/LanguageViewDefinition.h"
#include "model/views/MapViewDefinition.h"
#include "model/views/PowerUpViewDefinition.h"
#include "model/views/ProjectileViewDefinition.h"
#include "model/views/ShopItemViewDefinition.h"
#include "model/views/StatViewDefinition.h"
#include "model/views/UnitViewDefinition.h"

namespace GameCatalog {

class ViewCatalogs : public std::enable_shared_from_this<ViewCatalogs> {
public:
  ViewCatalogs() = default;
  explicit ViewCatalogs(std::string catalogId) : id(std::move(catalogId)) {}
  static void Describe(Class<ViewCatalogs>& c);

  /// The loaded root; before the first load an empty one without any catalog.
  static ViewCatalogs& Instance();
  /// Reads a document, installs it and then initialises it. An unreadable text throws.
  static void LoadFromJson(std::string_view json, const Catalogs& catalogs);
  /// Loads the packaged document, the resource "Catalogs/ViewCatalogs", and releases its text.
  static void LoadFromResources(const Catalogs& catalogs);
  /// Drops the loaded root.
  static void Reset();

  /// Indexes and validates all view catalogs; they have no links.
  void Init(const Catalogs& catalogs);

  /// The version of the document.
  const std::string& GetId() const { return id; }
  /// Roots are equal when their ids are.
  bool operator==(const ViewCatalogs& other) const { return id == other.id; }
  std::size_t GetHashCode() const { return std::hash<std::string>()(id); }

  // A catalog that the document lacks raises a NullReferenceException.
  const UnitsViewCatalog& GetUnits() const { return RequireCatalog(units, "Units"); }
  const CardsViewCatalog& GetCards() const { return RequireCatalog(cards, "Cards"); }
  const PowerUpsViewCatalog& GetPowerUps() const { return RequireCatalog(powerUps, "PowerUps"); }
  const ProjectilesViewCatalog& GetProjectiles() const { return RequireCatalog(projectiles, "Projectiles"); }
  const StatsViewCatalog& GetStats() const { return RequireCatalog(stats, "Stats"); }
  const ShopItemsViewCatalog& GetShopItems() const { return RequireCatalog(shopItems, "ShopItems"); }
  const MapsViewCatalog& GetMaps() const { return RequireCatalog(maps, "Maps"); }
  const ChestsViewCatalog& GetChests() const { return RequireCatalog(chests, "Chests"); }
  const LanguagesViewCatalog& GetLanguages() const { return RequireCatalog(languages, "Languages"); }
  const BotReactionsViewCatalog& GetBotReactions() const {
    return RequireCatalog(botReactions, "BotReactions");
  }

private:
  std::string id;
  std::shared_ptr<UnitsViewCatalog> units;
  std::shared_ptr<CardsViewCatalog> cards;
  std::shared_ptr<PowerUpsViewCatalog> powerUps;
  std::shared_ptr<ProjectilesViewCatalog> projectiles;
  std::shared_ptr<StatsViewCatalog> stats;
  std::shared_ptr<ShopItemsViewCatalog> shopItems;
  std::shared_ptr<MapsViewCatalog> maps;
  std::shared_ptr<ChestsViewCatalog> chests;
  std::shared_ptr<LanguagesViewCatalog> languages;
  std::shared_ptr<BotReactionsViewCatalog> botReactions;
};

}  // namespace GameCatalog
