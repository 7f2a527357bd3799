#pragma once

// The steps that scripts use whatever the game is about. Each table says what its steps read and write.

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

/// The types of the script engine that scripts and templates can name.
void RegisterTasks(GantryEngine::Registry& registry);

}  // namespace Solvane
