#pragma once

#include "battle/rules/Forward.h"
#include "battle/rules/definitions/BattleEnumerations.h"

namespace GameBattle {

/// One hit, or one healing.
struct DamageInfo {
  DamageType damageType = DamageType::None;
  fint amount;
  fint mainShipsAmount;  // for motherships and companion ships
};

}  // namespace GameBattle
