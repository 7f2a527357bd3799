/*
 * Ties a scene object to one simulated power-up. Init registers the view as the listener; from
 * then on the power-up's calls move it to the target, play its sounds and reach the derived kind
 * through the OnPowerUp hooks. Those calls are final, so the shared work is done whatever a kind
 * overrides. The removal destroys the node, and OnDestroy cuts the link from the power-up back to
 * the view.
 */
#include "battle/view/powerups/PowerUpView.h"

#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/view/WorldView.h"
#include "battle/view/fx/FxFactory.h"
#include "battle/view/fx/FxUpdaters.h"
#include "foundation/sound/SoundManager.h"
#include "foundation/utils/GantryUtils.h"
#include "simulation/kernel/Simulation.h"

namespace Game {

void PowerUpView::Describe(Class<PowerUpView>& c) {
  c.Name("Game.View.PowerUpView").Extends<Component>();
  c.Field<&PowerUpView::container>("container").Field<&PowerUpView::hideUntilUse>("hideUntilUse");
  c.Field<&PowerUpView::loopSFX>("loopSFX").Field<&PowerUpView::useSFX>("useSFX");
  c.Field<&PowerUpView::timedOutSFX>("timedOutSFX");
}

void PowerUpView::OnCreate() {
  // A container set on the template wins over the search by name. If neither gives one, nothing is
  // hidden or shown.
  if (!container) container = GantryUtils::GetSceneNodeByName(GetNode(), "container");
  if (container && hideUntilUse) container->SetActive(false);
}

void PowerUpView::OnDestroy() {
  // The number noted at the use must still match, so that a later sound on the same channel is not
  // stopped by mistake.
  if (loopSound && loopSound->GetSoundNumber() == loopSoundNumber) loopSound->Stop();
  // The power-up is shared and can outlive this view, so its raw pointer must not stay behind. A
  // listener that has since replaced this one is left in place.
  if (powerUp && powerUp->listener == this) powerUp->listener = nullptr;
}

void PowerUpView::Init(PowerUp& value) {
  powerUp = Share(&value);
  powerUp->listener = this;
  for (const auto& area : GetNode().GetComponentsBelow<FxRadiusUpdater>(true))
    area->SetRadius(powerUp->GetDefinition().GetRadius().ToFloat());
  OnInit();
}

void PowerUpView::OnCasting(const PowerUpUseInfo& useInfo, fint remainingCastTime) {
  // The move comes before the hook because kinds read the view's position there, as the laser does
  // to aim.
  MoveTo(useInfo);
  OnPowerUpCasting(useInfo, remainingCastTime);
}

void PowerUpView::OnUse(const PowerUpUseInfo& useInfo) {
  if (container && hideUntilUse) container->SetActive(true);
  SoundManager::Instance()->PlaySoundClip(useSFX, GetTransform());
  loopSound = SoundManager::Instance()->PlaySoundClip(loopSFX, GetTransform(), true);
  if (loopSound) loopSoundNumber = loopSound->GetSoundNumber();
  MoveTo(useInfo);
  OnPowerUpUse(useInfo);
}

void PowerUpView::OnUpdate(const PowerUpUseInfo& useInfo) {
  MoveTo(useInfo);
  OnPowerUpUpdate(useInfo);
}

void PowerUpView::OnTimedOut(const PowerUpUseInfo& useInfo) {
  SoundManager::Instance()->PlaySoundClip(timedOutSFX, GetTransform());
  MoveTo(useInfo);
  OnPowerUpTimedOut(useInfo);
}

void PowerUpView::OnRemove() {
  OnPowerUpRemove();
  Destroy(&GetNode());
}

void PowerUpView::MoveTo(const PowerUpUseInfo& useInfo) {
  GetTransform().SetPosition(WorldView::ToVector3(useInfo.targetPosition));
}

PowerUpView::Blueprints PowerUpView::GetFxBlueprints(std::initializer_list<std::string_view> names) {
  Blueprints blueprints;
  for (const std::string_view name : names) {
    // GetFxName gives an empty name for an unset template, so callers can pass optional effects
    // without a check.
    if (name.empty()) continue;
    if (const auto blueprint = FxFactory::Instance()->GetBlueprint(name)) blueprints.push_back(blueprint);
  }
  return blueprints;
}

std::string_view PowerUpView::GetFxName(const Ref<SceneNode>& blueprint) {
  return blueprint ? std::string_view(blueprint->GetName()) : std::string_view();
}

void PowerUpViewFactory::Describe(Class<PowerUpViewFactory>& c) {
  c.Name("Game.View.PowerUpViewFactory").Extends<Component>();
}

}  // namespace Game
