#pragma once

// What plays the sounds: openal/ through the loudspeaker, null/ in silence, but for just as long. The sound
// service decides what is heard and how loud; a device knows no scene.

#include "engine/math/Quaternion.h"

namespace GantryEngine {

class AudioClip;

/// How one sound is heard at the moment.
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
  /// False once it has come to its end. Its number stays taken until Stop.
  virtual bool Playing(unsigned sound) const = 0;
  virtual void Stop(unsigned sound) = 0;

  /// From where placed sounds are heard.
  virtual void SetListener(Vector3 position, Quaternion rotation) = 0;
  /// Once a frame, with its unscaled time.
  virtual void Advance(float seconds) = 0;
};

}  // namespace GantryEngine
