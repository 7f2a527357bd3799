#pragma once

// Components that play a sound when something happens to their node.

#include "foundation/sound/SoundManager.h"

namespace Solvane {

/// One of its recordings when it starts, as an effect where it stands, each time a little different.
class PlayRandomSoundOnStart : public Component {
public:
  static void Describe(Class<PlayRandomSoundOnStart>& c);
  void OnStart() override;

protected:
  std::vector<Ref<AudioClip>> audioClips;
  float minVolume = 1, maxVolume = 1;
  float minPitch = 1, maxPitch = 1;
};

/// The same with a single recording.
class PlaySoundOnStart final : public PlayRandomSoundOnStart {
public:
  static void Describe(Class<PlaySoundOnStart>& c);
  void OnStart() override;

private:
  Ref<AudioClip> audioClip;
};

/// From its start, at the middle of the world. It stops its own sound at its end, but not one that has taken
/// the channel since.
class PlaySoundClipOnStart : public Component {
public:
  static void Describe(Class<PlaySoundClipOnStart>& c);
  void OnStart() override;
  void OnDestroy() override;

private:
  SoundClip soundClip;
  bool looping = false;
  bool stopOnDestroy = true;
  Ref<SoundChannel> channel;
  int soundNumber = 0;
};

/// Whatever the pointer does to its node, as far as it has a recording for that.
class PlaySoundOnClickEvent : public Component {
public:
  static void Describe(Class<PlaySoundOnClickEvent>& c);
  void OnCreate() override;

private:
  Ref<AudioClip> pointerClick, pointerDown, pointerUp, pointerEnter, pointerExit;
};

/// Knows sounds by name.
class SoundPlayerProxyTarget {
public:
  virtual ~SoundPlayerProxyTarget() = default;
  virtual void PlaySound(const std::string& name) = 0;
};

/// Hands the sounds that animations of its node ask for to somebody who knows them.
class AnimationEventSoundPlayerProxy : public Component {
public:
  static void Describe(Class<AnimationEventSoundPlayerProxy>& c);

  void SetTarget(Ref<SoundPlayerProxyTarget> value) { target = value; }
  void PlaySound(const std::string& name);

private:
  Ref<SoundPlayerProxyTarget> target;
};

}  // namespace Solvane
