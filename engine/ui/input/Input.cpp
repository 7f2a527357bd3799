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
  switch (event.kind) {
    case PointerDown:
      if (event.pointer < 0) break;
      if (finger != nullptr) {  // the system has kept its release from us
        finger->lifted = true;
        if (finger == leader) Release(true);
      }
      fingers.push_back({.id = event.pointer,
                         .touch = event.touch,
                         .pressTime = GetTime().GetUnscaledTime(),
                         .start = event.position,
                         .position = event.position,
                         .under = eventSystem ? EventSystem::GetNodeAt(event.position) : nullptr,
                         .passed = event.position});
      break;
    case PointerMove:
    case PointerUp:
      if (finger != nullptr) {
        if (finger == leader) pointer.position += event.position - finger->position;
        finger->MoveTo(event.position, GetDragThreshold() / 5);
        finger->lifted = event.kind == PointerUp;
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

// --- Turns ---

void Input::Finger::MoveTo(Vector2 place, float tremble) {
  position = place;
  if (Vector2::Distance(passed, position) <= tremble) return;
  passed = position;
  moveTime = GetTime().GetUnscaledTime();
}

bool Input::Finger::Moves() const { return !lifted && GetTime().GetUnscaledTime() - moveTime < 0.1; }
double Input::Finger::GetAge() const { return GetTime().GetUnscaledTime() - pressTime; }

float Input::GetDragThreshold() const { return eventSystem ? float(eventSystem->pixelDragThreshold) : 0; }
bool Input::HasMovedFar(const Finger& finger) const {
  return Vector2::Distance(finger.start, finger.position) > GetDragThreshold();
}

void Input::TakeTurns() {
  for (Finger& finger : fingers)
    if (!finger.hasTurn) Watch(finger);

  if (leader != nullptr && !leader->Moves()) {
    leader = FindLeader();
    if (leader == nullptr) return Release();
  }

  const auto waits = [](const Finger& finger) { return finger.taps || finger.drags; };
  std::erase_if(fingers,
                [&](const Finger& finger) { return finger.lifted && &finger != leader && !waits(finger); });
  const auto next = std::ranges::find_if(fingers, waits);
  if (next == fingers.end()) return;
  if (leader != nullptr) {
    // What the pointer has yet to make up for may become a drag, too.
    const bool dragging = missed != Vector2{} || (eventSystem && eventSystem->Dragging());
    const double patience = next->drags ? 0 : next->lifted ? 0.3 : 0.6;  // seconds
    if (dragging || leader->GetAge() < patience) return;
  }
  // By now a popup may lie where it came down.
  if (eventSystem && !next->drags && EventSystem::GetNodeAt(next->start) != next->under) {
    next->taps = false;
    return;
  }
  // Whoever had the turn loses it in this frame, so that the next one is not late.
  if (eventSystem) eventSystem->Cancel();
  Release();
  Press(*next);
}

Input::Finger* Input::FindLeader() {
  for (Finger& finger : fingers)
    if (finger.hasTurn && finger.Moves() && (!finger.joined || HasMovedFar(finger))) return &finger;
  // Whoever has begun the drag may hold it.
  const auto holds = [](const Finger& finger) { return finger.hasTurn && !finger.joined && !finger.lifted; };
  return !leader->lifted && std::ranges::any_of(fingers, holds) ? leader : nullptr;
}

void Input::Watch(Finger& finger) {
  if (!eventSystem) return;
  const bool dragging = eventSystem->Dragging();
  if (dragging && !finger.lifted && eventSystem->CanJoinDrag(finger.under)) {
    finger.hasTurn = finger.joined = true;
    finger.taps = finger.drags = false;
    finger.start = finger.position;
    return;
  }

  const bool moved = HasMovedFar(finger);
  if (moved && eventSystem->CanDrag(finger.under, finger.position - finger.start)) finger.drags = true;
  if (finger.drags) return;
  if (dragging && (finger.lifted || finger.GetAge() >= 0.3)) finger.taps = false;
  if (moved && !finger.taps) finger.lifted = true;  // it drags nothing that appears there later
}

void Input::Press(Finger& finger) {
  finger.hasTurn = true;
  finger.taps = finger.drags = false;
  leader = &finger;
  missed = finger.position - finger.start;
  pointer.position = finger.start;
  pointer.released = false;
  pointer.present = pointer.held = pointer.pressed = true;
  touch = finger.touch;
}

void Input::Release(bool cancelled) {
  leader = nullptr;
  pointer.position += std::exchange(missed, {});
  pointer.cancelled = cancelled;
  pointer.held = false;
  pointer.released = true;
  for (Finger& finger : fingers) {
    const bool goesOn = finger.joined && finger.Moves();  // perhaps to a drag of its own
    if (finger.hasTurn && !goesOn) finger.start = finger.position;
    finger.hasTurn = finger.joined = false;
  }
}

}  // namespace GantryEngine
