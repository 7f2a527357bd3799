/*
 * Keeps one shared root of view catalogs for the process and replaces it on each load. The
 * packaged text is parsed into a new root, which is installed and then initialised catalog by
 * catalog against the game catalogs. The game catalogs must therefore be ready before a load.
 */
#include "model/views/ViewCatalogs.h"

#include "engine/registry/Json.h"
#include "engine/resources/Resources.h"
#include "engine/resources/TextResource.h"

namespace GameCatalog {

namespace {

// Null until the first Instance() call or load, and again after Reset(). A reference from
// Instance() should not be kept across a load or a reset, which let go of the root behind it.
std::shared_ptr<ViewCatalogs> loadedViewCatalogs;

}  // namespace

void ViewCatalogs::Describe(Class<ViewCatalogs>& c) {
  c.Name("GameCatalog.Model.ViewCatalogs")
      .Field<&ViewCatalogs::id>("Id")
      .Field<&ViewCatalogs::units>("Units")
      .Field<&ViewCatalogs::cards>("Cards")
      .Field<&ViewCatalogs::powerUps>("PowerUps")
      .Field<&ViewCatalogs::projectiles>("Projectiles")
      .Field<&ViewCatalogs::stats>("Stats")
      .Field<&ViewCatalogs::shopItems>("ShopItems")
      .Field<&ViewCatalogs::maps>("Maps")
      .Field<&ViewCatalogs::chests>("Chests")
      .Field<&ViewCatalogs::languages>("Languages")
      .Field<&ViewCatalogs::botReactions>("BotReactions");
}

ViewCatalogs& ViewCatalogs::Instance() {
  if (loadedViewCatalogs == nullptr) loadedViewCatalogs = std::make_shared<ViewCatalogs>();
  return *loadedViewCatalogs;
}

void ViewCatalogs::LoadFromJson(std::string_view json, const Catalogs& catalogs) {
  auto views = FromJson<std::shared_ptr<ViewCatalogs>>(json);
  // Tested before the swap, so a document that yields no root leaves the installed one in place.
  if (views == nullptr) throw ArgumentException("There are no view catalogs to install");
  loadedViewCatalogs = std::move(views);
  // Init runs on the installed root, so Instance() already returns the new one meanwhile.
  loadedViewCatalogs->Init(catalogs);
}

void ViewCatalogs::LoadFromResources(const Catalogs& catalogs) {
  const Ref<TextResource> resource = GetResources().Load<TextResource>("Catalogs/ViewCatalogs");
  LoadFromJson(resource->GetText(), catalogs);
  GetResources().Release(resource);
}

void ViewCatalogs::Reset() { loadedViewCatalogs.reset(); }

void ViewCatalogs::Init(const Catalogs& catalogs) {
  const std::pair<Catalog*, const char*> inOrder[] = {
      {units.get(), "Units"},         {cards.get(), "Cards"},
      {powerUps.get(), "PowerUps"},   {projectiles.get(), "Projectiles"},
      {stats.get(), "Stats"},         {shopItems.get(), "ShopItems"},
      {maps.get(), "Maps"},           {chests.get(), "Chests"},
      {languages.get(), "Languages"}, {botReactions.get(), "BotReactions"}};
  // The first catalog that is absent raises here, and those after it are not initialised.
  for (const auto& [catalog, key] : inOrder) RequireCatalog(catalog, key).Init(catalogs);
}

}  // namespace GameCatalog
