/*
 * Places copies of effect templates under one root node and passes the cast parameters on to the
 * components they carry. The other ways to play an effect end in the PlayFx below, which applies
 * only values that differ from their defaults. Initialize must have made the root first.
 */
#include "battle/view/fx/FxFactory.h"

#include "battle/view/fx/FxFollowers.h"
#include "battle/view/fx/FxTeamables.h"
#include "battle/view/fx/FxUpdaters.h"
#include "foundation/utils/GantryUtils.h"

namespace Game {

void FxFactory::Describe(Class<FxFactory>& c) { c.Name("Game.View.FxFactory").Extends<Component>(); }

void FxFactory::Initialize() { fxsRoot = &SceneNode::Create("FxsRoot")->GetTransform(); }

void FxFactory::Destroy() {
  if (fxsRoot) GantryEngine::Destroy(&fxsRoot->GetNode());
}

Ref<SceneNode> FxFactory::PlayFx(std::string_view name, const FxCastParameters& parameters) {
  const Ref<SceneNode> fx = GetBlueprintInstance(name);
  if (!fx) {
    GetLog().Error("Fx not found: " + std::string(name));
    return nullptr;
  }
  Transform& place = fx->GetTransform();
  place.SetParent(fxsRoot.Get());
  place.SetPosition(parameters.position);
  // This reset precedes the updaters, since a radius or scale updater on the effect's root writes
  // the same local scale.
  place.SetLocalScale(Vector3::one);
  // The rotation is added to the one the copy came with and does not replace it.
  place.SetLocalRotation(place.GetLocalRotation() * parameters.rotation);

  if (parameters.duration != FxCastParameters::DefaultDuration) {
    if (const auto updater = fx->GetComponentBelow<FxDurationUpdater>())
      updater->SetDuration(parameters.duration);
  }
  if (parameters.playerTeam != PlayerTeam::None) {
    // A team goes to all teamable components, whereas a duration, radius or scale goes to a single
    // updater and is ignored without one.
    for (const auto& teamable : fx->GetComponentsBelow<IFxTeamable>())
      teamable->SetPlayerTeam(parameters.playerTeam);
  }
  if (parameters.radius != FxCastParameters::DefaultRadius) {
    if (const auto updater = fx->GetComponentBelow<FxRadiusUpdater>()) updater->SetRadius(parameters.radius);
  }
  if (parameters.transformToFollow)
    fx->AddComponent<FxSceneNodeFollower>()->Follow(parameters.transformToFollow);
  if (parameters.scale != FxCastParameters::DefaultScale) {
    if (const auto updater = fx->GetComponentBelow<FxScaleUpdater>()) updater->SetScale(parameters.scale);
  }
  return fx;
}

Ref<SceneNode> FxFactory::Follow(std::string_view name, Ref<Transform> followed,
                                 FxCastParameters parameters) {
  // The follower first moves the effect in a late update, so the starting position is copied here.
  parameters.position = followed->GetPosition();
  parameters.transformToFollow = followed;
  return PlayFx(name, parameters);
}

void FxFactory::DestroyAllFxs() {
  if (fxsRoot) GantryUtils::DestroyChildren(*fxsRoot);
}

}  // namespace Game
