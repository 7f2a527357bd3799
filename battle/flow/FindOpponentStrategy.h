#pragma once

#include <memory>

#include "model/battle/BattleConnectionConnectorType.h"
#include "server/Server.h"

namespace GameBattle {

/// A way to find an opponent for the battle that BattleLogic was asked for.
class IFindOpponentStrategy {
public:
  using OnComplete = GameServer::OnSuccess<FindOpponentActionResponse>;

  virtual ~IFindOpponentStrategy() = default;
  /// Starts the search. Exactly one callback is called, possibly before this returns.
  virtual void FindOpponent(OnComplete onFindOpponentComplete, GameServer::OnError onError) = 0;
  /// Abandons a search that has not completed.
  virtual void CancelFindOpponent() = 0;
};

/// The game server's matchmaking for Multiplayer; a reply made on the spot for any other kind.
std::unique_ptr<IFindOpponentStrategy> BuildFindOpponentStrategy(BattleConnectionConnectorType connectorType);

}  // namespace GameBattle
