#pragma once

// What plays the sounds: openal/ through the loudspeaker, null/ in silence, but for just as long. The sound
// service decides what is heard and how loud; a device knows no scene.

#include "engine/math/Quaternion.h"

namespace GantryEngine {

class AudioClip;

/// The current playback settings of one sound.
struct PlaybackSettings {
  float volume = 1;
  float pitch = 1;
  bool paused = false;
  bool placed = false;  // in the world; otherwise it is as near as can be
  Vector3 position = {};
  float minDistance = 1;    // full volume up to here
  float maxDistance = 500;  // no softer from here on
};

class SoundDevice {
public:
  virtual ~SoundDevice() = default;

  /// Whether a sound can start at once, without a wait for its recording to be decoded.
  virtual bool Ready(const AudioClip& clip) const = 0;
  /// Starts a sound and gives its number, or 0 when the device can play no more of them.
  virtual unsigned Play(const AudioClip& clip, bool loop, const PlaybackSettings& playback) = 0;
  virtual void Change(unsigned sound, const PlaybackSettings& playback) = 0;
  /// Whether a sound is still playing. Its number stays reserved until Stop.
  virtual bool Playing(unsigned sound) const = 0;
  virtual void Stop(unsigned sound) = 0;

  /// Places the listener of positional sounds.
  virtual void SetListener(Vector3 position, Quaternion rotation) = 0;
  /// Advances the device by a frame's unscaled time.
  virtual void Advance(float seconds) = 0;
};

}  // namespace GantryEngine
