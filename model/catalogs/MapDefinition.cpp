/*
 * Finds maps by number and by player rating. OnInit builds one index for each from the loaded
 * entries, so both lookups depend on its having run.
 */
#include "model/catalogs/MapDefinition.h"

#include "engine/scene/Log.h"
#include "model/views/ViewCatalogs.h"

namespace GameCatalog {

void MapDefinition::Describe(Class<MapDefinition>& c) {
  c.Name("GameCatalog.Model.MapDefinition")
      .Extends<BaseCatalogEntry>()
      .Field<&MapDefinition::mapNumber>("MapNumber")
      .Field<&MapDefinition::mmr>("MMR")
      .Field<&MapDefinition::victoryGold>("VictoryGold")
      .Field<&MapDefinition::victoryRewardsPerDay>("VictoryRewardsPerDay");
  c.Property<&MapDefinition::GetView>("View").JsonIgnore();
}

std::shared_ptr<MapViewDefinition> MapDefinition::GetView() const {
  return ViewCatalogs::Instance().GetMaps().FindById(GetId());
}

// Walks the thresholds upwards and keeps the last one reached. With thresholds 0, 300 and 600, a
// rating of 450 gives the map at 300, and -5 gives the one at 0, the starting choice.
std::shared_ptr<MapDefinition> MapsCatalog::FindByMMR(int mmr) const {
  if (entriesByMMR.empty()) throw InvalidOperationException("The maps catalog is empty");
  std::shared_ptr<MapDefinition> reached = entriesByMMR.front();
  for (const auto& map : entriesByMMR)
    if (map->GetMMR() <= mmr) reached = map;
  return reached;
}

void MapsCatalog::OnInit(const Catalogs&) {
  // Emptied first, or a second initialisation would report every map as a duplicate of itself. A
  // map whose number is taken is left out of this index only; its rating still counts.
  entriesByMapNumber.clear();
  for (const auto& map : entries)
    if (!entriesByMapNumber.emplace(map->GetMapNumber(), map).second)
      GetLog().Error("Duplicated MapNumber " + std::to_string(map->GetMapNumber()) +
                     " in catalog MapsCatalog");
  entriesByMMR = entries;
  // Stable, so maps with equal thresholds keep their catalog order and FindByMMR returns the last
  // of them.
  std::stable_sort(entriesByMMR.begin(), entriesByMMR.end(),
                   [](const auto& a, const auto& b) { return a->GetMMR() < b->GetMMR(); });
}

}  // namespace GameCatalog
