#pragma once

// The views of power-ups that launch something with a view of its own, and so only add their sounds.

#include "battle/view/powerups/PowerUpView.h"

namespace Game {

class PowerUpViewBoomerang final : public PowerUpView {
public:
  static void Describe(Class<PowerUpViewBoomerang>& c);
};

class PowerUpViewSpawnMovableTrackObject final : public PowerUpView {
public:
  static void Describe(Class<PowerUpViewSpawnMovableTrackObject>& c);

  Blueprints GetUsedBlueprints(const IPowerUpDefinition& definition) const override;
};

}  // namespace Game
