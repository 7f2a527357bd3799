/*
 * Adds the catalogs, their entry types and the view types to the registry, and arranges for both
 * catalog singletons to be reset when the host ends.
 */
#include "model/catalogs/RegisterCatalogs.h"

#include "engine/scene/Statics.h"
#include "model/catalogs/Catalogs.h"
#include "model/views/ViewCatalogs.h"

namespace GameCatalog {

void RegisterCatalogs(Registry& r) {
  // Only hands over the function; the catalogs are not reset at this point.
  ResetWhenHostEnds(Catalogs::Reset);
  ResetWhenHostEnds(ViewCatalogs::Reset);

  r.Add<Catalogs>();
  // Stands ahead of the entry types, whose Describe methods name it as their base.
  r.Add<BaseCatalogEntry>();
  r.Add<CardDefinition>();
  r.Add<CardLevelDefinition>();
  r.Add<CardParameterLevel>();
  r.Add<ChestChancesDefinition>();
  r.Add<ChestDefinition>();
  r.Add<GameConstantDefinition>();
  r.Add<MapDefinition>();
  r.Add<PlayerLevel>();
  r.Add<PowerUpDefinition>();
  r.Add<PowerUpLevelDefinition>();
  r.Add<QuestDefinition>();
  r.Add<ShopItemDefinition>();
  r.Add<TutorialProgressEntryDefinition>();
  r.Add<UnitDefinition>();
  r.Add<UnitLevelDefinition>();
  // From here on come the view side's types, among them those that the GetView methods of chests,
  // maps and power-ups return.
  r.Add<ViewCatalogs>();
  r.Add<BotReactionViewDefinition>();
  r.Add<CardContentViewDefinition>();
  r.Add<CardViewDefinition>();
  r.Add<ChestViewDefinition>();
  r.Add<LanguageViewDefinition>();
  r.Add<MapViewDefinition>();
  r.Add<PowerUpViewDefinition>();
  r.Add<ProjectileViewDefinition>();
  r.Add<ShopItemViewDefinition>();
  r.Add<StatViewDefinition>();
  r.Add<UnitViewDefinition>();
}

}  // namespace GameCatalog
