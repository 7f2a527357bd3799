#pragma once

#include <memory>

#include "battle/rules/BattleSimulation.h"
#include "battle/view/Namespaces.h"
#include "engine/scene/Event.h"
#include "model/views/BotReactionViewDefinition.h"

namespace GameBattle {
class PlayerAI;
}

namespace Game {

/// The computer opponent's voice: it answers what happens with the chat reactions that a person could send.
/// They are only shown, and reach neither the server nor the simulation.
class PlayerAIView {
public:
  PlayerAIView(const PlayerAI& ai, std::shared_ptr<BattleSimulation> battle);
  PlayerAIView(const PlayerAIView&) = delete;
  PlayerAIView& operator=(const PlayerAIView&) = delete;

  /// Counts the delays down and watches the mothership. Call once a frame.
  void Update();
  /// Stops listening and drops the pending reaction.
  void EndBattle();

private:
  using Reaction = std::shared_ptr<GameCatalog::BotReactionViewDefinition>;

  /// The reaction to an event that concerns a team, or null.
  Reaction FindReaction(BotReactionTrigger trigger, PlayerTeam concerned) const;
  /// Makes a reaction the pending one, by its chance, unless the opponent is busy or has just spoken.
  void ExecuteReaction(const Reaction& reaction);
  void SendPendingReaction();
  void WatchMothership();
  void OnUnitDestroyed(const Unit& unit);

  PlayerTeam botTeam;
  std::shared_ptr<BattleSimulation> battleSimulation;
  bool motherShipActivated = false;
  float cooldown = 0;
  float pendingReactionDelay = 0;
  Reaction pendingReaction;
  std::vector<Subscription> subscriptions;
};

}  // namespace Game
