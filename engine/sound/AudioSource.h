#pragma once

#include "engine/scene/Component.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioMixer.h"
#include "engine/sound/SoundDevice.h"

namespace GantryEngine {

/// Plays sounds, one at a time. All but the clip and the loop may change meanwhile.
class AudioSource final : public Component {
public:
  /// Plays the clip from its start, repeating it when `loop` is set. Does nothing without a clip. While
  /// the application is paused, a repeating sound waits for its return and any other is dropped.
  void Play();
  void Stop();
  bool Playing() const { return bool(heard); }

  void OnDisable() override { Stop(); }
  void OnPaused(bool paused) override;

  /// Updates the playing sound; called at the end of each frame.
  void Update(SoundDevice& device);

  Ref<AudioClip> clip;
  AudioMixerGroup group;
  float volume = 1;
  float pitch = 1;
  bool loop = false;
  bool placed = false;      // heard from the node's place; otherwise the same from everywhere
  float minDistance = 1;    // full volume up to here
  float maxDistance = 500;  // no softer from here on

  static void Describe(Class<AudioSource>& c);

private:
  PlaybackSettings GetPlaybackSettings() const;

  Ref<AudioClip> heard;
  bool repeating = false;
  unsigned sound = 0;  // the device's number, from the end of the frame on
};

}  // namespace GantryEngine
