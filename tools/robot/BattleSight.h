#pragma once

// What a player sees of a battle, and what a beginner would do about it. Nothing here changes the game.

#include <optional>

#include "engine/math/Vector.h"
#include "simulation/math/FVector2.h"

namespace Robots::BattleSight {

/// One drag of a card.
struct Move {
  int slot;
  GantryEngine::Vector2 card;    // the pixel to press
  GantryEngine::Vector2 target;  // in fractions of the screen
};

/// Whether a battle has started and is not over.
bool IsPlaying();
/// Whether the battle runs on a server, which keeps real time.
bool IsOnline();

/// The move with the first card from a slot on that a finger can reach; nothing while that one is too dear.
std::optional<Move> FindMove(int firstSlot);

/// Where a finger aims at a point of the battlefield, in fractions of the screen.
GantryEngine::Vector2 GetAim(DeterministicSimulation::FVector2 point);

}  // namespace Robots::BattleSight
