#pragma once

// The game-independent steps of scripts. Each table says what its steps read and write.

#include "engine/registry/Registry.h"

namespace Solvane {

void AddGeneralSteps();

void AddValueSteps();
void AddWaitSteps();
void AddBlueprintSteps();
void AddSceneNodeSteps();
void AddTransformSteps();
void AddParticleSteps();
void AddAppearanceSteps();

/// Registers the types of the script engine and adds the general steps. Call once a process.
void RegisterTasks(GantryEngine::Registry& registry);

}  // namespace Solvane
