#pragma once

// The views of power-ups that work on a circle around their target.

#include "battle/view/powerups/PowerUpView.h"

namespace Game {

/// Plays one effect at the use and one at the time-out, each with the power-up's radius. Both are optional
/// and end themselves.
class PowerUpViewAOE : public PowerUpView {
public:
  static void Describe(Class<PowerUpViewAOE>& c);

  Blueprints GetUsedBlueprints(const IPowerUpDefinition& definition) const override;

protected:
  void OnPowerUpUse(const PowerUpUseInfo&) override { PlayOverArea(useFXBlueprint); }
  void OnPowerUpTimedOut(const PowerUpUseInfo&) override { PlayOverArea(timedOutFXBlueprint); }

  float GetRadius() const;

private:
  void PlayOverArea(const Ref<SceneNode>& blueprint) const;

  Ref<SceneNode> useFXBlueprint, timedOutFXBlueprint;
};

/// Also keeps an effect over the area for as long as the power-up works. The effect of the time-out then lets
/// the area fade rather than vanish.
class PowerUpViewLastingArea : public PowerUpViewAOE {
public:
  Blueprints GetUsedBlueprints(const IPowerUpDefinition& definition) const override;

protected:
  enum class Sizing { ByRadius, ByScale };
  PowerUpViewLastingArea(std::string_view effect, Sizing how) : fxName(effect), sizing(how) {}

  void OnPowerUpUse(const PowerUpUseInfo& useInfo) override;
  void OnPowerUpTimedOut(const PowerUpUseInfo& useInfo) override;
  void OnPowerUpRemove() override { Destroy(fx); }

private:
  std::string_view fxName;
  Sizing sizing;
  Ref<SceneNode> fx;
};

/// An area that speeds ships up.
class PowerUpViewASBooster final : public PowerUpViewLastingArea {
public:
  PowerUpViewASBooster() : PowerUpViewLastingArea("ASBooster", Sizing::ByRadius) {}
  static void Describe(Class<PowerUpViewASBooster>& c);
};

/// An area that freezes ships.
class PowerUpViewFreeze final : public PowerUpViewLastingArea {
public:
  PowerUpViewFreeze() : PowerUpViewLastingArea("Freeze", Sizing::ByRadius) {}
  static void Describe(Class<PowerUpViewFreeze>& c);
};

/// A storm, whose height grows with its radius.
class PowerUpViewSandstorm final : public PowerUpViewLastingArea {
public:
  PowerUpViewSandstorm() : PowerUpViewLastingArea("Sandstorm", Sizing::ByScale) {}
  static void Describe(Class<PowerUpViewSandstorm>& c);
};

}  // namespace Game
