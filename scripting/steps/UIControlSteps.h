#pragma once

namespace Game {

/// Adds the script steps that steer screens and popups.
void AddUIControlSteps();

}  // namespace Game
