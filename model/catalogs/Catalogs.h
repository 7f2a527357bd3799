#pragma once

// The game's data as the server sends it: one JSON document with a catalog of each kind (docs/catalogs.md).
// One root is installed at a time. Whoever needs it beyond the next loading, as a battle does, holds
// Catalogs::Instance().shared_from_this().

#include "model/catalogs/CardDefinition.h"
#include "model/catalogs/CardLevelDefinition.h"
#include "model/catalogs/CardParameterLevel.h"
#include "model/catalogs/ChestChancesDefinition.h"
#include "model/catalogs/ChestDefinition.h"
#include "model/catalogs/GameConstantDefinition.h"
#include "model/catalogs/MapDefinition.h"
#include "model/catalogs/PlayerLevel.h"
#include "model/catalogs/PowerUpDefinition.h"
#include "model/catalogs/PowerUpLevelDefinition.h"
#include "model/catalogs/QuestDefinition.h"
#include "model/catalogs/ShopItemDefinition.h"
#include "model/catalogs/TutorialProgressEntryDefinition.h"
#include "model/catalogs/UnitDefinition.h"
#include "model/catalogs/UnitLevelDefinition.h"

namespace GameCatalog {

class Catalogs : public std::enable_shared_from_this<Catalogs> {
public:
  Catalogs() = default;
  explicit Catalogs(std::string catalogId) : id(std::move(catalogId)) {}
  static void Describe(Class<Catalogs>& c);

  /// The installed root; before the first installation an empty one without any catalog.
  static Catalogs& Instance();
  /// Whether any root exists, also the empty one.
  static bool IsAvailable();
  /// Installs a root and then initialises it; it stays installed when that throws.
  static void SetInstance(std::shared_ptr<Catalogs> catalogs);
  /// Reads a document and installs it. An unreadable text throws and leaves the installed root in place.
  static void LoadFromJson(std::string_view json);
  /// Drops the installed root.
  static void Reset();

  /// Indexes, validates and links all catalogs. Faults of entries are logged; faults of structure throw.
  void Init();

  /// The version of the document.
  const std::string& GetId() const { return id; }
  /// Roots are equal when their ids are.
  bool operator==(const Catalogs& other) const { return id == other.id; }
  std::size_t GetHashCode() const { return std::hash<std::string>()(id); }

  // A catalog that the document lacks raises a NullReferenceException.
  const GameConstantsCatalog& GetGameConstants() const {
    return RequireCatalog(gameConstants, "GameConstants");
  }
  const PlayerLevelsCatalog& GetPlayerLevels() const { return RequireCatalog(playerLevels, "PlayerLevels"); }
  const UnitsCatalog& GetUnits() const { return RequireCatalog(units, "Units"); }
  const UnitsLevelsCatalog& GetUnitsLevels() const { return RequireCatalog(unitsLevels, "UnitsLevels"); }
  const CardsParametersLevelsCatalog& GetCardsParametersLevels() const {
    return RequireCatalog(cardsParametersLevels, "CardsParametersLevels");
  }
  const CardsCatalog& GetCards() const { return RequireCatalog(cards, "Cards"); }
  const CardsLevelsCatalog& GetCardsLevels() const { return RequireCatalog(cardsLevels, "CardsLevels"); }
  const MapsCatalog& GetMaps() const { return RequireCatalog(maps, "Maps"); }
  const ChestsCatalog& GetChests() const { return RequireCatalog(chests, "Chests"); }
  const ChestsChancesCatalog& GetChestsChances() const {
    return RequireCatalog(chestsChances, "ChestChances");
  }
  const QuestsCatalog& GetQuests() const { return RequireCatalog(quests, "QuestDefinition"); }
  const ShopItemsCatalog& GetShopItems() const { return RequireCatalog(shopItems, "ShopItems"); }
  const PowerUpsCatalog& GetPowerUps() const { return RequireCatalog(powerUps, "PowerUps"); }
  const PowerUpsLevelsCatalog& GetPowerUpsLevels() const {
    return RequireCatalog(powerUpsLevels, "PowerUpsLevels");
  }
  const TutorialProgressCatalog& GetTutorialProgress() const {
    return RequireCatalog(tutorialProgress, "TutorialProgress");
  }

private:
  std::string id;
  std::shared_ptr<GameConstantsCatalog> gameConstants;
  std::shared_ptr<PlayerLevelsCatalog> playerLevels;
  std::shared_ptr<UnitsCatalog> units;
  std::shared_ptr<UnitsLevelsCatalog> unitsLevels;
  std::shared_ptr<CardsParametersLevelsCatalog> cardsParametersLevels;
  std::shared_ptr<CardsCatalog> cards;
  std::shared_ptr<CardsLevelsCatalog> cardsLevels;
  std::shared_ptr<MapsCatalog> maps;
  std::shared_ptr<ChestsCatalog> chests;
  std::shared_ptr<ChestsChancesCatalog> chestsChances;
  std::shared_ptr<QuestsCatalog> quests;
  std::shared_ptr<ShopItemsCatalog> shopItems;
  std::shared_ptr<PowerUpsCatalog> powerUps;
  std::shared_ptr<PowerUpsLevelsCatalog> powerUpsLevels;
  std::shared_ptr<TutorialProgressCatalog> tutorialProgress;
};

}  // namespace GameCatalog
