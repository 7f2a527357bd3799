#pragma once

// A headless battle on the game's catalogs under the ordinary rules. Computer players run beside the
// simulation, as in a single-player battle, because those inside it would share one deck. A battle only reads
// the catalogs, so several may run on different threads.

#include "battle/rules/BattleSimulation.h"
#include "battle/rules/map/DefaultWorldMap.h"
#include "battle/rules/players/PlayerAI.h"
#include "foundation/simulation/SimulationGantry.h"
#include "model/battle/BattleConfigurationData.h"
#include "model/battle/BattleInfoData.h"
#include "model/catalogs/Catalogs.h"

namespace GameBalance {

using namespace GameCatalog;

class CatalogBattle final : ISimulationLog, IPlayerAiEventsDispatcher {
public:
  static constexpr int STEPS_PER_SECOND = 20;

  /// Starts a battle in which nobody plays yet. The catalogs are the installed ones and outlive it.
  CatalogBattle(const Catalogs& catalogs, int seed, int playerLevel = 0);
  ~CatalogBattle() override { battle.End(); }

  /// Lets the computer play this deck for a team.
  void AddComputer(PlayerTeam team, const DeckConfiguration& deck);
  /// Plays a card in the next step, free of charge.
  void PlayCard(PlayerTeam team, const std::string& cardId, int level, FVector2 position, int entityId = -1);
  /// Runs for this long, or until the battle is over.
  void Run(int seconds);
  void RunToEnd();

  const BattleSimulation& GetBattle() const { return battle; }
  /// The errors that the rules have logged.
  const std::vector<std::string>& GetErrors() const { return errors; }

private:
  void Step();

  void Warning(const std::string&) override {}
  void Error(const std::string& message) override { errors.push_back(message); }
  void UseCard(PlayerTeam team, const ICardDefinition& card, const ICardLevelDefinition& level,
               const CardCastInfo& cast, int clientEventId) override;

  std::shared_ptr<BattleConfigurationData> rules;
  BattleInfoData info;
  DefaultWorldMap map;
  SimulationProfilerGantry profiler;
  DeterministicRandom computerSeeds;
  std::vector<std::string> errors;
  BattleSimulation battle;
  std::vector<std::unique_ptr<PlayerAI>> computers;
};

/// All enabled cards at one level, in catalog order.
DeckConfiguration GetEnabledCards(const Catalogs& catalogs, int level);

}  // namespace GameBalance
