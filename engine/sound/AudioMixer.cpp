/*
 * Reads a tree of volume groups from JSON and turns their decibels into linear gains. Volumes are
 * read and set by a group's exposed name, whereas GetGain takes its key and multiplies its way up
 * through the parents.
 */
#include "engine/sound/AudioMixer.h"

#include <cmath>

#include "engine/registry/Json.h"

namespace GantryEngine {

AudioMixer::AudioMixer(std::string mixerName, std::string_view json) : name(std::move(mixerName)) {
  FillFromJson(json, groups);
  // Parents come first, so that no group is above itself.
  for (auto group = groups.begin(); group != groups.end(); ++group) {
    const std::string& parent = group->second.parent;
    // Only the entries before this one are searched, so a group that names itself or a later one
    // is refused.
    if (!parent.empty() &&
        std::ranges::find(groups.begin(), group, parent, &OrderedMap<Group>::Entry::first) == group)
      throw Solvane::FormatException(group->first + " stands before its parent " + parent);
  }
}

float AudioMixer::GetVolume(std::string_view exposedName) const {
  for (const auto& [key, group] : groups)
    if (group.exposedAs == exposedName) return group.decibels;
  return 0;
}

void AudioMixer::SetVolume(std::string_view exposedName, float decibels) {
  for (auto& [key, group] : groups)
    if (group.exposedAs == exposedName) group.decibels = decibels;
}

float AudioMixer::GetGain(std::string_view groupName) const {
  constexpr float SILENT = -80;
  const Group* group = groups.Find(groupName);
  // An unknown name counts as full gain, which also ends the recursion above a group without a
  // parent.
  if (group == nullptr) return 1;
  if (group->decibels <= SILENT) return 0;
  // A group at -20 dB has gain 0.1; below a parent at -6 dB, about 0.5, that makes 0.05.
  return std::pow(10.0F, group->decibels / 20) * GetGain(group->parent);
}

void AudioMixer::Describe(Class<AudioMixer>& c) { c.Name("GantryEngine.AudioMixer"); }

void AudioMixer::Group::Describe(Class<Group>& c) {
  c.Field<&Group::parent>("parent").Field<&Group::exposedAs>("exposedAs").Field<&Group::decibels>("decibels");
}

void AudioMixerGroup::Describe(Class<AudioMixerGroup>& c) {
  c.Field<&AudioMixerGroup::mixer>("mixer").Field<&AudioMixerGroup::name>("name");
}

}  // namespace GantryEngine
