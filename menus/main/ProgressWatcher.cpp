#include "menus/main/ProgressWatcher.h"

#include "menus/main/IdleActionsQueue.h"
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
  playerLastLevel.SetValue(level);
  IdleActionsQueue::Instance().AddAction(
      [] { Solvane::UIManager::Instance()->ShowPopup("PlayerLevelUpPopup"); });
}

void ProgressWatcher::QueuePlanetTransition() {
  const auto last = playerLastMap.GetValue();
  const auto current = GameData::GetCurrentMap();
  if (current->GetId() == last->GetId()) return;
  playerLastMap.SetValue(current);
}

}  // namespace Game
