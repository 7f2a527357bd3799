#pragma once

#include "battle/rules/BattleEnumerations.h"
#include "battle/rules/Forward.h"

namespace GameBattle {

/// One hit, or one healing.
struct DamageInfo {
  DamageType damageType = DamageType::None;
  fint amount;
  fint mainShipsAmount;  // for motherships and companion ships
};

}  // namespace GameBattle
