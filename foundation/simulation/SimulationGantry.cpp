/*
 * Forwards the simulation's messages to the engine's log at the matching level, fetching that log
 * anew for each message.
 */
#include "foundation/simulation/SimulationGantry.h"

#include "engine/scene/Log.h"

namespace DeterministicSimulation {

void SimulationLogGantry::Info(const std::string& message) { GantryEngine::GetLog().Info(message); }
void SimulationLogGantry::Warning(const std::string& message) { GantryEngine::GetLog().Warning(message); }
void SimulationLogGantry::Error(const std::string& message) { GantryEngine::GetLog().Error(message); }

}  // namespace DeterministicSimulation
