#pragma once

// What an animator can play, as a JSON file:
//
//   {
//     "parameters": {"attack": {"kind": "Trigger"}, "haste": {"kind": "Float", "value": 1}},
//     "states": {                                                // the first one plays from the start
//       "Idle": {"loop": true, "tracks": [
//         {"node": "Body", "value": "Position", "keys": [[0, 0, 0, 0], [1, 0, 0.1, 0], [2, 0, 0, 0]]}]},
//       "Attack": {"speed": "haste", "events": [{"time": 0.1, "call": "PlaySound", "text": "attack"}],
//         "tracks": [{"value": "Scale", "ease": "BackOut", "keys": [[0, 1], [0.2, 1.2], [0.5, 1]]}]}
//     },
//     "transitions": [
//       {"to": "Attack", "when": {"attack": 1}, "fade": 0.1},    // from any other state
//       {"from": "Attack", "to": "Idle", "atEnd": true, "fade": 0.2}
//     ]
//   }
//
// Tracks tell how a node differs from how it rests: they move and turn it from there, and multiply its scale,
// colour and alpha. So one controller serves many nodes, and code may move an animated node all the while.

#include <string>
#include <vector>

#include "engine/animation/Ease.h"
#include "engine/math/Vector.h"
#include "engine/registry/Value.h"

namespace GantryEngine {

struct AnimatorParameter {
  enum class Kind { Bool, Trigger, Integer, Float };

  Kind kind = Kind::Bool;
  float value = 0;  // 1 for a truth value that holds and a trigger that is set

  static void Describe(Class<AnimatorParameter>& c);
};
constexpr auto EnumTable(AnimatorParameter::Kind) {
  using enum AnimatorParameter::Kind;
  return Solvane::EnumMembers<AnimatorParameter::Kind>(
      {{"Bool", Bool}, {"Trigger", Trigger}, {"Integer", Integer}, {"Float", Float}});
}

enum class AnimatedValue { Position, Rotation, Scale, Color, Alpha };
constexpr auto EnumTable(AnimatedValue) {
  using enum AnimatedValue;
  return Solvane::EnumMembers<AnimatedValue>(
      {{"Position", Position}, {"Rotation", Rotation}, {"Scale", Scale}, {"Color", Color}, {"Alpha", Alpha}});
}

struct AnimationTrack {
  std::string node;  // a path of names below the animator's node; empty is that node itself
  AnimatedValue value = AnimatedValue::Position;
  EaseType ease = EaseType::SineInOut;   // from key to key
  std::vector<std::vector<float>> keys;  // seconds, then the value: x, y, z, or one number for all three

  int target = 0;  // the controller's: what it changes

  Vector3 Evaluate(float time) const;

  static void Describe(Class<AnimationTrack>& c);
};

/// Calls a method of the components on the animator's node.
struct AnimationEvent {
  float time = 0;
  std::string call;
  std::string text;

  static void Describe(Class<AnimationEvent>& c);
};

struct AnimationState {
  bool loop = false;
  float length = 0;   // seconds; 0 is up to the last key or event
  std::string speed;  // a parameter that its time is multiplied by
  std::vector<AnimationTrack> tracks;
  std::vector<AnimationEvent> events;

  static void Describe(Class<AnimationState>& c);
};

struct AnimationTransition {
  std::string from;  // empty is any state but the target
  std::string to;
  OrderedMap<float> when;  // all these parameters have these values; 1 and 0 are true and false
  bool atEnd = false;      // not before the state was played to its end
  float fade = 0;          // seconds

  static void Describe(Class<AnimationTransition>& c);
};

class AnimatorController final : public Object {
public:
  /// A property of a node that tracks animate.
  struct Target {
    std::string node;
    AnimatedValue value;
    friend bool operator==(const Target&, const Target&) = default;
  };

  /// Parses a controller. An invalid text raises a FormatException.
  AnimatorController(std::string name, std::string_view json);

  std::string ToString() const override { return name; }

  OrderedMap<AnimatorParameter> parameters;
  OrderedMap<AnimationState> states;
  std::vector<AnimationTransition> transitions;
  std::vector<Target> targets;

  static void Describe(Class<AnimatorController>& c);

private:
  void Prepare(AnimationState& state);
  void Check(const AnimationTransition& transition) const;

  std::string name;
};

}  // namespace GantryEngine
