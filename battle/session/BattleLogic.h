#pragma once

// The battle flow's state machine, and all that the rest of the client reads about the current battle. Its
// states stand in battle/flow/. The values of a battle stay until the next one overwrites them.

#include "battle/session/BattleState.h"
#include "foundation/singletons/StateMachineSceneActorSingleton.h"
#include "model/battle/BattleConfigurationData.h"
#include "model/battle/BattleInfoData.h"
#include "model/battle/FindBattleOptions.h"
#include "model/player/DeckData.h"

namespace GameBattle {

using namespace Solvane;

class BattleLogic : public StateMachineSceneActorSingleton<BattleLogic, BattleState, BattleStateLogic> {
public:
  static void Describe(Class<BattleLogic>& c);

  /// Sets the function that calls AddState for each state when a BattleLogic is initialised. A state that it
  /// leaves out does nothing.
  static void SetStatesSetup(std::function<void(BattleLogic&)> setup);
  using StateMachineSceneActorSingleton::AddState;

  /// Shown in place of the names in the battle information when not empty. The state None clears them.
  std::string overridePlayerName;
  std::string overrideOpponentName;

  /// Stores the request and switches to Finding. Null rules ask for the default ones.
  void FindBattle(FindBattleOptions options, std::shared_ptr<GamePlayer::DeckData> deck,
                  std::shared_ptr<BattleConfigurationData> rules);
  /// Stores what matchmaking and the battle server have said, and switches to Starting.
  void StartBattle(BattleServerInfoData server, std::shared_ptr<BattleInfoData> battle,
                   GamePlayer::CardList ownCards, GamePlayer::CardList otherCards);
  void EndBattle() { SwitchToState(BattleState::Ended); }
  void CancelBattle() { SwitchToState(BattleState::Canceled); }
  /// Hands control back to the main menu, unless a reload has taken it already.
  virtual void ReturnToMainMenu();
  /// Reloads the application after a failure.
  virtual void ReloadApplication();
  /// Replaces the rules without changing the state.
  void SetBattleRules(std::shared_ptr<BattleConfigurationData> rules) {
    battleConfiguration = std::move(rules);
  }
  /// Whether the computer plays for the player, and battles follow each other.
  bool AutoPlay() const { return autoplay; }
  void SetAutoplay(bool value) { autoplay = value; }

  const FindBattleOptions& GetFindBattleOptions() const { return findBattleOptions; }
  const std::shared_ptr<GamePlayer::DeckData>& GetDeckData() const { return deckData; }
  /// The rules, which the running battle reads live; null before the first battle.
  const std::shared_ptr<BattleConfigurationData>& GetBattleConfiguration() const {
    return battleConfiguration;
  }
  /// The flow's rules; the default ones of the game constants while there are none, or no flow.
  static std::shared_ptr<BattleConfigurationData> GetRulesOrDefault();
  /// Whether battles run through the single-player connector.
  bool IsSinglePlayer() const;
  /// Whether an administrator or tester is playing alone.
  bool CheatsEnabled() const;

  // Meaningful from Starting on.
  const BattleServerInfoData& GetServerInfo() const { return serverInfo; }
  /// Null before the first battle.
  const std::shared_ptr<BattleInfoData>& GetBattleInfo() const { return battleInfo; }
  const GamePlayer::CardList& GetPlayerCards() const { return playerCards; }
  const GamePlayer::CardList& GetOpponentCards() const { return opponentCards; }
  /// The player who has logged in to the battle server; null when the battle has no such player.
  std::shared_ptr<BattlePlayerData> GetPlayerBattleInfo() const;
  /// The first player of another team, or null.
  std::shared_ptr<BattlePlayerData> GetOpponentBattleInfo() const;
  /// The local player's team; None without such a player.
  PlayerTeam GetPlayerTeam() const;
  /// The opponent's team; None without an opponent.
  PlayerTeam GetOpponentPlayerTeam() const;
  bool UserIsPlayer1() const { return GetPlayerTeam() == PlayerTeam::Team1; }
  /// The name to show for the local player.
  std::string GetPlayerName() const;
  /// The name to show for the opponent.
  std::string GetOpponentName() const;

protected:
  BattleState GetDefaultState() override { return BattleState::None; }
  void OnSetupStates() override;

private:
  BattleServerInfoData serverInfo;
  std::shared_ptr<BattleInfoData> battleInfo;
  GamePlayer::CardList playerCards;
  GamePlayer::CardList opponentCards;
  FindBattleOptions findBattleOptions;
  std::shared_ptr<GamePlayer::DeckData> deckData;
  std::shared_ptr<BattleConfigurationData> battleConfiguration;
  bool autoplay = false;
};

}  // namespace GameBattle
