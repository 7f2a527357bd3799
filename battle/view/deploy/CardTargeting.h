#pragma once

// What a card aims at for a point of the battlefield, by its kind of target. The preview and the drop both
// ask here, so a card lands where it was shown.

#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/view/Namespaces.h"

namespace Game {

struct CardTarget {
  Optional<FVector2> position;  // nothing when the card finds no target, or takes none
  int entityId = -1;            // only for a card that aims at a main ship
};

namespace CardTargeting {

/// The target that a card of a side gets at a point of the running battle.
CardTarget GetTarget(const ICardDefinition& card, PlayerTeam playerTeam, FVector2 point);
/// The mothership of the side that a card acts on; null when it is gone.
const MothershipUnit* GetTargetMothership(const ICardDefinition& card, PlayerTeam playerTeam);

}  // namespace CardTargeting

}  // namespace Game
