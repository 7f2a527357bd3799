#pragma once

// What the previews, the cost and the delay clock share: each is a copy of a template, and marks a point of
// the battlefield from the battle screen's effects container.

#include <string>

#include "battle/session/Battle.h"
#include "battle/view/Namespaces.h"
#include "engine/resources/Instantiate.h"
#include "engine/resources/Resources.h"

namespace Game::BattlefieldWidgets {

/// A copy of a template, by a component of its root; none when the template or the component is missing.
template <class T>
Ref<T> Create(const std::string& resource) {
  const auto blueprint = GetResources().Load<SceneNode>(resource);
  const Ref<T> original = blueprint ? blueprint->GetComponent<T>() : nullptr;
  return original ? Instantiate(original) : nullptr;
}

/// Moves a widget onto the battle screen, over a point of the scene. Without that screen it stays.
inline void Place(Transform& widget, Vector3 worldPosition) {
  if (IBattleScreen* screen = Battle::Instance().GetBattleScreen())
    screen->PlaceWidget(widget, worldPosition);
}

}  // namespace Game::BattlefieldWidgets
