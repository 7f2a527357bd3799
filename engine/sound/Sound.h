#pragma once

#include <memory>
#include <vector>

#include "engine/scene/Service.h"
#include "engine/sound/AudioSource.h"

namespace GantryEngine {

class Host;

/// The service that plays audio sources, with the main camera as the listener. A sound starts at the end of
/// its frame, or once its clip is decoded, with the volume that it has by then.
class Sound {
public:
  explicit Sound(std::unique_ptr<SoundDevice> output);

  SoundDevice& GetDevice() { return *device; }

  /// Updates all sounds by a frame's unscaled time.
  void Update(float seconds);

private:
  friend class AudioSource;

  std::unique_ptr<SoundDevice> device;
  std::vector<Ref<AudioSource>> playing;
};

inline Sound& GetSound() { return GetService<Sound>(); }

/// Adds the sound service to a host and its frames. Without an output the game is silent, which is logged.
Sound& AddSound(Host& host, std::unique_ptr<SoundDevice> device);

}  // namespace GantryEngine
