#pragma once

// What a player sees of a battle, and what a beginner would do about it. Nothing here changes the game.

#include <optional>
#include <string>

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
/// How long the battle has lasted, in seconds of its own clock.
float GetBattleTime();
/// 1 when the player has won the battle, -1 when the opponent has; 0 after a tie, or before the end.
int GetOutcome();
/// How the finished battle went, in a line that both players' clients must agree on. Throws a StepFailure
/// when there is no such battle, or when a hash of a network battle has not been confirmed.
std::string DescribeResult();

/// The move with the first card from a slot on that a finger can reach; nothing while that one is too dear.
std::optional<Move> FindMove(int firstSlot);

/// Where a finger aims at a point of the battlefield, in fractions of the screen.
GantryEngine::Vector2 GetAim(DeterministicSimulation::FVector2 point);

}  // namespace Robots::BattleSight
