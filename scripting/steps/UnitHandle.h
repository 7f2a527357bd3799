#pragma once

#include "battle/rules/units/Unit.h"
#include "engine/registry/Class.h"
#include "simulation/kernel/Simulation.h"

namespace Game {

/// A unit of a battle in a script's parameter. Scripts read its members by the unit's own names, such as
/// "Health" or "Definition.Id". Ended tasks keep their parameters, so it does not keep its battle alive.
class UnitHandle {
public:
  explicit UnitHandle(GameBattle::Unit* held) : unit(DeterministicSimulation::Share(held)) {}
  static void Describe(GantryEngine::Class<UnitHandle>& c);

  /// The unit; null once its battle is gone.
  std::shared_ptr<GameBattle::Unit> Lock() const { return unit.lock(); }
  /// Whether the unit lives; false once its battle is gone.
  bool Alive() const;

private:
  /// What a getter of the unit gives; none once its battle is gone.
  template <auto GETTER>
  GantryEngine::Value Read() const;

  std::weak_ptr<GameBattle::Unit> unit;
};

}  // namespace Game
