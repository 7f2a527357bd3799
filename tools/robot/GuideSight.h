#pragma once

// What the tutorial asks of the player right now. Nothing here changes the game.

#include <optional>

#include "engine/math/Vector.h"

namespace Robots::GuideSight {

/// The name of the captain's balloon, which waits for a tap anywhere.
constexpr const char* BALLOON = "CharacterDialogPopup/Balloon";

/// The pixel that the pointing hand taps, if it is shown.
std::optional<GantryEngine::Vector2> FindPointingHand();
/// The pixel under the dragging hand's fingertip, if there is such a hand.
std::optional<GantryEngine::Vector2> FindDraggingHand();
/// Whether the captain or one of the hands is waiting for the player.
bool IsGuiding();

}  // namespace Robots::GuideSight
