#pragma once

// Aims and colours the effects on a node and below it. Each does nothing where there is no such component.

#include "battle/view/fx/FxFollowers.h"
#include "battle/view/fx/FxTeamables.h"
#include "engine/scene/SceneNode.h"

namespace Game::FxUtils {

/// Points the first active FxLookAtTarget at a position or a transform.
template <class Target>
void SetLookAtTarget(const SceneNode& node, Target lookAtTarget) {
  if (const auto looker = node.GetComponentBelow<FxLookAtTarget>()) looker->LookAt(lookAtTarget);
}

/// A PlayerTeam, or whether the team is the user's.
template <class T>
concept TeamChoice = std::same_as<T, PlayerTeam> || std::same_as<T, bool>;

/// Gives a team to the first IFxTeamable, inactive ones included.
void SetTeamable(const SceneNode& node, TeamChoice auto team) {
  if (const auto teamable = node.GetComponentBelow<IFxTeamable>(true)) teamable->SetPlayerTeam(team);
}

/// Gives a team to every IFxTeamable, inactive ones included.
void SetTeamables(const SceneNode& node, TeamChoice auto team) {
  for (const auto& teamable : node.GetComponentsBelow<IFxTeamable>(true)) teamable->SetPlayerTeam(team);
}

}  // namespace Game::FxUtils
