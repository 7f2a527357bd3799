#pragma once

#include <memory>

#include "battle/rules/powerups/PowerUp.h"
#include "simulation/kernel/SimulationManager.h"

namespace GameBattle {

class IPowerUpFactory {
public:
  virtual ~IPowerUpFactory() = default;
  virtual std::shared_ptr<PowerUp> BuildPowerUp(PowerUpType powerUpType, const IPowerUpDefinition& definition,
                                                const IPowerUpLevelDefinition& levelDefinition,
                                                TargetTeamType targetTeam) = 0;
};

/// Builds power-ups that the caller owns, without notifying a listener. An unknown type gives one that does
/// nothing.
class PowerUpFactory final : public IPowerUpFactory {
public:
  std::shared_ptr<PowerUp> BuildPowerUp(PowerUpType powerUpType, const IPowerUpDefinition& definition,
                                        const IPowerUpLevelDefinition& levelDefinition,
                                        TargetTeamType targetTeam) override;
};

class IPowerUpCreatedListener {
public:
  virtual ~IPowerUpCreatedListener() = default;
  virtual void PowerUpCreated(PowerUp& powerUp) = 0;
};

struct PowerUpManagerParameters : SimulationParameters {
  IPowerUpCreatedListener* powerUpCreatedListener = nullptr;
};

/// Builds the power-ups of the battle, tells the presentation of each, and lets the simulation keep them.
class PowerUpManager final : public SimulationManager, public IPowerUpFactory {
public:
  static constexpr std::string_view NAME = "GameBattle.Simulation.PowerUpManager";

  std::shared_ptr<PowerUp> BuildPowerUp(PowerUpType powerUpType, const IPowerUpDefinition& definition,
                                        const IPowerUpLevelDefinition& levelDefinition,
                                        TargetTeamType targetTeam) override;

protected:
  void OnInit(const SimulationParameters* parameters) override;

private:
  IPowerUpCreatedListener* powerUpCreatedListener = nullptr;
  PowerUpFactory realPowerUpFactory;
};

}  // namespace GameBattle
