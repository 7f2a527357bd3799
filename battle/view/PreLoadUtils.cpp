/*
 * Touches textures and sounds ahead of time by walking through short-lived copies of templates. A
 * card leads to its unit or power-up, whose copy yields materials, effects and sounds. These paths
 * end in PreLoadTexture or PreLoadAudioClip, which do the loading and add to one shared sum that
 * Log writes out.
 */
#include "battle/view/PreLoadUtils.h"

#include "battle/view/BattleExtensions.h"
#include "battle/view/fx/FxFactory.h"
#include "battle/view/fx/FxTeamables.h"
#include "battle/view/powerups/PowerUpView.h"
#include "battle/view/units/UnitViewFactory.h"
#include "engine/drawing/Drawing.h"

namespace Game::PreLoadUtils {

namespace {

// Mixes texture widths with clip lengths, so it is no measure of memory. Nothing resets it, and an
// asset met twice counts twice.
double accumulator = 0;

/// A copy of a template that is warmed up at once, and destroyed with this object.
struct WarmedCopy {
  explicit WarmedCopy(Ref<SceneNode> copy) : node(copy) {}
  // The destructor destroys the node, so a second object holding the same node would destroy it
  // again.
  WarmedCopy(const WarmedCopy&) = delete;
  ~WarmedCopy() { DestroyNow(node); }

  /// Warms the copy up and returns its component of a class, if it has one.
  template <class T>
  Ref<T> Warm() const {
    // Comes before the lookup, so the materials are warmed up even if the node lacks the
    // component. A missing node gives null.
    PreLoadEverything(node);
    return node ? node->GetComponent<T>() : nullptr;
  }

  Ref<SceneNode> node;
};

}  // namespace

void PreLoadCard(const ICardDefinition& card) {
  // A card that has both is treated as a unit, and its power-up is left out.
  if (const IUnitDefinition* unit = card.GetUnitDefinition())
    PreLoadUnit(unit);
  else if (const IPowerUpDefinition* powerUp = card.GetPowerUpDefinition())
    PreLoadPowerUp(powerUp->GetPowerUpType(), powerUp);
}

void PreLoadUnit(const IUnitDefinition* definition) {
  if (definition == nullptr) return;
  // The copy must live to the end of the function, because the view read below is a component of
  // its node.
  const WarmedCopy copy(
      UnitViewFactory::Instance()->GetBlueprintInstance(BattleExtensions::GetBlueprint(*definition)));
  const Ref<UnitView> view = copy.Warm<UnitView>();
  if (!view) return;
  // The effect's name serves to fetch the blueprint from the factory, and that blueprint is warmed
  // up rather than the reference held by the view.
  for (const Ref<SceneNode>& effect : {view->fxToPlayOnAttackTarget, view->shootFx})
    if (effect) PreLoadEverythingFromBlueprint(FxFactory::Instance()->GetBlueprint(effect->GetName()));
  for (const SoundClip& sound : {view->attackSFX, view->spawnSFX, view->deathSfx}) PreLoadSoundClip(sound);
}

void PreLoadPowerUp(PowerUpType, const IPowerUpDefinition* definition) {
  const std::string name = definition ? BattleExtensions::GetBlueprint(*definition) : "";
  // A null definition also ends here, since it gives an empty name. The dereference further down
  // relies on that.
  if (name.empty()) return;
  const WarmedCopy copy(PowerUpViewFactory::Instance()->GetBlueprintInstance(name));
  if (const Ref<PowerUpView> view = copy.Warm<PowerUpView>())
    for (const Ref<SceneNode>& used : view->GetUsedBlueprints(*definition))
      PreLoadEverythingFromBlueprint(used);
}

void PreLoadEverythingFromBlueprint(const Ref<SceneNode>& blueprint) {
  // The temporary copy lasts until the end of the full expression, so it is destroyed only after
  // its materials were visited.
  if (blueprint) PreLoadEverything(WarmedCopy(Instantiate(blueprint)).node);
}

void PreLoadEverything(const Ref<SceneNode>& node) {
  if (!node) return;
  for (const Ref<Renderer>& renderer : node->GetComponentsBelow<Renderer>(true))
    std::ranges::for_each(renderer->GetSharedMaterials(), PreLoadMaterial);
  // Renderers hold just the materials assigned to them now, so the sets of both teams are visited
  // as well.
  for (const auto& teams : node->GetComponentsBelow<FxPlayerTeamMaterial>(true)) {
    std::ranges::for_each(teams->blueMaterials, PreLoadMaterial);
    std::ranges::for_each(teams->redMaterials, PreLoadMaterial);
  }
}

void PreLoadMaterial(const Ref<Material>& material) {
  // The property is checked before the main texture is read, and materials without it are passed
  // over.
  if (material && material->HasProperty("_MainTex")) PreLoadTexture(material->GetMainTexture());
}

void PreLoadTexture(const Ref<Texture>& texture) {
  if (!texture) return;
  // Called for its effect alone: asking for the texture's upload makes it happen now, and the
  // result is dropped.
  GetDrawing().GetUploads().Get(texture.Get());
  accumulator += texture->GetWidth();
}

void PreLoadSoundClip(const SoundClip& soundClip) { PreLoadAudioClip(soundClip.audioClip); }

void PreLoadAudioClip(const Ref<AudioClip>& audioClip) {
  if (!audioClip) return;
  // The samples are not used here. Asking for them is what forces the decoding.
  audioClip->GetSamples();
  accumulator += audioClip->GetLength();
}

void Log() { GetLog().Info(FloatText(static_cast<float>(accumulator))); }

}  // namespace Game::PreLoadUtils
