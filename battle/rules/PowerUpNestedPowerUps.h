#pragma once

#include <memory>
#include <vector>

#include "battle/rules/PowerUp.h"

namespace GameBattle {

/// Uses other power-ups together, at once or after a delay. Definitions may lead back to themselves; what is
/// being built already is skipped then.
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
  void ApplyUse(const PowerUpUseInfo& useInfo);

  fint elapsedUseTime;
  bool waitingToUse = false;
  std::vector<std::shared_ptr<PowerUp>> nestedPowerUps;  // built when they are used
  std::vector<std::shared_ptr<PowerUp>> testPowerUps;    // only asked whether they can be used; kept for life
};

}  // namespace GameBattle
