#pragma once

// The volumes of a game, as a file with the extension "mixer":
//
//   {"Master": {"exposedAs": "MasterVolume"}, "Music": {"parent": "Master", "exposedAs": "MusicVolume"}}

#include <string>
#include <string_view>

#include "engine/registry/Value.h"

namespace GantryEngine {

/// Groups of sounds, each with a volume that code reads and writes by name. In decibels: 0 leaves a sound as
/// it is, from -80 on it is silent.
class AudioMixer final : public Object {
public:
  /// Parses a mixer. An invalid text raises a FormatException.
  AudioMixer(std::string name, std::string_view json);

  // A name that no group has reads as 0 and ignores what is set.
  float GetVolume(std::string_view exposedName) const;
  void SetVolume(std::string_view exposedName, float decibels);

  /// The linear gain of a group and its ancestors, 0…1.
  float GetGain(std::string_view group) const;

  std::string ToString() const override { return name; }

  static void Describe(Class<AudioMixer>& c);

private:
  struct Group {
    std::string parent;
    std::string exposedAs;
    float decibels = 0;

    static void Describe(Class<Group>& c);
  };

  std::string name;
  OrderedMap<Group> groups;
};

/// The mixer group that a source plays through.
struct AudioMixerGroup {
  Ref<AudioMixer> mixer;
  std::string name;

  float GetGain() const { return mixer ? mixer->GetGain(name) : 1; }

  static void Describe(Class<AudioMixerGroup>& c);
};

}  // namespace GantryEngine
