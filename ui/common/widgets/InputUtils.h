#pragma once

namespace Game::InputUtils {

/// Whether the player is writing in a text input; keyboard shortcuts are ignored meanwhile.
bool IsInputFieldFocused();

}  // namespace Game::InputUtils
