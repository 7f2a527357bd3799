/*
 * Supplies the opponent for a battle in one of two ways, picked by connector type. The multiplayer
 * way passes the request to the game server and keeps the function that withdraws it; the other
 * way writes the reply itself and delivers it before FindOpponent returns. Both read the map and
 * the rules from BattleLogic at the moment of the search, so these must be set there beforehand.
 */
#include "battle/flow/FindOpponentStrategy.h"

#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/session/BattleLogic.h"
#include "battle/session/connection/BattleConnectionClientConnectorSingleplayer.h"
#include "foundation/utils/JsonUtils.h"
#include "simulation/kernel/DeterministicRandom.h"

namespace GameBattle {

namespace {

/// The flow's rules as JSON; empty when it has none.
std::string GetRequestedRulesText() {
  const auto& rules = BattleLogic::Instance()->GetBattleConfiguration();
  return rules == nullptr ? "" : JsonUtils::ToJson(*rules).ValueOrDefault();
}

class FindMultiplayerOpponentStrategy final : public IFindOpponentStrategy {
public:
  void FindOpponent(OnComplete onFindOpponentComplete, GameServer::OnError onError) override {
    cancelFindOpponent = GameServer::Server::Instance()->FindOpponent(
        {BattleLogic::Instance()->GetFindBattleOptions().GetMapId(), GetRequestedRulesText()},
        std::move(onFindOpponentComplete), std::move(onError));
  }
  void CancelFindOpponent() override {
    // Empty until a search has started, and calling an empty std::function would throw.
    if (cancelFindOpponent) cancelFindOpponent();
  }

private:
  std::function<void()> cancelFindOpponent;
};

class FindSinglePlayerOpponentStrategy final : public IFindOpponentStrategy {
public:
  void FindOpponent(OnComplete onFindOpponentComplete, GameServer::OnError) override {
    GamePlayer::CardList cards = GetPlayerCards();
    // Reorders this local copy; the selected deck keeps its order. The shuffle draws its own seed,
    // separate from the one sent in the reply.
    DeterministicRandom::CreateStandAloneRandom(NewSinglePlayerSeed()).Shuffle(cards);
    // The single-player connector looks at neither address nor key; the address only has to be well-formed.
    onFindOpponentComplete({.battleId = "singlePlayerBattleId",
                            .playerCards = std::move(cards),
                            .seed = NewSinglePlayerSeed(),
                            .mapId = BattleLogic::Instance()->GetFindBattleOptions().GetMapId(),
                            .realtimeServerUrl = "local:8067",
                            .realtimeServerSessionKey = "8067",
                            .extraData = GetRequestedRulesText()});
  }
  void CancelFindOpponent() override {}

private:
  static GamePlayer::CardList GetPlayerCards() {
    const SinglePlayerDebugSettings& settings = BattleConnectionClientConnectorSingleplayer::debugSettings;
    // A tutorial takes the player's selected cards whatever the debug settings say.
    const bool tutorial = BattleLogic::GetRulesOrDefault()->battleType == BattleType::Tutorial;
    if (tutorial || settings.usePlayerDefaultCards)
      return BattleLogic::Instance()->GetDeckData()->GetSelectedCards();
    GamePlayer::CardList cards;
    // The list's size before each insertion serves as the card's first argument, so three cards
    // get 0, 1 and 2. Shuffling happens later and moves these numbers along with their cards.
    for (const DeckCard& card : settings.GetPlayerDeckConfiguration().selectedCards)
      cards.push_back(std::make_shared<GamePlayer::CardData>(int(cards.size()), card.definition->GetId(),
                                                             card.levelDefinition->GetLevel()));
    return cards;
  }
};

}  // namespace

std::unique_ptr<IFindOpponentStrategy> BuildFindOpponentStrategy(
    BattleConnectionConnectorType connectorType) {
  if (connectorType == BattleConnectionConnectorType::Multiplayer)
    return std::make_unique<FindMultiplayerOpponentStrategy>();
  return std::make_unique<FindSinglePlayerOpponentStrategy>();
}

}  // namespace GameBattle
