/*
 * Keeps track of what a chest icon shows and starts the matching animation. SetState and
 * SetDisabled each clear the other's field before they call PlayState, which picks the animation
 * from these two fields alone and can therefore be repeated whenever the icon is enabled.
 */
#include "ui/common/pictures/ChestUIIcon.h"

#include "engine/registry/Class.h"
#include "foundation/utils/GantryUtils.h"

namespace Game {

void ChestUIIcon::Describe(Class<ChestUIIcon>& c) {
  c.Name("ChestUIIcon").Extends<Component>().Field<&ChestUIIcon::animable>("animable");
  c.Property<&ChestUIIcon::GetDefinition>("Definition");
}

void ChestUIIcon::Init(Transform& parent, std::shared_ptr<GameCatalog::ChestDefinition> chest) {
  definition = std::move(chest);
  GantryUtils::AttachToOrigin(GetNode(), parent);
}

void ChestUIIcon::SetState(GamePlayer::ChestState newState) {
  if (currentState == newState) return;
  disabled = false;
  currentState = newState;
  PlayState();
}

void ChestUIIcon::SetDisabled() {
  if (disabled) return;
  disabled = true;
  // Forgetting the state lets a following SetState with that same state pass its early return and
  // end the disabled look.
  currentState.reset();
  PlayState();
}

void ChestUIIcon::PlayState() {
  using enum GamePlayer::ChestState;
  // Nothing plays until a state has been set or the icon disabled.
  if (disabled)
    animable->PlayRandomStart("Disabled");
  else if (currentState)
    animable->PlayRandomStart(currentState == Opening  ? "Opening"
                              : currentState == Opened ? "Opened"
                                                       : "Closed");
}

void ChestUIIconFactory::Describe(Class<ChestUIIconFactory>& c) { c.Name("Game.UI.ChestUIIconFactory"); }

}  // namespace Game
