/*
 * Holds the one installed root and brings its catalogs into a usable state. A document passes from
 * LoadFromJson through SetInstance to Init, which runs over all catalogs twice: first each
 * prepares itself, then each links its entries to those of others. Until Init has finished,
 * lookups that depend on indexes or links may be incomplete.
 */
#include "model/catalogs/Catalogs.h"

#include "engine/registry/Json.h"

namespace GameCatalog {

namespace {

// Shared, so a holder of the old root keeps it alive after SetInstance or Reset replaces the
// pointer here.
std::shared_ptr<Catalogs> installedCatalogs;

}  // namespace

// These strings are the keys of the document and need not match the members, as "ChestChances" and
// "QuestDefinition" show.
void Catalogs::Describe(Class<Catalogs>& c) {
  c.Name("GameCatalog.Model.Catalogs")
      .Field<&Catalogs::id>("Id")
      .Field<&Catalogs::gameConstants>("GameConstants")
      .Field<&Catalogs::playerLevels>("PlayerLevels")
      .Field<&Catalogs::units>("Units")
      .Field<&Catalogs::unitsLevels>("UnitsLevels")
      .Field<&Catalogs::cardsParametersLevels>("CardsParametersLevels")
      .Field<&Catalogs::cards>("Cards")
      .Field<&Catalogs::cardsLevels>("CardsLevels")
      .Field<&Catalogs::maps>("Maps")
      .Field<&Catalogs::chests>("Chests")
      .Field<&Catalogs::chestsChances>("ChestChances")
      .Field<&Catalogs::quests>("QuestDefinition")
      .Field<&Catalogs::shopItems>("ShopItems")
      .Field<&Catalogs::powerUps>("PowerUps")
      .Field<&Catalogs::powerUpsLevels>("PowerUpsLevels")
      .Field<&Catalogs::tutorialProgress>("TutorialProgress");
}

Catalogs& Catalogs::Instance() {
  // The empty root made here has not been through Init, and its getters throw for want of a
  // catalog. From then on IsAvailable answers true.
  if (installedCatalogs == nullptr) installedCatalogs = std::make_shared<Catalogs>();
  return *installedCatalogs;
}

bool Catalogs::IsAvailable() { return installedCatalogs != nullptr; }

void Catalogs::SetInstance(std::shared_ptr<Catalogs> catalogs) {
  // Checked first, so a null leaves the installed root untouched.
  if (catalogs == nullptr) throw ArgumentException("There are no catalogs to install");
  installedCatalogs = std::move(catalogs);
  // Runs after the installation, so code that asks for Instance() during Init gets the new root.
  installedCatalogs->Init();
}

void Catalogs::LoadFromJson(std::string_view json) { SetInstance(FromJson<std::shared_ptr<Catalogs>>(json)); }

void Catalogs::Reset() { installedCatalogs.reset(); }

void Catalogs::Init() {
  // In the first pass a catalog may rely only on those before it.
  const std::pair<Catalog*, const char*> inOrder[] = {{gameConstants.get(), "GameConstants"},
                                                      {playerLevels.get(), "PlayerLevels"},
                                                      {units.get(), "Units"},
                                                      {unitsLevels.get(), "UnitsLevels"},
                                                      {cardsParametersLevels.get(), "CardsParametersLevels"},
                                                      {cards.get(), "Cards"},
                                                      {cardsLevels.get(), "CardsLevels"},
                                                      {maps.get(), "Maps"},
                                                      {chests.get(), "Chests"},
                                                      {chestsChances.get(), "ChestChances"},
                                                      {quests.get(), "QuestDefinition"},
                                                      {shopItems.get(), "ShopItems"},
                                                      {powerUps.get(), "PowerUps"},
                                                      {powerUpsLevels.get(), "PowerUpsLevels"},
                                                      {tutorialProgress.get(), "TutorialProgress"}};
  // The order matters: CardsLevels, for example, completes its lists from CardsParametersLevels
  // and Cards. An absent catalog throws when its turn comes, after those before it were
  // initialised.
  for (const auto& [catalog, key] : inOrder) RequireCatalog(catalog, key).Init(*this);
  // Links may point forwards, as from Cards to PowerUps, so they wait until every catalog is
  // through the first pass. That pass also proved each pointer here non-null.
  for (const auto& [catalog, key] : inOrder) catalog->InitDependencies(*this);
}

}  // namespace GameCatalog
