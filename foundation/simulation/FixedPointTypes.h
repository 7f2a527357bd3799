#pragma once

// The descriptions of the simulation's numbers. Include this wherever one is a described member or a Value.

#include "engine/registry/Type.h"
#include "simulation/math/FVector2.h"

namespace DeterministicSimulation {

/// In JSON a fixed-point number is its raw value: 1.5 is {"raw":6144}.
void Describe(GantryEngine::Class<fint>& c);
/// In JSON a fixed-point vector is {"x":{"raw":…},"y":{"raw":…}}.
void Describe(GantryEngine::Class<FVector2>& c);

}  // namespace DeterministicSimulation
