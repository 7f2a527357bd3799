#pragma once

// The view definitions behind the definitions that the rules read. These must come from the catalogs.

#include "model/catalogs/Catalogs.h"
#include "model/views/ViewCatalogs.h"

namespace Game::BattleExtensions {

/// How a unit is shown; null when the view catalogs lack it.
inline std::shared_ptr<GameCatalog::UnitViewDefinition> View(const GameBattle::IUnitDefinition& unit) {
  return dynamic_cast<const GameCatalog::UnitDefinition&>(unit).GetView();
}
/// How a card is shown; null when the view catalogs lack it.
inline std::shared_ptr<GameCatalog::CardViewDefinition> View(const GameBattle::ICardDefinition& card) {
  return dynamic_cast<const GameCatalog::CardDefinition&>(card).GetView();
}
/// How a power-up is shown; null when the view catalogs lack it.
inline std::shared_ptr<GameCatalog::PowerUpViewDefinition> View(
    const GameBattle::IPowerUpDefinition& powerUp) {
  return dynamic_cast<const GameCatalog::PowerUpDefinition&>(powerUp).GetView();
}

/// The name of a unit's or power-up's template; empty when it has none.
template <class Definition>
std::string GetBlueprint(const Definition& definition) {
  const auto view = View(definition);
  return view == nullptr ? std::string() : view->GetBlueprint();
}

}  // namespace Game::BattleExtensions
