/*
 * Bundles a clip with the volume, pitch and kind of channel it is to be played with. EnumTable
 * gives each kind a name as text, and Describe registers the fields under their names.
 */
#pragma once

#include "base/Enumeration.h"
#include "engine/sound/AudioClip.h"
#include "foundation/Engine.h"

namespace Solvane {

enum class SoundChannelType { Music, FX, UI };
constexpr auto EnumTable(SoundChannelType) {
  return EnumMembers<SoundChannelType>(
      {{"Music", SoundChannelType::Music}, {"FX", SoundChannelType::FX}, {"UI", SoundChannelType::UI}});
}

/// An audio clip with its playback settings.
struct SoundClip {
  SoundClip() = default;
  // Volume and pitch keep their default of 1, so a bare clip plays unaltered.
  SoundClip(Ref<AudioClip> clip, SoundChannelType kind) : audioClip(clip), soundChannel(kind) {}
  static void Describe(Class<SoundClip>& c) {
    c.Name("Solvane.Sound.SoundClip").Field<&SoundClip::audioClip>("audioClip");
    c.Field<&SoundClip::volume>("volume").Field<&SoundClip::pitch>("pitch");
    c.Field<&SoundClip::soundChannel>("soundChannel");
  }

  Ref<AudioClip> audioClip;
  float volume = 1;
  float pitch = 1;
  SoundChannelType soundChannel = SoundChannelType::FX;
};

}  // namespace Solvane
