#pragma once

#include "engine/sound/AudioSource.h"
#include "foundation/sound/SoundClip.h"

namespace Solvane {

/// Plays one sound at a time. Its node is active only while it plays; afterwards the channel is free again.
class SoundChannel : public Component {
public:
  static void Describe(Class<SoundChannel>& c) { c.Name("Solvane.Sound.SoundChannel"); }

  /// Creates a channel on an inactive node of its own.
  static Ref<SoundChannel> Create(const std::string& name, Transform& parent);

  bool Available() const { return !source->Playing(); }
  /// The clip that was started last; none after Stop.
  Ref<AudioClip> GetAudioClip() const { return audioClip; }
  /// A counter that identifies each sound played on this channel.
  int GetSoundNumber() const { return soundNumber; }

  // These play a clip once or looping, in 2D or in 3D at the node's position.
  void Play2dAudioClip(const SoundClip& soundClip, const AudioMixerGroup& audioGroup);
  void Play2dLoopingAudioClip(const SoundClip& soundClip, const AudioMixerGroup& audioGroup);
  void Play3dAudioClip(const SoundClip& soundClip, const AudioMixerGroup& audioGroup, float minDistance,
                       float maxDistance);
  void Play3dLoopingAudioClip(const SoundClip& soundClip, const AudioMixerGroup& audioGroup,
                              float minDistance, float maxDistance);

  void SetVolume(float volume) { source->volume = volume; }
  void SetPitch(float pitch) { source->pitch = pitch; }
  // Fades in over unscaled seconds; 0 or less completes in the next frame.
  void FadeIn(float time, float toVolume);
  /// Fades out and then stops.
  void FadeOut(float time);
  void Stop();

  void OnUpdate() override;

private:
  enum class SoundChannelState { Normal, FadeIn, FadeOut };

  void Play(const SoundClip& soundClip, const AudioMixerGroup& audioGroup, bool looping);
  void Fade(SoundChannelState direction, float time, float from, float to);

  Ref<AudioSource> source;
  Ref<AudioClip> audioClip;
  int soundNumber = 0;

  SoundChannelState state = SoundChannelState::Normal;
  float stateTime = 0;
  float fadeFrom = 0, fadeTo = 0, fadeTime = 0;
};

}  // namespace Solvane
