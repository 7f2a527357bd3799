#pragma once

#include <map>

#include "engine/scene/Object.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/SoundDevice.h"

namespace GantryEngine {

/// Plays in silence, on the frame time that it is handed: sounds end in frames stepped by hand, too.
class NullSoundDevice final : public SoundDevice {
public:
  struct Sound {
    Ref<const AudioClip> clip;
    bool loop = false;
    PlaybackSettings playback;
    float left = 0;  // seconds of the recording
  };

  bool Ready(const AudioClip& /*clip*/) const override { return true; }
  unsigned Play(const AudioClip& clip, bool loop, const PlaybackSettings& playback) override {
    sounds[++last] = {&clip, loop, playback, clip.GetLength()};
    return last;
  }
  void Change(unsigned sound, const PlaybackSettings& playback) override {
    sounds.at(sound).playback = playback;
  }
  bool Playing(unsigned sound) const override {
    const Sound& playing = sounds.at(sound);
    return playing.loop || playing.left > 0;
  }
  void Stop(unsigned sound) override { sounds.erase(sound); }
  void SetListener(Vector3 position, Quaternion /*rotation*/) override { listener = position; }
  void Advance(float seconds) override {
    for (auto& [number, sound] : sounds)
      if (!sound.playback.paused) sound.left -= seconds * sound.playback.pitch;
  }

  std::map<unsigned, Sound> sounds;  // by their numbers, which rise
  Vector3 listener;

private:
  unsigned last = 0;
};

}  // namespace GantryEngine
