/*
 * Compares the player's level and planet with the last ones noted for this login, and queues a
 * popup for each difference. Begin notes the starting values, so the first look reports nothing.
 */
#include "menus/main/ProgressWatcher.h"

#include "menus/main/IdleActionsQueue.h"
#include "menus/planets/PlanetInfoPopup.h"
#include "menus/planets/PlanetTransitionPopup.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"
#include "ui/framework/UIManager.h"

namespace Game {

using GamePlayer::GameData;

void ProgressWatcher::Begin() {
  if (!playerLastLevel.IsValid()) playerLastLevel.SetValue(GameData::GetPlayer()->GetProgress().GetLevel());
  if (!playerLastMap.IsValid()) playerLastMap.SetValue(GameData::GetCurrentMap());
}

void ProgressWatcher::QueueChanges() {
  Begin();
  QueueLevelUp();
  QueuePlanetTransition();
}

void ProgressWatcher::QueueLevelUp() {
  const int level = GameData::GetPlayer()->GetProgress().GetLevel();
  if (level == playerLastLevel.GetValue()) return;
  // Noted before the popup is queued, so that the next call does not queue it again. A jump from
  // level 4 to 6 gives one popup.
  playerLastLevel.SetValue(level);
  IdleActionsQueue::Instance().AddAction(
      [] { Solvane::UIManager::Instance()->ShowPopup("PlayerLevelUpPopup"); });
}

void ProgressWatcher::QueuePlanetTransition() {
  const auto last = playerLastMap.GetValue();
  const auto current = GameData::GetCurrentMap();
  if (current->GetId() == last->GetId()) return;
  playerLastMap.SetValue(current);
  // Both planets are captured, as playerLastMap has already moved on when the action runs.
  IdleActionsQueue::Instance().AddAction([last, current] {
    const bool forward = last->GetMMR() < current->GetMMR();
    // The planet with the lower MMR goes first in either direction; the flag tells which way the
    // player travels.
    PlanetTransitionPopup::Show(forward ? last : current, forward ? current : last, forward,
                                [](UIPopup&, UIPopupResult result) { OnPlanetTransitionEnded(result); });
  });
}

void ProgressWatcher::OnPlanetTransitionEnded(UIPopupResult result) {
  // Only a reload cancels the flight, and no popup may open over its loading screen.
  if (result == UIPopupResult::Close) PlanetInfoPopup::Show(GameData::GetCurrentMap());
}

}  // namespace Game
