#pragma once

// A battle in which nobody moves or fights by himself: what a test sees comes from what it used.

#include "battle/rules/entities/WorldEntityManager.h"
#include "battle/rules/players/Player.h"
#include "battle/rules/powerups/PowerUpFactory.h"
#include "battle/rules/units/MainShipUnit.h"
#include "battle/sample/SampleBattle.h"

namespace GameBattle {

/// Hundredths of a metre. The map is 10 by 16 metres and open from 2 to 8 and from 3 to 13, but for a round
/// block of one metre in its middle.
constexpr FVector2 At(int x, int y) { return {fint::CreateFromBase100(x), fint::CreateFromBase100(y)}; }

constexpr fint Whole(int number) { return fint::CreateFromInt(number); }

struct Arena : Sample::SampleBattle {
  static constexpr PlayerTeam TEAM1 = PlayerTeam::Team1;
  static constexpr PlayerTeam TEAM2 = PlayerTeam::Team2;

  Arena() {
    configuration.cheatsEnabled = configuration.dummyUnits = configuration.dummyMainShips = true;
    catalog.cardCastDelay = fint::zero;
    AddKind("Target");
  }

  /// A kind of unit with 1000 health.
  Sample::UnitRecord& AddKind(const std::string& id) {
    Sample::UnitRecord& unit = catalog.units.emplace_back();
    unit.id = id;
    unit.levels.front().health = fint::CreateFromInt(1000);
    return unit;
  }

  Unit* AddTarget(PlayerTeam team, FVector2 position) { return AddUnit("Target", team, position); }

  /// Plays the power-up's card in the next step.
  void Use(PowerUpType type, FVector2 position, PlayerTeam team = TEAM1) {
    const int step = GetSimulation().GetSimulationTime().GetStep() + 1;
    battle.HandlePlayerEventCommand(Sample::UseCard(step, team, Solvane::EnumText(type), position));
    Run(1);
  }

  std::shared_ptr<PowerUp> Build(IPowerUpFactory& factory, const Sample::PowerUpRecord& definition,
                                 TargetTeamType team = TargetTeamType::OpponentTeam) {
    return factory.BuildPowerUp(definition.powerUpType, definition, definition.levels.front(), team);
  }
  PowerUpUseInfo UseInfo(PlayerTeam team, FVector2 position) {
    return {&GetSimulation(), GetSimulation().GetManager<PlayersManager>()->GetPlayer(team), position};
  }

  MothershipUnit& GetMothership(PlayerTeam team) const {
    return *battle.GetEntitiesManager()->GetPlayerTeamMotherships(team).front();
  }
  int CountEntities() const { return static_cast<int>(GetSimulation().GetEntities().size()); }
};

/// Whole hit points that an entity has lost.
inline int Lost(const WorldEntity& entity) { return (entity.GetMaxHealth() - entity.GetHealth()).ToInt(); }

}  // namespace GameBattle
