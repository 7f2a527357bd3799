/*
 * Runs a clock widget over a deploying unit. Create binds the copy to the unit, OnStart places and
 * colours it, and OnUpdate polls the unit until it stops deploying, then triggers the closing
 * animation and stops updating.
 */
#include "battle/view/deploy/DeployDelayUI.h"

#include "battle/rules/units/Unit.h"
#include "battle/session/Battle.h"
#include "battle/session/BattleLogic.h"
#include "battle/view/deploy/BattlefieldWidgets.h"
#include "engine/registry/Class.h"

namespace Game {

void DeployDelayUI::Describe(Class<DeployDelayUI>& c) {
  c.Name("Game.UI.DeployDelayUI").Extends<Component>();
  c.Field<&DeployDelayUI::blueTeam>("blueTeam");
  c.Field<&DeployDelayUI::redTeam>("redTeam");
  c.Field<&DeployDelayUI::clockFill>("clockFill");
  c.Field<&DeployDelayUI::clockNeedle>("clockNeedle");
  c.Field<&DeployDelayUI::animator>("animator");
  c.Field<&DeployDelayUI::closeDuration>("closeDuration");
}

Ref<DeployDelayUI> DeployDelayUI::Create(Vector3 position, const Unit* unit) {
  const auto widget =
      unit == nullptr ? nullptr : BattlefieldWidgets::Create<DeployDelayUI>("UI/DeployDelayUI");
  if (!widget) return nullptr;
  widget->position = position;
  // Points at the unit but shares ownership of the battle.
  widget->unit = {Battle::Instance().GetBattleSimulation(), unit};
  return widget;
}

void DeployDelayUI::OnStart() {
  if (!unit) return;
  BattlefieldWidgets::Place(GetTransform(), position);
  clockFill->SetColor(unit->GetPlayerTeam() == BattleLogic::Instance()->GetPlayerTeam() ? blueTeam : redTeam);
}

void DeployDelayUI::OnUpdate() {
  const bool deploying = IsLive(unit.get()) && unit->IsDeploying();
  // With a deploy time of 4 and 1 remaining, the ratio is 1 - 0.25 = 0.75 and the needle stands at
  // -270 degrees. A unit that is gone counts as full.
  const float ratio = deploying ? 1 - (unit->GetRemainingDeployTime() / unit->GetDeployTime()).ToFloat() : 1;
  clockFill->SetFillAmount(ratio);
  clockNeedle->SetLocalEulerAngles({0, 0, -360 * ratio});
  if (deploying) return;
  animator->SetTrigger("close");
  Destroy(&GetNode(), closeDuration);
  // Disabled so that the trigger and the delayed destruction are not repeated each frame.
  SetEnabled(false);
}

}  // namespace Game
