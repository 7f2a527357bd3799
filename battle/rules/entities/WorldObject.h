#pragma once

#include <concepts>
#include <vector>

#include "battle/rules/Forward.h"
#include "simulation/world/World.h"

namespace GameBattle {

// The default filter and comparer of the closest-object searches.
struct AcceptAll {
  bool operator()(const auto*) const { return true; }
};
struct PreferNone {
  int operator()(const auto*, const auto*) const { return 0; }
};

/// Everything that has a place in the battle world.
class WorldObject : public SimulationBehavior {
public:
  static constexpr std::string_view NAME = "GameBattle.Simulation.WorldObject";

  WorldTransform& GetTransform() const { return *transform; }
  FVector2 GetPosition() const { return transform->GetPosition(); }

  /// The nearest object that the filter accepts, or none; the first of equally near ones. A comparer
  /// (current, other) goes before the distance: above 0 prefers the other one, below 0 the current one.
  template <class T, std::predicate<T*> Filter = AcceptAll, class Comparer = PreferNone>
  static T* FindClosestWorldObject(const std::vector<T*>& list, FVector2 position, Filter&& filter = {},
                                   Comparer&& comparer = {});
  /// Like the above, measured from this object's position.
  template <class T, std::predicate<T*> Filter = AcceptAll, class Comparer = PreferNone>
  T* FindClosestWorldObject(const std::vector<T*>& list, Filter&& filter = {},
                            Comparer&& comparer = {}) const {
    return FindClosestWorldObject(list, GetPosition(), filter, comparer);
  }
  /// Like the above, among the objects within `range` of this one.
  template <class T, std::predicate<T*> Filter = AcceptAll, class Comparer = PreferNone>
  T* FindClosestWorldObjectInRange(fint range, std::vector<T*>& tmpList, Filter&& filter = {},
                                   Comparer&& comparer = {}) const {
    world->GetComponentsInRadius(GetPosition(), range, tmpList);
    return FindClosestWorldObject(tmpList, GetPosition(), filter, comparer);
  }

  /// Where something that comes from `fromPosition` can stand next to this object.
  FVector2 GetClosestWalkablePositionToCenter(int movementLayer, FVector2 fromPosition,
                                              const WorldShape& shape) const;

protected:
  void OnInitDependencies() override;

  WorldTransform* transform = nullptr;
  World* world = nullptr;
};

template <class T, std::predicate<T*> Filter, class Comparer>
T* WorldObject::FindClosestWorldObject(const std::vector<T*>& list, FVector2 position, Filter&& filter,
                                       Comparer&& comparer) {
  T* best = nullptr;
  fint bestDistance;
  for (T* object : list) {
    if (!filter(object)) continue;
    const fint distance = (object->GetPosition() - position).GetSqrMagnitude();
    if (best != nullptr) {
      const int preference = comparer(best, object);
      if (preference < 0 || (preference == 0 && distance >= bestDistance)) continue;
    }
    best = object;
    bestDistance = distance;
  }
  return best;
}

}  // namespace GameBattle
