/*
 * Gives the registry the name and keys of a request for a battle.
 */
#include "model/battle/FindBattleOptions.h"

namespace GameBattle {

void FindBattleOptions::Describe(GantryEngine::Class<FindBattleOptions>& c) {
  c.Name("GameBattle.Connection.FindBattleOptions")
      .JsonFields()
      .Field<&FindBattleOptions::mapId>("mapId")
      .Field<&FindBattleOptions::battleId>("battleId");
}

}  // namespace GameBattle
