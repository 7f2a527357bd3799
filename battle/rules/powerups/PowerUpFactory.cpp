/*
 * Turns a power-up type into an object by way of a table that holds one maker function per type.
 * The plain factory only constructs. The manager calls it, then ties the result to its simulation,
 * hands it over to be kept and announces it last, so that the listener meets a power-up that is
 * already bound.
 */
#include "battle/rules/powerups/PowerUpFactory.h"

#include "battle/rules/powerups/AreaPowerUps.h"
#include "battle/rules/powerups/PowerUpFallingChasers.h"
#include "battle/rules/powerups/PowerUpLaser.h"
#include "battle/rules/powerups/PowerUpNestedPowerUps.h"
#include "battle/rules/powerups/PowerUpShield.h"
#include "battle/rules/powerups/ProjectilePowerUps.h"
#include "battle/rules/powerups/SpawningPowerUps.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle {

namespace {

template <class Kind>
std::shared_ptr<PowerUp> Make(PowerUpType powerUpType, const IPowerUpDefinition& definition,
                              const IPowerUpLevelDefinition& levelDefinition, TargetTeamType targetTeam) {
  return std::make_shared<Kind>(powerUpType, definition, levelDefinition, targetTeam);
}

// The type's numeric value is the index, so the entries must stand in the order of the
// enumerators. The assertion below notices a missing or surplus entry, but not two that have
// changed places.
constexpr decltype(&Make<PowerUpDefault>) MAKERS[] = {  // by PowerUpType
    Make<PowerUpDefault>,
    Make<PowerUpDamage>,
    Make<PowerUpSpeedModifier>,
    Make<PowerUpSpawnUnit>,
    Make<PowerUpSpawnMovableTrackObject>,
    Make<PowerUpPowerUpProjectile>,
    Make<PowerUpNestedPowerUps>,
    Make<PowerUpFreeze>,
    Make<PowerUpLaser>,
    Make<PowerUpBoomerang>,
    Make<PowerUpFallingChasers>,
    Make<PowerUpShield>};
static_assert(std::size(MAKERS) == EnumTable(PowerUpType()).size());

}  // namespace

std::shared_ptr<PowerUp> PowerUpFactory::BuildPowerUp(PowerUpType powerUpType,
                                                      const IPowerUpDefinition& definition,
                                                      const IPowerUpLevelDefinition& levelDefinition,
                                                      TargetTeamType targetTeam) {
  const auto number = static_cast<std::size_t>(powerUpType);
  // The twelve entries cover the values 0 to 11, so 12 gives the default kind. A negative value
  // would become huge in the cast and end there too. The object still reports the type that was
  // asked for.
  const auto make = number < std::size(MAKERS) ? MAKERS[number] : Make<PowerUpDefault>;
  return make(powerUpType, definition, levelDefinition, targetTeam);
}

void PowerUpManager::OnInit(const SimulationParameters* parameters) {
  powerUpCreatedListener = ParametersAs<PowerUpManagerParameters>(parameters).powerUpCreatedListener;
}

std::shared_ptr<PowerUp> PowerUpManager::BuildPowerUp(PowerUpType powerUpType,
                                                      const IPowerUpDefinition& definition,
                                                      const IPowerUpLevelDefinition& levelDefinition,
                                                      TargetTeamType targetTeam) {
  const std::shared_ptr<PowerUp> powerUp =
      realPowerUpFactory.BuildPowerUp(powerUpType, definition, levelDefinition, targetTeam);
  // Comes before the announcement: without a simulation, Notify would call the view directly.
  powerUp->simulation = GetSimulation();
  GetSimulation()->Keep(powerUp);
  GetSimulation()->Announce(powerUpCreatedListener, [&](auto& created) { created.PowerUpCreated(*powerUp); });
  return powerUp;
}

}  // namespace GameBattle
