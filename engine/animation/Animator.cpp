/*
 * Plays the states of a controller over time. An advance moves the current state and, during a
 * fade, the next one, and gathers the events that they pass. Without a fade it may take one
 * transition; then it writes the blended tracks to the nodes and raises the events. States are
 * held as pointers into the controller, so they must be reset whenever it changes. Triggers set
 * during a fade wait until it is over.
 */
#include "engine/animation/Animator.h"

#include "engine/animation/Animation.h"
#include "engine/registry/Class.h"
#include "engine/scene/Log.h"
#include "engine/scene/SceneNode.h"

namespace GantryEngine {

// Rest must come before the change, while the nodes still belong to the old targets, and Reset
// after it, as it reads the new controller.
void Animator::SetController(Ref<AnimatorController> value) {
  Rest();
  controller = value;
  Reset();
}

// The parameters are copied, so animators that share a controller each set their own. There is a
// first state to point at, because the controller's constructor refuses to have none.
void Animator::Reset() {
  parameters = controller ? controller->parameters : OrderedMap<AnimatorParameter>();
  current = {controller ? &*controller->states.begin() : nullptr};
  next = {};
}

void Animator::Rest() {
  for (AnimatedNode& node : nodes) node.Rest();
  nodes.clear();  // they may be others next time
}

void Animator::OnEnable() { GetService<Animation>().animators.push_back(this); }

void Animator::OnDisable() {
  std::erase(GetService<Animation>().animators, Ref<Animator>(this));
  Rest();
  Reset();
}

void Animator::Set(std::string_view parameter, float value) {
  if (AnimatorParameter* found = parameters.Find(parameter)) found->value = value;
}

const Animator::State* Animator::Find(std::string_view state) const {
  if (!controller) return nullptr;
  const auto& states = controller->states;
  const auto found = std::ranges::find(states, state, &State::first);
  return found == states.end() ? nullptr : &*found;
}

// Speed 1 is for a state that names no parameter; the controller rejects names that it does not
// know.
float Animator::GetSpeed(const State& state) const {
  const AnimatorParameter* speed = parameters.Find(state.second.speed);
  return speed == nullptr ? 1 : speed->value;
}

void Animator::Play(std::string_view name, float start) {
  const State* state = Find(name);
  if (state == nullptr) return;
  // The events before the start are skipped, but one exactly at it is still called, since moved is
  // false. In a state of 2 seconds, a start of 0.5 skips those before second 1.
  current = {state, start * state->second.length};
  next = {};
}

// The fraction is of the length at the present speed: 0.25 of a state of 2 seconds at speed 2
// fades for 0.25 seconds. At speed 0 that length is 0, so the switch is immediate.
void Animator::CrossFade(std::string_view name, float part) {
  if (const State* state = Find(name)) FadeTo(state, part * GetCurrentStateLength());
}

// Only a positive length starts a fade, because Show divides by it.
void Animator::FadeTo(const State* state, float seconds) {
  if (seconds <= 0) {
    current = {state};
    next = {};
  } else {
    next = {state};
    fadeTime = 0;
    fadeLength = seconds;
  }
}

std::string_view Animator::GetCurrentState() const {
  return controller ? current.state->first : std::string_view();
}

float Animator::GetCurrentStateLength() const {
  if (!controller) return 0;
  const float speed = GetSpeed(*current.state);
  return speed > 0 ? current.state->second.length / speed : 0;
}

void Animator::Advance(float seconds) {
  if (stopped || !controller) return;
  // Holds copies, so the events outlast a handler that replaces the controller.
  std::vector<AnimationEvent> events;
  Move(current, seconds, events);
  if (next.state != nullptr) {
    Move(next, seconds, events);
    fadeTime += seconds;
    // The new state keeps its time and marks, as it has been playing since the fade began.
    if (fadeTime >= fadeLength) current = std::exchange(next, {});
  } else {
    // Comes after the move, so that a state that ended in this very frame can be left at once.
    TakeTransition();
  }
  Show();
  // Last, since a handler may do anything to this animator.
  const Ref<Animator> self = this;
  for (const AnimationEvent& event : events)
    if (self && ActiveAndEnabled()) Raise(event);
}

// Collects the events after the old time up to the new one, unrolling loops into passes. In a loop
// of 1 second, going from 0.9 to 1.3 calls an event at 0.95 in the first pass and one at 0.2 in
// the second, where it counts as 1.2. The time is then stored as 0.3.
void Animator::Move(Playing& playing, float seconds, std::vector<AnimationEvent>& events) const {
  const AnimationState& state = playing.state->second;
  const float end = playing.time + seconds * GetSpeed(*playing.state);
  // A loop without a length would never get out of the passes below.
  const bool loops = state.loop && state.length > 0;
  for (float pass = 0; pass <= end; pass += state.length) {
    for (const AnimationEvent& event : state.events) {
      const float time = pass + event.time;
      // The event exactly at the old time was called by the move that reached it, unless this is
      // the first move.
      const bool called = playing.moved ? time <= playing.time : time < playing.time;
      if (!called && time <= end) events.push_back(event);
    }
    if (!loops) break;
  }
  playing.moved = true;
  // Stays set while a loop goes on, although the time wraps around.
  playing.ended = playing.ended || end >= state.length;
  playing.time = loops ? std::fmod(end, state.length) : end;
}

// Takes the first transition that leaves the current state and fits, so their order in the
// controller is their priority.
void Animator::TakeTransition() {
  const auto& transitions = controller->transitions;
  const auto leaves = [this](const AnimationTransition& transition) {
    return transition.from.empty() ? transition.to != current.state->first
                                   : transition.from == current.state->first;
  };
  for (const AnimationTransition& transition : transitions) {
    if (!leaves(transition) || !Fits(transition)) continue;
    // Uses up the triggers that this transition asked for, so that they cannot start another.
    // Other kinds of parameters keep their values.
    for (const auto& [name, value] : transition.when)
      if (AnimatorParameter& used = *parameters.Find(name); used.kind == AnimatorParameter::Kind::Trigger)
        used.value = 0;
    FadeTo(Find(transition.to), transition.fade);
    return;
  }
  // No transition was taken. A trigger that none of those leaving this state asks for is cleared,
  // or it would go off later in some other state. One that is asked for stays set, for instance
  // until the state has ended.
  for (auto& [name, parameter] : parameters) {
    const auto needed = [&, &name = name](const AnimationTransition& transition) {
      return leaves(transition) && transition.when.Find(name) != nullptr;
    };
    if (parameter.kind == AnimatorParameter::Kind::Trigger && std::ranges::none_of(transitions, needed))
      parameter.value = 0;
  }
}

// The values must be exactly equal. Without conditions only atEnd counts. The lookup needs no
// test, as the controller has checked the names.
bool Animator::Fits(const AnimationTransition& transition) const {
  if (transition.atEnd && !current.ended) return false;
  return std::ranges::all_of(transition.when, [this](const auto& wanted) {
    return parameters.Find(wanted.first)->value == wanted.second;
  });
}

void Animator::Show() {
  const auto& targets = controller->targets;
  // Looks the nodes up on the first show after a Rest, which drops them.
  if (nodes.empty())
    for (const auto& target : targets) nodes.emplace_back(GetTransform(), target);

  // Starts with the neutral difference for every target, because a state need not have a track for
  // each. What only another state animates thus returns to its rest.
  const auto differences = [&](const Playing& playing) {
    std::vector<Vector3> result;
    for (const auto& target : targets) result.push_back(AnimatedNode::Nothing(target.value));
    for (const AnimationTrack& track : playing.state->second.tracks)
      result[std::size_t(track.target)] = track.Evaluate(playing.time);
    return result;
  };
  std::vector<Vector3> shown = differences(current);
  // At 0.1 seconds into a fade of 0.4, each difference lies a quarter of the way to the coming
  // state's.
  if (next.state != nullptr) {
    const std::vector<Vector3> coming = differences(next);
    for (std::size_t i = 0; i < shown.size(); ++i)
      shown[i] = Vector3::Lerp(shown[i], coming[i], fadeTime / fadeLength);
  }
  for (std::size_t i = 0; i < shown.size(); ++i) nodes[i].Show(shown[i]);
}

// Every component that has the method is called, not just the first. A component may be gone by
// its turn, since an earlier handler can destroy it.
void Animator::Raise(const AnimationEvent& event) {
  bool answered = false;
  for (const auto& component : GetNode().GetComponents<Component>()) {
    if (!component) continue;
    const Value receiver(component);
    const Method* method = receiver.GetType()->FindMethod(event.call);
    if (method == nullptr) continue;
    answered = true;
    GetLog().Guard(component.Get(), [&] { method->Call(receiver, event.text); });
  }
  if (!answered && unansweredEvents.insert(event.call).second)
    GetLog().Warning("No component of " + GetNode().GetName() + " answers the animation event " + event.call);
}

void Animator::Describe(Class<Animator>& c) {
  c.Name("GantryEngine.Animator").Extends<Component>();
  c.Property<&Animator::GetController, &Animator::SetController>("controller").Authored();
}

}  // namespace GantryEngine
