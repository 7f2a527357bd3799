/*
 * Holds the data of the user's current battle and moves it through its states. FindBattle and
 * StartBattle store their arguments before they switch state, so the state being entered finds
 * them in place. Teams and names are not cached but worked out from battleInfo at each call: the
 * user is the player with the connection's current id, and the opponent is one whose team differs
 * from the user's.
 */
#include "battle/session/BattleLogic.h"

#include <algorithm>

#include "battle/session/connection/BattleConnectionClient.h"
#include "model/game/GameData.h"
#include "model/game/GameLogic.h"

namespace GameBattle {

namespace {

// Shared by all BattleLogic objects and applied only in OnSetupStates, so setting it later does
// not affect states already set up.
std::function<void(BattleLogic&)> battleStatesSetup;

/// Searches the list in place, since every view asks for the user's team in every frame.
template <class Predicate>
std::shared_ptr<BattlePlayerData> FindBattlePlayer(const BattleInfoData* battleInfo, Predicate matches) {
  if (battleInfo == nullptr) return nullptr;
  const auto findIn = [&](const BattleInfoData::Players& players) {
    // Empty entries are skipped before the predicate runs, so predicates can take a reference and
    // need no null test.
    const auto found =
        std::ranges::find_if(players, [&](const auto& player) { return player && matches(*player); });
    return found == players.end() ? nullptr : *found;
  };
  return battleInfo->players.Map(findIn).ValueOrDefault();
}

PlayerTeam TeamOrNone(const std::shared_ptr<BattlePlayerData>& player) {
  return player == nullptr ? PlayerTeam::None : player->playerTeam;
}

std::string NameToShow(const std::string& overrideName, const std::shared_ptr<BattlePlayerData>& player) {
  // A set override wins over the player's name. Without a player the override is returned even
  // when it is empty, so the caller gets an empty name rather than a failure.
  return !overrideName.empty() || player == nullptr ? overrideName : player->name;
}

}  // namespace

void BattleLogic::Describe(Class<BattleLogic>& c) { c.Name("GameBattle.Model.BattleLogic"); }

void BattleLogic::SetStatesSetup(std::function<void(BattleLogic&)> setup) {
  battleStatesSetup = std::move(setup);
}

void BattleLogic::OnSetupStates() {
  // Gives each value of BattleState a plain state first, so the custom setup below runs with all
  // of them present.
  for (const auto& member : EnumTable(BattleState{})) AddState<BattleStateLogic>(member.value);
  if (battleStatesSetup) battleStatesSetup(*this);
}

void BattleLogic::FindBattle(FindBattleOptions options, std::shared_ptr<GamePlayer::DeckData> deck,
                             std::shared_ptr<BattleConfigurationData> rules) {
  findBattleOptions = std::move(options);
  deckData = std::move(deck);
  battleConfiguration = std::move(rules);
  SwitchToState(BattleState::Finding);
}

void BattleLogic::StartBattle(BattleServerInfoData server, std::shared_ptr<BattleInfoData> battle,
                              GamePlayer::CardList ownCards, GamePlayer::CardList otherCards) {
  serverInfo = server;
  battleInfo = std::move(battle);
  playerCards = std::move(ownCards);
  opponentCards = std::move(otherCards);
  SwitchToState(BattleState::Starting);
}

void BattleLogic::ReturnToMainMenu() {
  Game::GameLogic& game = *Game::GameLogic::Instance();
  // The check makes a late or repeated call harmless to a game that has already left the battle
  // state.
  if (game.GetState() == Game::GameState::Battle) game.SwitchToState(Game::GameState::Main);
}

void BattleLogic::ReloadApplication() { Game::GameLogic::Instance()->Reload(); }

std::shared_ptr<BattleConfigurationData> BattleLogic::GetRulesOrDefault() {
  // IsReady is asked first, so this static method also works when there is no instance, and then
  // uses the default rules.
  if (IsReady() && Instance()->battleConfiguration != nullptr) return Instance()->battleConfiguration;
  return BattleConfigurationData::DefaultConfiguration(GamePlayer::GameData::GetGameConstants());
}

bool BattleLogic::IsSinglePlayer() const {
  return BattleConnectionClient::Instance()->GetConnectorType() ==
         BattleConnectionConnectorType::Singleplayer;
}

bool BattleLogic::CheatsEnabled() const {
  // Both conditions are needed: an admin or tester gets no cheats in a battle over any other
  // connector.
  return IsSinglePlayer() && GamePlayer::GameData::IsRoleAdminOrTester();
}

std::shared_ptr<BattlePlayerData> BattleLogic::GetPlayerBattleInfo() const {
  return FindBattlePlayer(battleInfo.get(), [](const BattlePlayerData& player) {
    return player.id == BattleConnectionClient::Instance()->GetCurrentPlayerId();
  });
}

std::shared_ptr<BattlePlayerData> BattleLogic::GetOpponentBattleInfo() const {
  // The user's team is looked up once, in the capture, rather than for each player. If the user is
  // not found it is None, and then a player with any real team matches.
  return FindBattlePlayer(battleInfo.get(), [own = GetPlayerTeam()](const BattlePlayerData& player) {
    return player.playerTeam != own;
  });
}

PlayerTeam BattleLogic::GetPlayerTeam() const { return TeamOrNone(GetPlayerBattleInfo()); }

PlayerTeam BattleLogic::GetOpponentPlayerTeam() const { return TeamOrNone(GetOpponentBattleInfo()); }

std::string BattleLogic::GetPlayerName() const {
  return NameToShow(overridePlayerName, GetPlayerBattleInfo());
}

std::string BattleLogic::GetOpponentName() const {
  return NameToShow(overrideOpponentName, GetOpponentBattleInfo());
}

}  // namespace GameBattle
