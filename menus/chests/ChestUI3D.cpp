/*
 * Builds a chest's model by name, places it under a parent and drives its sounds together with its
 * animator. Create gets an instance from the factory and then calls Init, which stores the
 * definition and copies the parent's layer. A looping sound is started in OnCreate and stopped in
 * OnDestroy, while Spawn and Attack each pair one sound with one trigger. Animation events come
 * back through OnAnimationEvent, which adds an occasional idle sound.
 */
#include "menus/chests/ChestUI3D.h"

#include "engine/math/Random.h"
#include "engine/registry/Class.h"
#include "foundation/sound/SoundManager.h"
#include "foundation/utils/GantryUtils.h"
#include "model/views/ChestViewDefinition.h"

namespace Game {

void ChestUI3D::Describe(Class<ChestUI3D>& c) {
  c.Name("Game.UI.ChestUI3D").Extends<Component>().Field<&ChestUI3D::animable>("animable");
  c.Field<&ChestUI3D::loopSFX>("loopSFX").Field<&ChestUI3D::spawnSFX>("spawnSFX");
  c.Field<&ChestUI3D::attackSFX>("attackSFX").Field<&ChestUI3D::idleActionSFXs>("idleActionSFXs");
  c.Property<&ChestUI3D::GetDefinition>("Definition");
}

std::string ChestUI3D::GetModelName(const GameCatalog::ChestDefinition* chest) {
  const auto view = chest != nullptr ? chest->GetView() : nullptr;
  return view ? view->GetModel() : "";
}

Ref<ChestUI3D> ChestUI3D::Create(Transform& parent,
                                 const std::shared_ptr<GameCatalog::ChestDefinition>& chest) {
  const Ref<ChestUI3D> model = ChestUI3DFactory::Instance()->GetInstance(GetModelName(chest.get()));
  if (model)
    model->Init(parent, chest);
  else
    GetLog().Error("Missing chest model required by chest id " + (chest ? chest->GetId() : "(unknown)"));
  return model;
}

void ChestUI3D::OnCreate() {
  loopSound = SoundManager::Instance()->PlaySoundClip(loopSFX, true);
  animable->onAnimationEvent = Bound(this, [this](const std::string& name) { OnAnimationEvent(name); });
}

void ChestUI3D::OnDestroy() {
  // The sound was started as a loop, so it is ended here through the channel kept from OnCreate.
  if (loopSound) loopSound->Stop();
}

void ChestUI3D::Init(Transform& parent, std::shared_ptr<GameCatalog::ChestDefinition> chest) {
  definition = std::move(chest);
  GantryUtils::AttachToOrigin(GetNode(), parent);
  GantryUtils::SetLayerRecursively(GetNode(), parent.GetNode().GetLayer());
}

void ChestUI3D::Spawn() {
  SoundManager::Instance()->PlaySoundClip(spawnSFX);
  animable->SetAnimatorTrigger("spawn");
}

void ChestUI3D::Attack() {
  SoundManager::Instance()->PlaySoundClip(attackSFX);
  animable->SetAnimatorTrigger("attack");
}

void ChestUI3D::OnAnimationEvent(const std::string& eventName) {
  // The name is tested first, so other events do not use up firstIdle; the first idleAction passes
  // without a sound.
  if (eventName != "idleAction" || std::exchange(firstIdle, false)) return;
  // The index pick below relies on an exclusive upper bound; with it, Int(0, 2) gives 0 or 1, so
  // about half of these events play a sound.
  if (idleActionSFXs.empty() || Random::Int(0, 2) != 1) return;
  SoundManager::Instance()->PlaySoundClip(idleActionSFXs[Random::Int(0, int(idleActionSFXs.size()))]);
}

void ChestUI3DFactory::Describe(Class<ChestUI3DFactory>& c) { c.Name("Game.UI.ChestUI3DFactory"); }

}  // namespace Game
