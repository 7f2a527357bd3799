/*
 * Marks whether a battle is on show and triggers the camera's zoom and shake. Init sets the mark
 * and Stop clears it; the simulation view reads it to decide whether there is a battle to take
 * down.
 */
#include "battle/view/BattleCamera.h"

#include "battle/session/BattleLogic.h"
#include "server/account/Settings.h"

namespace Game {

void BattleCamera::Describe(Class<BattleCamera>& c) {
  c.Name("Game.View.BattleCamera").Extends<Component>();
  c.Field<&BattleCamera::shakeForce>("shakeForce").Field<&BattleCamera::shakeDuration>("shakeDuration");
  c.Field<&BattleCamera::cam>("cam").Field<&BattleCamera::animable>("animable");
  c.Field<&BattleCamera::shaker>("shaker");
}

bool BattleCamera::IsCameraInverted() { return !BattleLogic::Instance()->UserIsPlayer1(); }

void BattleCamera::Init() {
  showingBattle = true;
  ResetZoom();
}

void BattleCamera::Shake() {
  if (GameSettings::Settings::Instance()->CameraShake()) shaker->Shake(shakeForce, shakeDuration);
}

}  // namespace Game
