#pragma once

// A computer opponent: at random intervals it picks a playable card of its own deck, chooses a target for it
// and hands the use to a dispatcher. It runs inside the simulation, or beside it in a single-player battle.

#include <memory>
#include <string>
#include <vector>

#include "battle/rules/definitions/DeckConfiguration.h"
#include "battle/rules/players/Deck.h"
#include "simulation/kernel/DeterministicRandom.h"

namespace GameBattle {

struct CardCastInfo;

class IPlayerAiEventsDispatcher {
public:
  virtual ~IPlayerAiEventsDispatcher() = default;
  virtual void UseCard(PlayerTeam playerTeam, const ICardDefinition& cardDefinition,
                       const ICardLevelDefinition& cardLevelDefinition, const CardCastInfo& cardCastInfo,
                       int clientEventId) = 0;
};

class PlayerAI {
public:
  static constexpr int MaxCardsUsedPerTurn = 1;

  /// Draws two seeds from `seedSource`, and pads the deck with FillUpDeck.
  PlayerAI(PlayerTeam team, Simulation& battleSimulation, IPlayerAiEventsDispatcher& dispatcher,
           DeterministicRandom& seedSource, const DeckConfiguration& deckConfiguration,
           const IBattleAiConfiguration& battleAiConfiguration,
           const IBattleDeckConfiguration& battleDeckConfiguration);

  /// Repeats the first card until there are enough. A deck without any raises a BattleSimulationException.
  static DeckConfiguration FillUpDeck(DeckConfiguration deckConfiguration);

  void Update(fint deltaTime);
  void ExecuteTurn() { UseDeckCards(); }
  /// Plays a card of the deck whatever it costs. Returns whether it was played.
  bool ForceTryToPlayCard(const std::string& cardId);

  PlayerTeam GetPlayerTeam() const { return playerTeam; }

private:
  void UseDeckCards();
  bool TryToPlayCard(Card& card);
  bool TryToUsePowerupCardAnywhere(Card& card, bool preferNearEnemies);
  bool TryToUseSpawnUnitNearMothership(Card& card);
  bool TryToUsePowerUpInTrackUnitCard(Card& card);
  /// Plays a track card, of units or of a power-up.
  bool TryToUseCardInTrack(Card& card);
  bool TryToUseCard(Card& card, FVector2 targetPosition, int targetEntityId = -1);

  fint nextTurnTime;
  PlayerTeam playerTeam;
  Player* player;
  Deck deck;
  const IBattleAiConfiguration& aiConfiguration;
  Simulation& simulation;
  IPlayerAiEventsDispatcher& eventsDispatcher;
  DeterministicRandom random;
  DeterministicRandom shuffleRandom;  // constructed after `random`: both draw their seed
  World* world;
  BattleManager* battleManager;
  WorldEntityManager* entitiesManager;
  TrackManager* trackManager;
  int playerEventId;
  std::vector<Card*> tmpHand;     // scratch
  std::vector<Unit*> tmpEnemies;  // scratch
};

struct PlayerAIParameters {
  PlayerTeam playerTeam = PlayerTeam::None;
  DeckConfiguration deckConfiguration;
};

struct PlayerAIManagerParameters : SimulationParameters {
  std::vector<PlayerAIParameters> ais;
};

/// Runs the opponents inside the simulation. Their card uses become player events one second ahead.
class PlayerAIManager final : public SimulationManager, public IPlayerAiEventsDispatcher {
public:
  static constexpr std::string_view NAME = "GameBattle.Simulation.PlayerAIManager";

  /// The first opponent of that team, or none.
  PlayerAI* GetAI(PlayerTeam playerTeam) const;

  void UseCard(PlayerTeam playerTeam, const ICardDefinition& cardDefinition,
               const ICardLevelDefinition& cardLevelDefinition, const CardCastInfo& cardCastInfo,
               int clientEventId) override;

protected:
  void OnInitDependencies() override;
  void OnInit(const SimulationParameters* parameters) override;
  void OnUpdate() override;

private:
  std::vector<std::unique_ptr<PlayerAI>> ais;
  DeterministicRandom* random = nullptr;
  BattlePlayerEventsHandler* eventsHandler = nullptr;
  BattleContext* battleContext = nullptr;
};

}  // namespace GameBattle
