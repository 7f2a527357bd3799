#include "engine/ui/input/Input.h"

#include "engine/panels/Panels.h"
#include "engine/scene/Host.h"
#include "engine/ui/input/EventSystem.h"

namespace GantryEngine {

void AddInput(Host& host, Window& window) {
  Input& input = host.Add(std::make_unique<Input>(window));
  host.AddToFrame(FrameStep::Input, [&host, &input] { input.Update(host); });
}

void Input::Update(Host& host) {
  using enum WindowEvent::Kind;
  for (WindowEvent& event : window.TakeEvents()) {
    if (event.kind == Pause || event.kind == Resume) host.SetPaused(event.kind == Pause);
    if (event.kind == Quit)
      host.Quit();
    else if (currentService<Panels> == nullptr || !GetPanels().Take(event))
      waiting.push_back(std::move(event));
  }

  if (pointer.released && touch) pointer.present = false;
  pointer.pressed = pointer.released = pointer.cancelled = false;
  pointer.scroll = {};
  pressedKeys.clear();
  typed.clear();
  // In steps, or what is dragged would leap.
  const Vector2 step = missed.GetMagnitude() < 1 ? missed : missed / 2;
  pointer.position += step;
  missed -= step;
  TakeTurns();
  while (!pointer.pressed && !pointer.released && !waiting.empty()) {
    Take(waiting.front());
    waiting.pop_front();
    if (!pointer.released && (leader == nullptr || leader->lifted)) TakeTurns();
  }
  if (eventSystem) eventSystem->Update();
}

void Input::Take(const WindowEvent& event) {
  using enum WindowEvent::Kind;
  Finger* const finger = FindFinger(event);
  const double now = GetTime().GetUnscaledTime();
  switch (event.kind) {
    case PointerDown:
      if (event.pointer < 0) break;
      if (finger != nullptr) {  // the system has kept its release from us
        finger->lifted = now;
        finger->plan = Plan::None;
        if (finger == followed) Release(true);
      }
      fingers.push_back({.id = event.pointer,
                         .touch = event.touch,
                         .pressTime = now,
                         .under = EventSystem::GetNodeAt(event.position),
                         .start = event.position,
                         .position = event.position});
      break;
    case PointerMove:
    case PointerUp:
      if (finger != nullptr) {
        if (finger == followed) pointer.position += event.position - finger->position;
        finger->steps.push_back({now, finger->position});
        finger->position = event.position;
        if (event.kind == PointerUp) finger->lifted = now;
      } else if (!event.touch && !pointer.held) {
        pointer.position = event.position;
        pointer.present = true;
      }
      break;
    case Scroll: pointer.scroll = pointer.scroll + event.scroll; break;
    case KeyDown:
      if (heldKeys.insert(event.key).second) pressedKeys.insert(event.key);
      typed.push_back(event);
      break;
    case KeyUp: heldKeys.erase(event.key); break;
    case Text: typed.push_back(event); break;
    case Pause:  // in the background, no release would ever arrive
      heldKeys.clear();
      if (pointer.held) Release(true);
      fingers.clear();
      break;
    default: break;
  }
}

Input::Finger* Input::FindFinger(const WindowEvent& event) {
  const auto found = std::ranges::find_if(fingers, [&event](const Finger& finger) {
    return finger.id == event.pointer && finger.touch == event.touch && !finger.lifted;
  });
  return found == fingers.end() ? nullptr : &*found;
}

// --- Turns, by the rules of Input.h ---

namespace {

// The times in these rules, in seconds.
constexpr double TAP_SECONDS = 0.3;     // what lasts longer is no tap
constexpr double RECENT_SECONDS = 0.6;  // what is longer ago doesn't count any more

/// Fingers are judged as of the last frame, since this one's events are yet to come.
double GetLastFrameTime() { return GetTime().GetUnscaledTime() - GetTime().GetUnscaledDeltaTime(); }

}  // namespace

bool Input::Finger::HasGone(float pixels, double seconds) {
  const double now = GetLastFrameTime();
  while (!steps.empty() && now - steps.front().time >= RECENT_SECONDS) steps.pop_front();
  return std::ranges::any_of(steps, [&](const Step& step) {
    return now - step.time < seconds && Vector2::Distance(step.from, position) >= pixels;
  });
}

double Input::Finger::GetAge() const { return lifted.value_or(GetLastFrameTime()) - pressTime; }

bool Input::HasMovedFar(const Finger& finger) const {
  return Vector2::Distance(finger.start, finger.position) > float(eventSystem->pixelDragThreshold);
}

void Input::TakeTurns() {
  std::erase_if(fingers, [this](const Finger& finger) {
    return finger.lifted && finger.plan == Plan::None && &finger != leader && &finger != followed;
  });
  if (eventSystem && eventSystem->Dragging()) dragTime = GetTime().GetUnscaledTime();
  for (Finger& finger : fingers)
    if (eventSystem && &finger != leader) MakePlan(finger);

  if (leader != nullptr && !followed->Moves()) {  // rule 4: another one may go on with the drag
    const auto helper = std::ranges::find_if(fingers, [this](Finger& finger) {
      return finger.Moves() && eventSystem && eventSystem->CanJoinDrag(finger.under) && HasMovedFar(finger);
    });
    if (helper != fingers.end())
      followed = &*helper;
    else if (leader->lifted || followed->lifted)
      return Release();
  }

  const auto next = std::ranges::find_if(fingers, [this](const Finger& finger) {
    // A press that came during a drag may yet be a tap, but holds nothing.
    const bool waits = !finger.lifted && finger.pressTime < dragTime;
    return finger.plan == Plan::Drag || (finger.plan == Plan::Press && !waits);
  });
  if (next == fingers.end() || !MakesRoomFor(*next)) return;
  // Whoever had the turn loses it in this frame, so that the next one is not late.
  if (eventSystem) eventSystem->Cancel();
  Press(*next);
}

void Input::MakePlan(Finger& finger) {
  const bool taps = finger.plan == Plan::Press && !HasMovedFar(finger) &&
                    eventSystem->CanTapInDrag(finger.under) && !followed->HasGone(20, TAP_SECONDS);
  const bool joins = !taps && eventSystem->CanJoinDrag(finger.under);
  // Where it rests, its next way begins, on what lies there by then, unless that is only dragged past it. A
  // slow finger may go on with its list, but a thumb that creeps over a card doesn't pick it up.
  if (finger.plan == Plan::None && !finger.Moves()) {
    const bool rests = joins || !finger.Moves(25, RECENT_SECONDS);
    if (rests || EventSystem::CanCarry(finger.under)) finger.start = finger.position;
    if (rests && !eventSystem->Dragging()) finger.under = EventSystem::GetNodeAt(finger.start);
  }
  const bool tooLate = finger.lifted && GetLastFrameTime() - *finger.lifted > RECENT_SECONDS;  // rule 1
  const bool covered = finger.plan == Plan::Press && EventSystem::GetNodeAt(finger.start) != finger.under;
  if (tooLate || covered || joins) {
    finger.plan = Plan::None;
  } else if (HasMovedFar(finger) && eventSystem->CanDrag(finger.under, finger.position - finger.start)) {
    finger.plan = Plan::Drag;
  } else if (finger.pressTime < dragTime) {  // rule 3
    const bool tooEarly = finger.lifted && eventSystem->Dragging() && !MakesRoomFor(finger);
    if (tooEarly || finger.GetAge() >= TAP_SECONDS) finger.plan = Plan::None;
  }
}

bool Input::MakesRoomFor(const Finger& next) const {
  if (leader == nullptr || followed->lifted) return true;
  if (missed != Vector2{}) return false;  // it may yet drag
  if (eventSystem && eventSystem->Dragging()) return !followed->Moves() && !eventSystem->drops;  // rule 3
  // Rule 2:
  return next.plan == Plan::Drag || leader->GetAge() >= (next.lifted ? TAP_SECONDS : RECENT_SECONDS);
}

void Input::Press(Finger& finger) {
  finger.plan = Plan::None;
  missed = finger.position - finger.start;
  pointer.position = finger.start;
  EndTurn();
  leader = followed = &finger;
  pointer.present = pointer.held = pointer.pressed = true;
  touch = finger.touch;
}

void Input::EndTurn() {
  for (Finger* finger : {leader, followed})
    if (finger != nullptr) finger->start = finger->position;
  leader = followed = nullptr;
}

void Input::Release(bool cancelled) {
  EndTurn();
  pointer.position += std::exchange(missed, {});
  pointer.cancelled = cancelled;
  pointer.held = false;
  pointer.released = true;
}

}  // namespace GantryEngine
