/*
 * Makes the sound types known to the engine: one function adds them to the registry, the other
 * ties file extensions to the functions that build a resource from a file's name and content.
 */
#include "engine/sound/SoundResources.h"

#include "engine/registry/Registry.h"
#include "engine/resources/Resources.h"
#include "engine/sound/AudioSource.h"

namespace GantryEngine {

void RegisterSound(Registry& registry) {
  registry.Add<AudioClip>();
  registry.Add<AudioMixer>();
  registry.Add<AudioSource>();
}

void AddSoundKinds(Resources& resources) {
  for (const char* extension : {"ogg", "wav"})
    resources.AddKind<AudioClip>(extension, [](const ResourceFile& file) {
      return std::make_unique<AudioClip>(file.GetName(), file.ReadText());
    });
  resources.AddKind<AudioMixer>("mixer", [](const ResourceFile& file) {
    return std::make_unique<AudioMixer>(file.GetName(), file.ReadText());
  });
}

}  // namespace GantryEngine
