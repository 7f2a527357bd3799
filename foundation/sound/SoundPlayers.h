#pragma once

// Components that play a sound when something happens to their node.

#include "foundation/sound/SoundManager.h"

namespace Solvane {

/// Plays a random one of its clips on start, as a positional effect with varying volume and pitch.
class PlayRandomSoundOnStart : public Component {
public:
  static void Describe(Class<PlayRandomSoundOnStart>& c);
  void OnStart() override;

protected:
  std::vector<Ref<AudioClip>> audioClips;
  float minVolume = 1, maxVolume = 1;
  float minPitch = 1, maxPitch = 1;
};

/// Like PlayRandomSoundOnStart, with a single clip.
class PlaySoundOnStart final : public PlayRandomSoundOnStart {
public:
  static void Describe(Class<PlaySoundOnStart>& c);
  void OnStart() override;

private:
  Ref<AudioClip> audioClip;
};

/// Plays a clip on start, at the world's origin. When destroyed it stops that sound, but not one that has
/// taken the channel since.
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

/// Plays a clip for each pointer event on its node that has one assigned.
class PlaySoundOnClickEvent : public Component {
public:
  static void Describe(Class<PlaySoundOnClickEvent>& c);
  void OnCreate() override;

private:
  Ref<AudioClip> pointerClick, pointerDown, pointerUp, pointerEnter, pointerExit;
  bool refused = false;  // the last press was on a control that is not interactable, and stays silent
};

/// Implemented by components that play sounds by name.
class SoundPlayerProxyTarget {
public:
  virtual ~SoundPlayerProxyTarget() = default;
  virtual void PlaySound(const std::string& name) = 0;
};

/// Forwards the sound events of its node's animations to a SoundPlayerProxyTarget.
class AnimationEventSoundPlayerProxy : public Component {
public:
  static void Describe(Class<AnimationEventSoundPlayerProxy>& c);

  void SetTarget(Ref<SoundPlayerProxyTarget> value) { target = value; }
  void PlaySound(const std::string& name);

private:
  Ref<SoundPlayerProxyTarget> target;
};

}  // namespace Solvane
