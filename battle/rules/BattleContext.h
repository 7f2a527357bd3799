/*
 * Carries the battle's read-only configuration and catalogs into the simulation as raw pointers,
 * which the manager copies at init and hands out as references. Nothing here owns the objects
 * behind them, so they must outlive the manager. The getters dereference without a check: all
 * seven pointers must be set, and OnInit must have run, before a rule asks for one.
 */
#pragma once

#include "battle/rules/Forward.h"
#include "simulation/kernel/SimulationManager.h"

namespace GameBattle {

struct BattleContextParameters : SimulationParameters {
  const IBattleConfiguration* battleConfiguration = nullptr;
  const IBattleCheatsConfiguration* battleCheatsConfiguration = nullptr;
  const IBattleAiConfiguration* battleAiConfiguration = nullptr;
  const IBattleDeckConfiguration* battleDeckConfiguration = nullptr;
  const IBattleConstants* battleConstants = nullptr;
  const IUnitsCatalog* unitsCatalog = nullptr;
  const ICardsCatalog* cardsCatalog = nullptr;
};

/// Gives every rule access to the battle's configuration and catalogs.
class BattleContext final : public SimulationManager {
public:
  static constexpr std::string_view NAME = "GameBattle.Simulation.BattleContext";

  const IBattleConfiguration& GetBattleConfiguration() const { return *references.battleConfiguration; }
  const IBattleCheatsConfiguration& GetBattleCheatsConfiguration() const {
    return *references.battleCheatsConfiguration;
  }
  const IBattleAiConfiguration& GetBattleAiConfiguration() const { return *references.battleAiConfiguration; }
  const IBattleDeckConfiguration& GetBattleDeckConfiguration() const {
    return *references.battleDeckConfiguration;
  }
  const IBattleConstants& GetBattleConstants() const { return *references.battleConstants; }
  const IUnitsCatalog& GetUnitsCatalog() const { return *references.unitsCatalog; }
  const ICardsCatalog& GetCardsCatalog() const { return *references.cardsCatalog; }

protected:
  void OnInit(const SimulationParameters* parameters) override {
    // Copies the pointers, not what they point to, so the getters don't depend on the parameter
    // object after init.
    references = ParametersAs<BattleContextParameters>(parameters);
  }

private:
  BattleContextParameters references;
};

}  // namespace GameBattle
