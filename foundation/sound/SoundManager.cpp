/*
 * Hands each sound to the first free channel of its kind and returns that channel, so that the
 * caller can fade, adjust or stop it. Initialize builds three separate pools, so a burst of
 * effects can't use up the channels for music or interface sounds. Music and interface sounds go
 * through Play2d, effects through Play3d. The volume functions convert between a 0 to 1 scale and
 * the mixer's decibels.
 */
#include "foundation/sound/SoundManager.h"

namespace Solvane {

namespace {

// The 0 to 1 scale is spread evenly over the decibels from MIN to MAX. MUTE lies far below that
// range and is used for a volume of zero.
constexpr float DB_ATTENUATION_MIN = -30;
constexpr float DB_ATTENUATION_MAX = 0;
constexpr float DB_ATTENUATION_MUTE = -80;

}  // namespace

void SoundManager::Describe(Class<SoundManager>& c) {
  c.Name("Solvane.Sound.SoundManager").Field<&SoundManager::audioMixer>("audioMixer");
  c.Field<&SoundManager::uiAudioGroup>("uiAudioGroup").Field<&SoundManager::fxAudioGroup>("fxAudioGroup");
  c.Field<&SoundManager::musicAudioGroup>("musicAudioGroup");
  c.Field<&SoundManager::uiChannelsCount>("uiChannelsCount");
  c.Field<&SoundManager::fxChannelsCount>("fxChannelsCount");
  c.Field<&SoundManager::musicChannelsCount>("musicChannelsCount");
  c.Field<&SoundManager::minDistance3dSound>("minDistance3dSound");
  c.Field<&SoundManager::maxDistance3dSound>("maxDistance3dSound");
}

void SoundManager::Initialize() {
  musicChannels = BuildChannels("Music-", musicChannelsCount);
  uiChannels = BuildChannels("UI-", uiChannelsCount);
  fxChannels = BuildChannels("Fx-", fxChannelsCount);
}

SoundManager::Channels SoundManager::BuildChannels(const std::string& name, int count) {
  Channels channels;
  // The pool never grows after this; a count of 0 leaves it empty, and sounds of that kind are
  // then dropped.
  for (int i = 0; i < count; ++i)
    channels.push_back(SoundChannel::Create(name + std::to_string(i), GetTransform()));
  return channels;
}

Ref<SoundChannel> SoundManager::FindAvailable(const Channels& channels) {
  // Availability is asked of the source itself, so a channel whose sound has just ended can be
  // taken before its own update has stopped it.
  const auto place = std::ranges::find_if(channels, [](const auto& channel) { return channel->Available(); });
  return place == channels.end() ? nullptr : *place;
}

Ref<SoundChannel> SoundManager::PlaySoundClip(const SoundClip& soundClip, Vector3 position, bool looping) {
  if (!soundClip.audioClip) return nullptr;
  switch (soundClip.soundChannel) {
    // The looping argument is ignored here; PlayMusicSound is the way to play music once.
    case SoundChannelType::Music: return Play2d(musicChannels, soundClip, musicAudioGroup, true);
    case SoundChannelType::UI: return Play2d(uiChannels, soundClip, uiAudioGroup, looping);
    // Only effects use the position.
    default: return Play3d(soundClip, position, looping);
  }
}

Ref<SoundChannel> SoundManager::PlayFxSound(Ref<AudioClip> audioClip, Vector3 position, bool looping) {
  return Play3d(SoundClip(audioClip, SoundChannelType::FX), position, looping);
}

Ref<SoundChannel> SoundManager::PlayUISound(Ref<AudioClip> audioClip, bool looping) {
  return Play2d(uiChannels, SoundClip(audioClip, SoundChannelType::UI), uiAudioGroup, looping);
}

Ref<SoundChannel> SoundManager::PlayMusicSound(Ref<AudioClip> audioClip, bool looping) {
  return Play2d(musicChannels, SoundClip(audioClip, SoundChannelType::Music), musicAudioGroup, looping);
}

Ref<SoundChannel> SoundManager::Play2d(const Channels& channels, const SoundClip& soundClip,
                                       const AudioMixerGroup& group, bool looping) {
  auto channel = FindAvailable(channels);
  if (!channel) return nullptr;
  if (looping)
    channel->Play2dLoopingAudioClip(soundClip, group);
  else
    channel->Play2dAudioClip(soundClip, group);
  return channel;
}

Ref<SoundChannel> SoundManager::Play3d(const SoundClip& soundClip, Vector3 position, bool looping) {
  auto channel = FindAvailable(fxChannels);
  if (!channel) return nullptr;
  // The channel is moved before it starts, so the sound doesn't begin at the place of the previous
  // one.
  channel->GetTransform().SetPosition(position);
  if (looping)
    channel->Play3dLoopingAudioClip(soundClip, fxAudioGroup, minDistance3dSound, maxDistance3dSound);
  else
    channel->Play3dAudioClip(soundClip, fxAudioGroup, minDistance3dSound, maxDistance3dSound);
  return channel;
}

float SoundManager::GetVolume(std::string_view name) const {
  const float decibels = audioMixer->GetVolume(name);
  // For example, -15 decibels gives 15 / 30 = 0.5. The clamp turns the mute level of -80 into 0
  // rather than a negative volume.
  return std::clamp((decibels - DB_ATTENUATION_MIN) / (DB_ATTENUATION_MAX - DB_ATTENUATION_MIN), 0.0F, 1.0F);
}

void SoundManager::SetVolume(std::string_view name, float value) {
  // A value of 0.5 gives -30 + 30 * 0.5 = -15 decibels, and values above 1 are held at 0 decibels.
  // Zero and below need the mute level, because the formula would give -30 for zero, which is
  // quiet but not silent.
  const float decibels =
      DB_ATTENUATION_MIN + (DB_ATTENUATION_MAX - DB_ATTENUATION_MIN) * std::min(value, 1.0F);
  audioMixer->SetVolume(name, value > 0 ? decibels : DB_ATTENUATION_MUTE);
}

}  // namespace Solvane
