/*
 * Registers the simulation's numbers as structs that JSON writes field by field; the vector's
 * components are fint values and so use the first description.
 */
#include "foundation/simulation/FixedPointTypes.h"

#include "engine/registry/Value.h"

namespace DeterministicSimulation {

void Describe(GantryEngine::Class<fint>& c) {
  c.Name("DeterministicSimulation.fint").Struct().JsonFields().Field<&fint::raw>("raw");
}

void Describe(GantryEngine::Class<FVector2>& c) {
  c.Name("DeterministicSimulation.FVector2").Struct().JsonFields();
  c.Field<&FVector2::x>("x").Field<&FVector2::y>("y");
}

}  // namespace DeterministicSimulation
