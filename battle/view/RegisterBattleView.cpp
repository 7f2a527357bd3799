/*
 * Connects the battle view to the rest of the program at startup. It enters the component classes
 * in the registry, gives Battle a function that finds the current view, and hands over a reset of
 * the debug settings.
 */
#include "battle/view/RegisterBattleView.h"

#include "battle/session/Battle.h"
#include "battle/view/BattleCamera.h"
#include "battle/view/BattleEditor.h"
#include "battle/view/BattleSimulationView.h"
#include "battle/view/Rotators.h"
#include "battle/view/deploy/DeployCostUI.h"
#include "battle/view/deploy/DeployDelayUI.h"
#include "battle/view/deploy/DeployFeedbackKinds.h"
#include "battle/view/deploy/DeployFeedbackMeshes.h"
#include "battle/view/fx/RegisterFx.h"
#include "battle/view/objects/TrackObjectView.h"
#include "battle/view/units/MainShipViews.h"
#include "battle/view/units/ShipViews.h"
#include "battle/view/units/UnitViewFactory.h"

namespace Game {

void RegisterBattleView(Registry& r) {
  r.Add<BattleCamera>();
  r.Add<BattleSimulationView>();
  r.Add<Gizmos>();
  r.Add<LookAtBattleCameraRotator>();
  r.Add<RotateOverTime>();
  r.Add<SetRotationByUserTeam>();
  r.Add<WorldView>();

  // Each class is added by name, so a new view class needs its own line: ProjectileView and
  // ProjectileViewAnimated are added separately.
  r.Add<WorldObjectView>();
  r.Add<WorldEntityView>();
  r.Add<WorldAttackingEntityView>();
  r.Add<EnergyBoomerangView>();
  r.Add<ProjectileView>();
  r.Add<ProjectileViewAnimated>();
  r.Add<ProjectileViewFactory>();
  r.Add<TrackObjectView>();
  r.Add<TrackObjectViewFactory>();

  r.Add<CompanionShipView>();
  r.Add<CruiserView>();
  r.Add<FrigateView>();
  r.Add<GruntView>();
  r.Add<MothershipView>();
  r.Add<SniperView>();
  r.Add<StationaryView>();
  r.Add<TurretView>();
  r.Add<UnitView>();
  r.Add<UnitViewFactory>();
  r.Add<ZeduCompanionShipView>();
  r.Add<ZeduMothershipView>();

  r.Add<DeployCostUI>();
  r.Add<DeployDelayUI>();
  r.Add<DeployFeedback>();
  r.Add<DeployFeedbackMesh>();
  r.Add<DeployFeedbackClampedCircle>();
  r.Add<DeployFeedbackTrackCurve>();
  r.Add<DeployFeedbackUI>();
  r.Add<DeployGenericFeedback>();
  r.Add<DeployMovableTrackObjectFeedback>();
  r.Add<DeploySkillshotFeedback>();
  r.Add<DeployUnitFeedback>();

  // The effect classes are entered by their own function, into the same registry.
  RegisterFx(r);

  // Battle receives a function and not a pointer, because no view need exist yet. Readiness is
  // checked anew at each call, so the caller gets null while there is no view.
  Battle::SetViewFinder([]() -> IBattleView* {
    return BattleSimulationView::IsReady() ? BattleSimulationView::Instance().Get() : nullptr;
  });
  // Passes the function on without calling it, so the debug settings are not reset at this point.
  ResetWhenHostEnds(BattleEditor::ResetDebugSettings);
}

}  // namespace Game
