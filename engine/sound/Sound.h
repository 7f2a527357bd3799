#pragma once

#include <memory>
#include <vector>

#include "engine/scene/Service.h"
#include "engine/sound/AudioSource.h"

namespace GantryEngine {

class Host;

/// Lets the sources be heard, from the place of the main camera. What starts in a frame is heard from its end
/// on, or as soon as its recording is decoded, as loud as it is by then.
class Sound {
public:
  explicit Sound(std::unique_ptr<SoundDevice> output);

  SoundDevice& GetDevice() { return *device; }

  /// Once a frame, with its unscaled time.
  void Update(float seconds);

private:
  friend class AudioSource;

  std::unique_ptr<SoundDevice> device;
  std::vector<Ref<AudioSource>> playing;
};

inline Sound& GetSound() { return GetService<Sound>(); }

/// Gives the host its sound, which then takes part in every frame. Without an output the game is silent, and
/// the log says so.
Sound& AddSound(Host& host, std::unique_ptr<SoundDevice> device);

}  // namespace GantryEngine
