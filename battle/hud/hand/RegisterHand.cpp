/*
 * Adds the component classes of the hand, the previews and the cast widgets to the registry it is
 * given, and keeps no state of its own.
 */
#include "battle/hud/hand/RegisterHand.h"

#include "battle/hud/deploy/DeployFeedbackKinds.h"
#include "battle/hud/deploy/DeployFeedbackMeshes.h"
#include "battle/hud/hand/BattleCardUI.h"
#include "battle/hud/hand/BattleDeckUI.h"
#include "battle/hud/hand/BattleGesturesUI.h"
#include "battle/hud/overlays/DeployCostUI.h"
#include "battle/hud/overlays/DeployDelayUI.h"
#include "battle/hud/overlays/EnemyInRangeUI.h"

namespace Game {

// DraggableCardUI has no entry here: it is abstract, since GetPlayerTeam is left to its
// subclasses, so no object of it can be made.
void RegisterHand(Registry& registry) {
  registry.Add<BattleDeckUI>();
  registry.Add<BattleCardUI>();
  registry.Add<BattleGesturesUI>();
  registry.Add<DeployFeedbackUI>();
  registry.Add<DeployUnitFeedback>();
  registry.Add<DeployGenericFeedback>();
  registry.Add<DeploySkillshotFeedback>();
  registry.Add<DeployMovableTrackObjectFeedback>();
  registry.Add<DeployFeedbackClampedCircle>();
  registry.Add<DeployFeedbackTrackCurve>();
  registry.Add<DeployCostUI>();
  registry.Add<DeployDelayUI>();
  registry.Add<EnemyInRangeUI>();
}

}  // namespace Game
