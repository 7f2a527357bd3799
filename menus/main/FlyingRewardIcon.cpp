/*
 * Animates a single icon with tweens: Spawn fades it in on its way to a first resting point, and
 * FlyToTopBar then shrinks it and carries it to a counter. The tweens are kept in fields so that a
 * later call can stop them. On arrival the icon marks itself complete and tells its reward, but
 * does not remove itself.
 */
#include "menus/main/FlyingRewardIcon.h"

#include "engine/registry/Class.h"
#include "menus/main/FlyingRewardsManager.h"

namespace Game {

void FlyingRewardIcon::Describe(Class<FlyingRewardIcon>& c) {
  c.Name("Game.UI.FlyingRewardIcon").Extends<Component>();
  c.Field<&FlyingRewardIcon::spawnDuration>("spawnDuration");
}

void FlyingRewardIcon::OnCreate() {
  canvasGroup = GetNode().GetComponent<CanvasGroup>();
  if (!canvasGroup) canvasGroup = GetNode().AddComponent<CanvasGroup>();
  canvasGroup->interactable = false;
  canvasGroup->blocksPointer = false;
}

void FlyingRewardIcon::Spawn(Vector3 from, Vector3 to) {
  canvasGroup->alpha = 0;
  spawnFade = Tween::Alpha(*canvasGroup, 1, spawnDuration).Start();
  GetTransform().SetPosition(from);
  spawnMove = Tween::Position(GetTransform(), to, spawnDuration).SetEase(EaseType::Linear).Start();
}

void FlyingRewardIcon::FlyToTopBar(const TopBarPlayerResource& targetResource, float duration) {
  constexpr float arrivalScale = 0.8F;
  // The spawn movement sets the same position as the flight and would work against it. The fade
  // may run on, as it changes only the alpha.
  spawnMove.Stop();
  flightScale = Tween::LocalScale(GetTransform(), Vector3::one * arrivalScale, duration);
  flightScale.SetEase(EaseType::QuintIn).Start();
  flightMove = Tween::Position(GetTransform(), targetResource.icon->GetTransform().GetPosition(), duration);
  flightMove.SetOnComplete(Bound(this, [this] {
    complete = true;
    if (reward) reward->IconReachedTarget(*this);
  }));
  flightMove.SetEase(EaseType::Linear).Start();
}

void FlyingRewardIcon::StopAllTweens() {
  // Each field is emptied as its tween is stopped, so a second call finds only empty tweens.
  for (Tween* tween : {&spawnFade, &spawnMove, &flightScale, &flightMove}) std::exchange(*tween, {}).Stop();
}

void FlyingRewardIcon::Destroy() {
  StopAllTweens();
  GantryEngine::Destroy(&GetNode());
}

void FlyingRewardIconFactory::Describe(Class<FlyingRewardIconFactory>& c) {
  c.Name("Game.UI.FlyingRewardIconFactory");
}

}  // namespace Game
