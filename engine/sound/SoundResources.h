#pragma once

// What templates can name of the sound: the component AudioSource, and as resources recordings (.ogg, .wav)
// and mixers (.mixer, see AudioMixer.h).

namespace GantryEngine {

class Registry;
class Resources;

void RegisterSound(Registry& registry);
void AddSoundKinds(Resources& resources);

}  // namespace GantryEngine
