/*
 * Numbers the phases that a battle flow moves through and pairs each number with its name as text.
 * BattleLogic switches between them, and BattleStateLogic is the common base for the logic behind
 * them.
 */
#pragma once

#include "base/Enumeration.h"
#include "foundation/singletons/StateMachine.h"

namespace GameBattle {

using namespace Solvane;

enum class BattleState { None = 0, Finding = 1, Starting = 2, Playing = 3, Ended = 4, Canceled = 5 };
// Kept by hand: a new state needs a row here as well as its enumerator.
constexpr auto EnumTable(BattleState) {
  return Solvane::EnumMembers<BattleState>({{"None", BattleState::None},
                                            {"Finding", BattleState::Finding},
                                            {"Starting", BattleState::Starting},
                                            {"Playing", BattleState::Playing},
                                            {"Ended", BattleState::Ended},
                                            {"Canceled", BattleState::Canceled}});
}

/// The base of the battle flow's six states.
class BattleStateLogic : public Solvane::StateLogic<BattleState, BattleStateLogic> {};

}  // namespace GameBattle
