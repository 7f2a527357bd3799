#pragma once

#include <memory>
#include <vector>

#include "battle/rules/powerups/PowerUp.h"

namespace GameBattle {

/// Uses other power-ups together, at once or after a delay. A circular reference is skipped.
class PowerUpNestedPowerUps final : public PowerUp {
public:
  using PowerUp::PowerUp;

  /// Whether all nested power-ups can be used.
  bool CanUse(const PowerUpUseInfo& useInfo) override;

protected:
  void OnUse(const PowerUpUseInfo& useInfo) override;
  void OnUpdate(const PowerUpUseInfo& useInfo) override;
  void OnTimedOut(const PowerUpUseInfo& useInfo) override;
  void OnRemove() override;

private:
  /// Whether this power-up, or one that it is nested in, has that definition.
  bool IsInside(const IPowerUpDefinition& definition) const;
  /// Builds a nested power-up; null for an empty entry or a circular reference.
  std::shared_ptr<PowerUp> Build(const IPowerUpDefinition* nested, IPowerUpFactory& factory) const;
  void ApplyUse(const PowerUpUseInfo& useInfo);

  const PowerUpNestedPowerUps* outer = nullptr;  // the one that this is nested in
  fint elapsedUseTime;
  bool waitingToUse = false;
  std::vector<std::shared_ptr<PowerUp>> nestedPowerUps;  // built when they are used
  std::vector<std::shared_ptr<PowerUp>> testPowerUps;    // only asked whether they can be used; kept for life
};

}  // namespace GameBattle
