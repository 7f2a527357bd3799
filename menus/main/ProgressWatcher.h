#pragma once

#include "foundation/singletons/Singleton.h"
#include "model/catalogs/MapDefinition.h"
#include "server/PlayerSessionVariable.h"
#include "ui/framework/UIPopup.h"

namespace Game {

/// Notices that the player's level or planet has changed since the menu last looked, also during a battle.
class ProgressWatcher final : public Solvane::Singleton<ProgressWatcher> {
public:
  /// Takes the player's present level and planet as known, unless this login knows some already.
  void Begin();
  /// Queues the popups of a new level and of another planet as idle actions.
  void QueueChanges();

private:
  void QueueLevelUp();
  void QueuePlanetTransition();
  static void OnPlanetTransitionEnded(Solvane::UIPopupResult result);

  GameServer::PlayerSessionVariable<int> playerLastLevel;
  GameServer::PlayerSessionVariable<std::shared_ptr<GameCatalog::MapDefinition>> playerLastMap;
};

}  // namespace Game
