#pragma once

// Plays all sounds of the game, on a fixed number of channels for each kind. When they all play, a further
// sound is dropped and the caller gets none.
//
//   const auto channel = SoundManager::Instance()->PlayMusicSound(track, true);
//   if (channel) channel->FadeIn(2, 1);

#include "foundation/singletons/SceneActorSingleton.h"
#include "foundation/sound/SoundChannel.h"

namespace Solvane {

class SoundManager : public SceneActorSingleton<SoundManager> {
public:
  static void Describe(Class<SoundManager>& c);

  /// Plays a clip on a channel of its kind. Effects are positional, and music always loops.
  Ref<SoundChannel> PlaySoundClip(const SoundClip& soundClip, Vector3 position, bool looping = false);
  Ref<SoundChannel> PlaySoundClip(const SoundClip& soundClip, const Transform& transform,
                                  bool looping = false) {
    return PlaySoundClip(soundClip, transform.GetPosition(), looping);
  }
  Ref<SoundChannel> PlaySoundClip(const SoundClip& soundClip, bool looping = false) {
    return PlaySoundClip(soundClip, Vector3::zero, looping);
  }

  // These play a clip at full volume.
  Ref<SoundChannel> PlayFxSound(Ref<AudioClip> audioClip, Vector3 position, bool looping = false);
  Ref<SoundChannel> PlayFxSound(Ref<AudioClip> audioClip, const Transform& transform, bool looping = false) {
    return PlayFxSound(audioClip, transform.GetPosition(), looping);
  }
  Ref<SoundChannel> PlayUISound(Ref<AudioClip> audioClip, bool looping = false);
  Ref<SoundChannel> PlayMusicSound(Ref<AudioClip> audioClip, bool looping);

  // Volumes range from 0 to 1.
  float GetMasterVolume() const { return GetVolume("MasterVolume"); }
  void SetMasterVolume(float value) { SetVolume("MasterVolume", value); }
  float GetMusicVolume() const { return GetVolume("MusicVolume"); }
  void SetMusicVolume(float value) { SetVolume("MusicVolume", value); }
  float GetUIVolume() const { return GetVolume("UIVolume"); }
  void SetUIVolume(float value) { SetVolume("UIVolume", value); }
  float GetFXVolume() const { return GetVolume("FXVolume"); }
  void SetFXVolume(float value) { SetVolume("FXVolume", value); }

protected:
  void Initialize() override;

private:
  using Channels = std::vector<Ref<SoundChannel>>;

  Channels BuildChannels(const std::string& name, int count);
  /// A free channel; none when all are playing.
  static Ref<SoundChannel> FindAvailable(const Channels& channels);
  static Ref<SoundChannel> Play2d(const Channels& channels, const SoundClip& soundClip,
                                  const AudioMixerGroup& group, bool looping);
  Ref<SoundChannel> Play3d(const SoundClip& soundClip, Vector3 position, bool looping);
  float GetVolume(std::string_view name) const;
  void SetVolume(std::string_view name, float value);

  Ref<AudioMixer> audioMixer;
  AudioMixerGroup uiAudioGroup, fxAudioGroup, musicAudioGroup;
  int uiChannelsCount = 3;
  int fxChannelsCount = 24;
  int musicChannelsCount = 3;
  float minDistance3dSound = 25;
  float maxDistance3dSound = 100;

  Channels uiChannels, fxChannels, musicChannels;
};

}  // namespace Solvane
