#pragma once

// The battle's presentation names the types of the rules and the simulation without their namespace.

#include "battle/rules/Forward.h"
#include "battle/rules/definitions/BattleEnumerations.h"
#include "engine/scene/SceneNode.h"
#include "ui/common/Namespaces.h"

namespace Game {

using namespace GameBattle;

}  // namespace Game
