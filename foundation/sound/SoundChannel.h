#pragma once

#include "engine/sound/AudioSource.h"
#include "foundation/sound/SoundClip.h"

namespace Solvane {

/// Plays one sound at a time. Its node is active only while it does, and then the next sound may take it.
class SoundChannel : public Component {
public:
  static void Describe(Class<SoundChannel>& c) { c.Name("Solvane.Sound.SoundChannel"); }

  /// On a node of its own, which is still inactive.
  static Ref<SoundChannel> Create(const std::string& name, Transform& parent);

  bool Available() const { return !source->Playing(); }
  /// What was started last; none after Stop.
  Ref<AudioClip> GetAudioClip() const { return audioClip; }
  /// Tells one sound from the next that plays here.
  int GetSoundNumber() const { return soundNumber; }

  // Once or over and over; heard from everywhere, or from the place of the node.
  void Play2dAudioClip(const SoundClip& soundClip, const AudioMixerGroup& audioGroup);
  void Play2dLoopingAudioClip(const SoundClip& soundClip, const AudioMixerGroup& audioGroup);
  void Play3dAudioClip(const SoundClip& soundClip, const AudioMixerGroup& audioGroup, float minDistance,
                       float maxDistance);
  void Play3dLoopingAudioClip(const SoundClip& soundClip, const AudioMixerGroup& audioGroup,
                              float minDistance, float maxDistance);

  void SetVolume(float volume) { source->volume = volume; }
  void SetPitch(float pitch) { source->pitch = pitch; }
  // In unscaled seconds; 0 or less is complete in the next frame.
  void FadeIn(float time, float toVolume);
  /// Stops at its end.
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
