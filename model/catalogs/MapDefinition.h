#pragma once

#include "model/catalogs/BaseCatalog.h"

namespace GameCatalog {

class MapViewDefinition;

/// A planet on which battles are fought.
class MapDefinition final : public BaseCatalogEntry {
public:
  static void Describe(Class<MapDefinition>& c);

  /// The number by which cards and chest contents name the map; screens show it plus one.
  int GetMapNumber() const { return mapNumber; }
  /// The rating from which a player plays on this map.
  int GetMMR() const { return mmr; }
  int GetVictoryGold() const { return victoryGold; }
  /// How many victories a day give the victory gold.
  int GetVictoryRewardsPerDay() const { return victoryRewardsPerDay; }

  /// The map's view, or null.
  std::shared_ptr<MapViewDefinition> GetView() const;

private:
  int mapNumber = 0;
  int mmr = 0;
  int victoryGold = 0;
  int victoryRewardsPerDay = 0;
};

class MapsCatalog final : public BaseCatalog<MapDefinition> {
public:
  MapsCatalog() : BaseCatalog("MapsCatalog") {}

  /// The first map with this number, or null.
  std::shared_ptr<MapDefinition> FindByMapNumber(int mapNumber) const {
    return FindOrEmpty(entriesByMapNumber, mapNumber);
  }
  /// The map of a player with this rating, the lowest one below every threshold. Throws when there are no
  /// maps.
  std::shared_ptr<MapDefinition> FindByMMR(int mmr) const;

private:
  void OnInit(const Catalogs& catalogs) override;

  std::map<int, std::shared_ptr<MapDefinition>> entriesByMapNumber;
  EntryList entriesByMMR;
};

}  // namespace GameCatalog
