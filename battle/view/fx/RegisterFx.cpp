/*
 * Makes the types of the battle view known to the registry, with one Add call for each. They come
 * in three groups: effects with their updaters, followers and team tinters; the power-up views;
 * and the map with its objects and tracks. Plain structs stand beside the components, because
 * described fields such as a track's lanes are lists of them.
 */
#include "battle/view/fx/RegisterFx.h"

#include "battle/view/fx/FxFactory.h"
#include "battle/view/fx/FxFollowers.h"
#include "battle/view/fx/FxTeamables.h"
#include "battle/view/fx/FxUpdaters.h"
#include "battle/view/map/DebugFlowView.h"
#include "battle/view/map/TrackView.h"
#include "battle/view/map/WorldMapView.h"
#include "battle/view/powerups/AreaPowerUpViews.h"
#include "battle/view/powerups/LaunchPowerUpViews.h"
#include "battle/view/powerups/PowerUpViewFallingChasers.h"
#include "battle/view/powerups/PowerUpViewLaser.h"
#include "battle/view/powerups/PowerUpViewShield.h"

namespace Game {

void RegisterFx(Registry& r) {
  r.Add<FxFactory>();
  r.Add<FxDurationUpdater>();
  r.Add<FxRadiusUpdater>();
  r.Add<FxScaleUpdater>();
  r.Add<SceneNodeFollower>();
  r.Add<FxSceneNodeFollower>();
  r.Add<FxSourceTarget>();
  r.Add<FxLaser>();
  r.Add<FxLookAtTarget>();
  r.Add<FxPlayerTeamContainer>();
  r.Add<FxPlayerTeamContainers>();
  r.Add<FxPlayerTeamMaterial>();
  r.Add<FxPlayerTeamTinter>();
  r.Add<FxTrailPlayerTeamTinter>();

  r.Add<PowerUpViewFactory>();
  r.Add<PowerUpView>();
  r.Add<PowerUpViewAOE>();
  r.Add<PowerUpViewASBooster>();
  r.Add<PowerUpViewFreeze>();
  r.Add<PowerUpViewSandstorm>();
  r.Add<PowerUpViewBoomerang>();
  r.Add<PowerUpViewSpawnMovableTrackObject>();
  r.Add<PowerUpViewShield>();
  r.Add<PowerUpViewLaser>();
  r.Add<PowerUpViewFallingChasers>();
  r.Add<PowerUpViewFallingChasersMissile>();

  r.Add<WorldMapView>();
  r.Add<WorldMapViewCamera>();
  r.Add<WorldMapObjectView>();
  r.Add<WorldMapDecorationView>();
  r.Add<WorldMapNonWalkableView>();
  // A type of the simulation rather than of the view: its description is the free function in its
  // own namespace, defined in WorldMapObjectView.cpp, and not a static member as with the map
  // views.
  r.Add<IntVector2>();
  r.Add<TrackView>();
  r.Add<TrackLaneParametersView>();
  r.Add<TrackUnitParametersView>();
  r.Add<TrackWaypointView>();
  r.Add<DebugFlowView>();
}

}  // namespace Game
