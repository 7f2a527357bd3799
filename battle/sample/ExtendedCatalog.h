#pragma once

#include "battle/sample/SampleCatalog.h"

namespace GameBattle::Sample {

/// Adds levels 1 to 3 of everything, a second kind of companion ("EscortShip") and a card of a track unit
/// that flies ("FlyingTrackUnit"). A card's units are one level above the card, so that the two are told
/// apart.
void ExtendCatalog(SampleCatalog& catalog);

}  // namespace GameBattle::Sample
