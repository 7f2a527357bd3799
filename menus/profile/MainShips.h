#pragma once

// The ships that every player brings to a battle. Their level is the player's, counted from 0.

#include "model/catalogs/UnitLevelDefinition.h"

namespace Game::MainShips {

/// The mothership's stats at a level. Throws when the catalogs lack the ship.
const GameBattle::IUnitLevelDefinition& GetMothership(int level);
/// The same for the first companion, which stands for all of them.
const GameBattle::IUnitLevelDefinition& GetCompanion(int level);

}  // namespace Game::MainShips
