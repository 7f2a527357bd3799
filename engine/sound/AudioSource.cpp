/*
 * Plays a clip in two steps: Play enters the source into the sound service's list, and a later
 * Update has the device start it, then passes on its settings frame by frame. Until the device has
 * given a number, `sound` is 0. Stop undoes whichever steps were taken.
 */
#include "engine/sound/AudioSource.h"

#include "engine/scene/Host.h"
#include "engine/scene/Transform.h"
#include "engine/sound/Sound.h"

namespace GantryEngine {

void AudioSource::Play() {
  Stop();
  if (!clip || !ActiveAndEnabled() || (GetHost().Paused() && !loop)) return;
  // Copies, so that changing `clip` or `loop` meanwhile affects only the next Play.
  heard = clip;
  repeating = loop;
  GetSound().playing.push_back(this);
}

void AudioSource::Stop() {
  if (!heard.HasValue()) return;
  heard = nullptr;
  std::erase(GetSound().playing, Ref<AudioSource>(this));
  if (sound != 0) GetSound().GetDevice().Stop(std::exchange(sound, 0));
}

void AudioSource::OnPaused(bool /*paused*/) {
  // Phones run no frames in the background, so the device must hear of it now. It fades the sound at once,
  // and pauses it with a later frame, which only desktops run.
  if (sound != 0) GetSound().GetDevice().Change(sound, GetPlaybackSettings());
}

void AudioSource::Update(SoundDevice& device) {
  // A sound still waiting for its clip has no number yet and must not be taken for one that has
  // ended.
  if (!heard || (sound != 0 && !device.Playing(sound))) return Stop();
  if (sound != 0) return device.Change(sound, GetPlaybackSettings());
  if (!device.Ready(*heard)) return;
  sound = device.Play(*heard, repeating, GetPlaybackSettings());
  // With no room on the device the sound is dropped, not tried again in the next frame.
  if (sound == 0) Stop();
}

PlaybackSettings AudioSource::GetPlaybackSettings() const {
  return {.volume = volume * group.GetGain(),
          .pitch = pitch,
          .paused = GetHost().Paused(),
          .placed = placed,
          .position = GetTransform().GetPosition(),
          .minDistance = minDistance,
          .maxDistance = maxDistance};
}

void AudioSource::Describe(Class<AudioSource>& c) {
  c.Name("GantryEngine.AudioSource").Extends<Component>();
  c.Field<&AudioSource::clip>("clip").Field<&AudioSource::group>("group");
  c.Field<&AudioSource::volume>("volume").Field<&AudioSource::pitch>("pitch").Field<&AudioSource::loop>(
      "loop");
  c.Field<&AudioSource::placed>("placed");
  c.Field<&AudioSource::minDistance>("minDistance").Field<&AudioSource::maxDistance>("maxDistance");
}

}  // namespace GantryEngine
