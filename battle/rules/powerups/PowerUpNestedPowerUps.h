#pragma once

#include <memory>
#include <vector>

#include "battle/rules/powerups/PowerUp.h"

namespace GameBattle {

/// Uses other power-ups together, at once or after a delay. A definition that leads back to itself is skipped
/// there.
class PowerUpNestedPowerUps final : public PowerUp {
public:
  using PowerUp::PowerUp;

  /// Whether all of them can be used.
  bool CanUse(const PowerUpUseInfo& useInfo) override;

protected:
  void OnUse(const PowerUpUseInfo& useInfo) override;
  void OnUpdate(const PowerUpUseInfo& useInfo) override;
  void OnTimedOut(const PowerUpUseInfo& useInfo) override;
  void OnRemove() override;

private:
  /// Whether this is a use of that definition, or part of one.
  bool IsInside(const IPowerUpDefinition& definition) const;
  /// None for an empty entry, and for one that leads back to itself.
  std::shared_ptr<PowerUp> Build(const IPowerUpDefinition* nested, IPowerUpFactory& factory) const;
  void ApplyUse(const PowerUpUseInfo& useInfo);

  const PowerUpNestedPowerUps* outer = nullptr;  // the one that this is nested in
  fint elapsedUseTime;
  bool waitingToUse = false;
  std::vector<std::shared_ptr<PowerUp>> nestedPowerUps;  // built when they are used
  std::vector<std::shared_ptr<PowerUp>> testPowerUps;    // only asked whether they can be used; kept for life
};

}  // namespace GameBattle
