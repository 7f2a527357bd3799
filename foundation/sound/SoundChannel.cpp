/*
 * Drives one audio source through playing, fading and stopping. The public play calls set the
 * placement, then share Play, which configures the source and wakes the node. OnUpdate advances a
 * fade and stops the channel once its source has fallen silent. Since Play resets the fade state,
 * a fade has to be requested after the play call.
 */
#include "foundation/sound/SoundChannel.h"

#include "engine/scene/SceneNode.h"
#include "engine/scene/Time.h"

namespace Solvane {

Ref<SoundChannel> SoundChannel::Create(const std::string& name, Transform& parent) {
  const auto node = SceneNode::Create(name, &parent);
  node->SetActive(false);
  const auto source = node->AddComponent<AudioSource>();
  const auto channel = node->AddComponent<SoundChannel>();
  channel->source = source;
  return channel;
}

void SoundChannel::Play2dAudioClip(const SoundClip& soundClip, const AudioMixerGroup& audioGroup) {
  source->placed = false;
  Play(soundClip, audioGroup, false);
}

void SoundChannel::Play2dLoopingAudioClip(const SoundClip& soundClip, const AudioMixerGroup& audioGroup) {
  source->placed = false;
  Play(soundClip, audioGroup, true);
}

void SoundChannel::Play3dAudioClip(const SoundClip& soundClip, const AudioMixerGroup& audioGroup,
                                   float minDistance, float maxDistance) {
  source->placed = true;
  source->minDistance = minDistance;
  source->maxDistance = maxDistance;
  Play(soundClip, audioGroup, false);
}

void SoundChannel::Play3dLoopingAudioClip(const SoundClip& soundClip, const AudioMixerGroup& audioGroup,
                                          float minDistance, float maxDistance) {
  source->placed = true;
  source->minDistance = minDistance;
  source->maxDistance = maxDistance;
  Play(soundClip, audioGroup, true);
}

void SoundChannel::Play(const SoundClip& soundClip, const AudioMixerGroup& audioGroup, bool looping) {
  GetNode().SetActive(true);
  source->group = audioGroup;
  source->volume = soundClip.volume;
  source->pitch = soundClip.pitch;
  source->loop = looping;
  source->clip = soundClip.audioClip;
  source->Play();
  audioClip = soundClip.audioClip;
  // Lets a caller that kept the earlier number notice that the channel has been reused.
  ++soundNumber;
  // Drops a fade left over from the previous sound.
  state = SoundChannelState::Normal;
}

void SoundChannel::FadeIn(float time, float toVolume) {
  Fade(SoundChannelState::FadeIn, time, 0, toVolume);
  // Without this the source would keep the clip's volume until the next update.
  SetVolume(0);
}

// Starting from the current volume avoids a jump when a fade-in is still under way.
void SoundChannel::FadeOut(float time) { Fade(SoundChannelState::FadeOut, time, source->volume, 0); }

void SoundChannel::Fade(SoundChannelState direction, float time, float from, float to) {
  state = direction;
  stateTime = 0;
  fadeTime = time;
  fadeFrom = from;
  fadeTo = to;
}

void SoundChannel::Stop() {
  audioClip = nullptr;
  state = SoundChannelState::Normal;
  source->Stop();
  source->clip = nullptr;
  GetNode().SetActive(false);
}

void SoundChannel::OnUpdate() {
  // This also ends a fade whose clip ran out first.
  if (Available()) return Stop();
  if (state == SoundChannelState::Normal) return;
  stateTime += GetTime().GetUnscaledDeltaTime();
  // A fade from 0 to 1 over 2 seconds gives 0.25 after 0.5 seconds. A fadeTime of 0 counts as
  // complete, so it is never divided by.
  const bool complete = stateTime >= fadeTime;
  SetVolume(complete ? fadeTo : fadeFrom + (fadeTo - fadeFrom) * stateTime / fadeTime);
  if (!complete) return;
  if (state == SoundChannelState::FadeOut) return Stop();
  state = SoundChannelState::Normal;
}

}  // namespace Solvane
