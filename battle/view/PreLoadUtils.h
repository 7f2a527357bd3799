#pragma once

// Warms up what a battle or a menu is about to show, so that its first appearance does not stall a frame.
// Every call does all its work at once, and leaves nothing in the scene. What is missing is skipped.

#include "battle/view/Namespaces.h"
#include "engine/drawing/assets/Material.h"
#include "foundation/sound/SoundClip.h"

namespace Game::PreLoadUtils {

/// Warms up a card's unit, or else its power-up.
void PreLoadCard(const ICardDefinition& card);
/// Warms up a unit's template with its attack effects and sounds.
void PreLoadUnit(const IUnitDefinition* definition);
/// Warms up a power-up's template and those that it will use.
void PreLoadPowerUp(PowerUpType type, const IPowerUpDefinition* definition);

/// Warms up a copy of a template.
void PreLoadEverythingFromBlueprint(const Ref<SceneNode>& blueprint);
/// Warms up the materials at and below a node, those of both teams included.
void PreLoadEverything(const Ref<SceneNode>& node);

/// Warms up a material's texture.
void PreLoadMaterial(const Ref<Material>& material);
/// Uploads a texture to the graphics device.
void PreLoadTexture(const Ref<Texture>& texture);
void PreLoadSoundClip(const SoundClip& soundClip);
/// Waits until a recording is decoded.
void PreLoadAudioClip(const Ref<AudioClip>& audioClip);

/// Logs the sum of the widths and lengths of all that was warmed up.
void Log();

}  // namespace Game::PreLoadUtils
