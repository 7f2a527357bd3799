/*
 * Looks up the stats of the mothership and the first companion: the game constants give the unit
 * id, and the unit catalog gives its definition at the level.
 */
#include "menus/profile/MainShips.h"

#include "model/catalogs/Catalogs.h"
#include "model/catalogs/GameConstants.h"
#include "model/game/GameData.h"

namespace Game::MainShips {

namespace {

const GameBattle::IUnitLevelDefinition& GetShip(const std::string& unitId, int level) {
  const auto unit = GameCatalog::Catalogs::Instance().GetUnits().FindById(unitId);
  if (!unit) throw Solvane::KeyNotFoundException(unitId);
  return *unit->GetLevelDefinition(level);
}

}  // namespace

const GameBattle::IUnitLevelDefinition& GetMothership(int level) {
  return GetShip(GamePlayer::GameData::GetGameConstants().GetMainTrackUnitId(), level);
}

const GameBattle::IUnitLevelDefinition& GetCompanion(int level) {
  // at(0) throws on an empty list, so a missing companion id also ends in an exception.
  return GetShip(GamePlayer::GameData::GetGameConstants().GetCompanionTrackUnitIds().at(0), level);
}

}  // namespace Game::MainShips
