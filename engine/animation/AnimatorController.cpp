/*
 * Turns a JSON text into a controller that animators can play without further checks, and
 * evaluates its tracks. The constructor fills the described fields, prepares the states and then
 * checks the transitions, throwing at the first broken rule. Animators rely on the result: there
 * is a state to start with, and the names in transitions and speeds exist. The targets are
 * gathered from the tracks of all states, so that tracks of different states that change the same
 * property share one place.
 */
#include "engine/animation/AnimatorController.h"

#include "engine/registry/Json.h"

namespace GantryEngine {

namespace {

// A key {0.2, 1.2} gives 1.2 for all three parts. Prepare admits only keys of two or four numbers,
// so the indices are in range.
Vector3 ReadValue(const std::vector<float>& key) {
  return key.size() == 2 ? Vector3::one * key[1] : Vector3{key[1], key[2], key[3]};
}

}  // namespace

// Looks for the first key later than the time. Before the first key and from the last one on, that
// key's value holds. Between keys at 1 and 3 seconds, a time of 1.5 hands 0.25 to the ease. There
// must be at least one key, which Prepare ensures.
Vector3 AnimationTrack::Evaluate(float time) const {
  const auto next =
      std::ranges::upper_bound(keys, time, {}, [](const std::vector<float>& key) { return key[0]; });
  if (next == keys.begin()) return ReadValue(keys.front());
  if (next == keys.end()) return ReadValue(keys.back());
  const Vector3 from = ReadValue(next[-1]), to = ReadValue(*next);
  return from + (to - from) * Ease(ease, (time - next[-1][0]) / ((*next)[0] - next[-1][0]));
}

AnimatorController::AnimatorController(std::string controllerName, std::string_view json)
    : name(std::move(controllerName)) {
  FillFromJson(json, *this);
  if (states.empty()) throw Solvane::FormatException("An animator's controller has no states");
  for (auto& [key, state] : states) Prepare(state);
  for (const AnimationTransition& transition : transitions) Check(transition);
}

// Checks a state, links its tracks to the shared targets and works out a length that was left
// open.
void AnimatorController::Prepare(AnimationState& state) {
  float end = 0;
  for (AnimationTrack& track : state.tracks) {
    if (track.keys.empty()) throw Solvane::FormatException("A track has no keys");
    for (const auto& key : track.keys)
      if (key.size() != 2 && key.size() != 4)
        throw Solvane::FormatException("A key is not a time with one or three numbers");
    // Equal times are refused too, so a time has one value. The binary search in Evaluate needs
    // this order.
    const auto later = [](const auto& key, const auto& next) { return key[0] >= next[0]; };
    if (std::ranges::adjacent_find(track.keys, later) != track.keys.end())
      throw Solvane::FormatException("The keys of a track are not in the order of their times");
    end = std::max(end, track.keys.back()[0]);

    const Target target{track.node, track.value};
    const auto place = std::ranges::find(targets, target);
    // For a new target, place is the end, so the index is the list's size before the push: with
    // two targets there, the third gets 2. It must be computed first, since push_back can
    // invalidate place.
    track.target = int(place - targets.begin());
    if (place == targets.end()) targets.push_back(target);
  }
  for (const AnimationEvent& event : state.events) end = std::max(end, event.time);
  // A length from the file wins, even over later keys. Otherwise a last key at 0.5 and an event at
  // 0.7 give 0.7. With neither keys nor events the length stays 0, and the animator then does not
  // loop the state.
  if (state.length <= 0) state.length = end;
  if (!state.speed.empty() && parameters.Find(state.speed) == nullptr)
    throw Solvane::FormatException("A state's speed is no parameter: " + state.speed);
}

// The animator uses what it finds by these names without a test, so an unknown one has to fail
// here, while loading.
void AnimatorController::Check(const AnimationTransition& transition) const {
  if (states.Find(transition.to) == nullptr ||
      (!transition.from.empty() && states.Find(transition.from) == nullptr))
    throw Solvane::FormatException("A transition names an unknown state: " + transition.from + " to " +
                                   transition.to);
  for (const auto& [parameter, value] : transition.when)
    if (parameters.Find(parameter) == nullptr)
      throw Solvane::FormatException("A transition names an unknown parameter: " + parameter);
}

void AnimatorParameter::Describe(Class<AnimatorParameter>& c) {
  c.Field<&AnimatorParameter::kind>("kind").Field<&AnimatorParameter::value>("value");
}

// The target is not described, because Prepare computes it and a file has no say in it.
void AnimationTrack::Describe(Class<AnimationTrack>& c) {
  c.Field<&AnimationTrack::node>("node").Field<&AnimationTrack::value>("value");
  c.Field<&AnimationTrack::ease>("ease").Field<&AnimationTrack::keys>("keys");
}

void AnimationEvent::Describe(Class<AnimationEvent>& c) {
  c.Field<&AnimationEvent::time>("time").Field<&AnimationEvent::call>("call").Field<&AnimationEvent::text>(
      "text");
}

void AnimationState::Describe(Class<AnimationState>& c) {
  c.Field<&AnimationState::loop>("loop")
      .Field<&AnimationState::length>("length")
      .Field<&AnimationState::speed>("speed");
  c.Field<&AnimationState::tracks>("tracks").Field<&AnimationState::events>("events");
}

void AnimationTransition::Describe(Class<AnimationTransition>& c) {
  c.Field<&AnimationTransition::from>("from").Field<&AnimationTransition::to>("to");
  c.Field<&AnimationTransition::when>("when").Field<&AnimationTransition::atEnd>("atEnd");
  c.Field<&AnimationTransition::fade>("fade");
}

// The targets are left out here as well, since they come from the tracks.
void AnimatorController::Describe(Class<AnimatorController>& c) {
  c.Name("GantryEngine.AnimatorController").Field<&AnimatorController::parameters>("parameters");
  c.Field<&AnimatorController::states>("states").Field<&AnimatorController::transitions>("transitions");
}

}  // namespace GantryEngine
