/*
 * Renders an entity as text, also after its destruction, since the id is kept.
 */
#include "simulation/kernel/SimulationEntity.h"

#include "base/NumberText.h"

namespace DeterministicSimulation {

std::string SimulationEntity::ToString() const {
  return "[SimulationEntity: Id=" + std::to_string(id) +
         ", Destroyed=" + std::string(Solvane::BoolText(Destroyed())) + "]";
}

}  // namespace DeterministicSimulation
