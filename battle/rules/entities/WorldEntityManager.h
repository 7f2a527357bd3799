#pragma once

// The registry of everything with health, by team. Its lists change at once when an entity is created or
// destroyed: who may destroy entities while walking one walks a copy.

#include <array>
#include <vector>

#include "battle/rules/units/Unit.h"

namespace GameBattle {

class WorldEntityManager final : public SimulationComponentManager {
public:
  static constexpr std::string_view NAME = "GameBattle.Simulation.WorldEntityManager";

  const std::vector<WorldEntity*>& GetPlayerTeamEntities(PlayerTeam team) const { return Of(team).entities; }
  const std::vector<Unit*>& GetUnits() const { return units; }
  const std::vector<Unit*>& GetPlayerTeamUnits(PlayerTeam team) const { return Of(team).units; }
  const std::vector<MothershipUnit*>& GetPlayerTeamMotherships(PlayerTeam team) const {
    return Of(team).motherships;
  }
  const std::vector<CompanionShipUnit*>& GetPlayerTeamCompanionShips(PlayerTeam team) const {
    return Of(team).companionShips;
  }
  /// Fills the list with the units of all other teams, None included.
  void GetNonPlayerTeamUnits(PlayerTeam team, std::vector<Unit*>& toReturn) const;
  int GetNonPlayerTeamMothershipAndCompanionShipsCount(PlayerTeam team) const;
  /// Fills the list with the motherships of all other teams, then their companion ships.
  void GetNonPlayerTeamMothershipAndCompanionShips(PlayerTeam team, std::vector<TrackUnit*>& toReturn) const;

  /// Like World::GetComponentsInRadius, with the same order, but without a dynamic_cast for each hit.
  template <class T>
  void GetEntitiesInRadius(FVector2 position, fint radius, std::vector<T*>& toReturn) {
    world->GetTransformsInRadius(position, radius, tmpTransforms);
    toReturn.clear();
    for (const WorldTransform* transform : tmpTransforms)
      if (T* entity = EntityAs<T>(GetWorldEntity(*transform))) toReturn.push_back(entity);
  }
  /// The world entity that a registered transform belongs to, or none.
  WorldEntity* GetWorldEntity(const WorldTransform& transform) const {
    const auto id = static_cast<std::size_t>(transform.GetEntity()->GetId());
    return id < entitiesById.size() ? entitiesById[id] : nullptr;
  }

protected:
  void OnInitDependencies() override;
  void OnComponentAdded(SimulationComponent& component) override;
  void OnComponentRemoved(SimulationComponent& component) override;

private:
  struct TeamLists {
    std::vector<WorldEntity*> entities;
    std::vector<Unit*> units;
    std::vector<MothershipUnit*> motherships;
    std::vector<CompanionShipUnit*> companionShips;
  };

  /// Calls `use` with each list that the entity belongs to and the entity as that list's type.
  template <class Use>
  void ForListsOf(WorldEntity& entity, Use&& use);
  const TeamLists& Of(PlayerTeam team) const { return teams[static_cast<std::size_t>(team)]; }

  std::array<TeamLists, 3> teams;  // by PlayerTeam
  std::vector<Unit*> units;
  std::vector<WorldEntity*> entitiesById;  // by the id of the simulation entity
  World* world = nullptr;
  std::vector<WorldTransform*> tmpTransforms;  // scratch
};

}  // namespace GameBattle
