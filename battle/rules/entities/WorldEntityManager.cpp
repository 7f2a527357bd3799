/*
 * Keeps the battle's world entities in lists by team and by type, plus an array that finds one by
 * the id of its simulation entity. The component callbacks maintain both: adding and removing go
 * through the same ForListsOf, so an entity leaves the lists it entered as long as its team and
 * kind stay the same in between. The queries then merge the lists of the other teams.
 */
#include "battle/rules/entities/WorldEntityManager.h"

#include "battle/rules/units/MainShipUnit.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle {

namespace {

/// Calls `use` with the lists of every other team, in the teams' order.
template <class Teams, class Use>
void ForOtherTeams(const Teams& teams, PlayerTeam team, Use&& use) {
  for (std::size_t i = 0; i < teams.size(); i++) {
    if (i != static_cast<std::size_t>(team)) use(teams[i]);
  }
}

template <class T, class U>
void Append(std::vector<T*>& list, const std::vector<U*>& more) {
  list.insert(list.end(), more.begin(), more.end());
}

}  // namespace

void WorldEntityManager::OnInitDependencies() { world = GetManager<World>(); }

void WorldEntityManager::OnComponentAdded(SimulationComponent& component) {
  auto* entity = dynamic_cast<WorldEntity*>(&component);
  if (entity == nullptr) return;
  const auto id = static_cast<std::size_t>(entity->GetEntity()->GetId());
  // Ids index the array directly, so it grows to fit the id: with size 4, id 6 makes it 7 long.
  // The skipped slots hold null, which GetWorldEntity returns as none.
  if (id >= entitiesById.size()) entitiesById.resize(id + 1);
  entitiesById[id] = entity;
  ForListsOf(*entity, [](auto& list, auto* member) { list.push_back(member); });
}

void WorldEntityManager::OnComponentRemoved(SimulationComponent& component) {
  auto* entity = dynamic_cast<WorldEntity*>(&component);
  if (entity == nullptr) return;
  // The slot is emptied rather than erased, as erasing would shift the entities with higher ids.
  entitiesById[entity->GetEntity()->GetId()] = nullptr;
  ForListsOf(*entity, [](auto& list, auto* member) { std::erase(list, member); });
}

template <class Use>
void WorldEntityManager::ForListsOf(WorldEntity& entity, Use&& use) {
  TeamLists& team = teams[static_cast<std::size_t>(entity.GetPlayerTeam())];
  use(team.entities, &entity);
  if (Unit* unit = EntityAs<Unit>(&entity)) {
    use(units, unit);
    use(team.units, unit);
  }
  if (auto* mothership = EntityAs<MothershipUnit>(&entity)) use(team.motherships, mothership);
  if (auto* companionShip = EntityAs<CompanionShipUnit>(&entity)) use(team.companionShips, companionShip);
}

void WorldEntityManager::GetNonPlayerTeamUnits(PlayerTeam team, std::vector<Unit*>& toReturn) const {
  toReturn.clear();
  ForOtherTeams(teams, team, [&](const TeamLists& lists) { Append(toReturn, lists.units); });
}

int WorldEntityManager::GetNonPlayerTeamMothershipAndCompanionShipsCount(PlayerTeam team) const {
  std::size_t count = 0;
  ForOtherTeams(teams, team, [&](const TeamLists& lists) {
    count += lists.motherships.size() + lists.companionShips.size();
  });
  return static_cast<int>(count);
}

void WorldEntityManager::GetNonPlayerTeamMothershipAndCompanionShips(
    PlayerTeam team, std::vector<TrackUnit*>& toReturn) const {
  toReturn.clear();
  ForOtherTeams(teams, team, [&](const TeamLists& lists) { Append(toReturn, lists.motherships); });
  // A second pass keeps every mothership ahead of the companion ships; a single pass would mix
  // them team by team.
  ForOtherTeams(teams, team, [&](const TeamLists& lists) { Append(toReturn, lists.companionShips); });
}

}  // namespace GameBattle
