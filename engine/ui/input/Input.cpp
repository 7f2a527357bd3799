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
  // A finger that has waited catches up before it moves on, or what it drags would leap.
  const bool late = std::ranges::any_of(
      fingers, [](const Finger& finger) { return finger.hasTurn && finger.followed != finger.position; });
  TakeTurns();
  while (!pointer.pressed && !pointer.released && !late && !waiting.empty()) {
    Take(waiting.front());
    waiting.pop_front();
  }
  Follow();
  if (eventSystem) eventSystem->Update();
}

void Input::Take(const WindowEvent& event) {
  using enum WindowEvent::Kind;
  Finger* const finger = FindFinger(event);
  switch (event.kind) {
    case PointerDown:
      if (event.pointer < 0) break;
      if (finger != nullptr) finger->lifted = true;  // the system has kept that from us
      fingers.push_back({.id = event.pointer,
                         .touch = event.touch,
                         .start = event.position,
                         .position = event.position,
                         .followed = event.position,
                         .passed = event.position,
                         .pressTime = GetTime().GetUnscaledTime(),
                         .moveTime = GetTime().GetUnscaledTime()});
      TakeTurns();
      break;
    case PointerMove:
    case PointerUp:
      if (finger != nullptr) {
        finger->MoveTo(event.position);
        finger->lifted = event.kind == PointerUp;
        if (finger->lifted && finger->hasTurn) TakeTurns();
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
      fingers.clear();
      if (pointer.held) Release(true);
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

void Input::Finger::MoveTo(Vector2 place) {
  constexpr float TREMBLE = 5;  // pixels
  position = place;
  if (Vector2::Distance(passed, position) <= TREMBLE) return;
  passed = position;
  moveTime = GetTime().GetUnscaledTime();
}

bool Input::Finger::Rests() const { return GetTime().GetUnscaledTime() - pressTime >= 0.3; }
bool Input::Finger::Moves() const { return GetTime().GetUnscaledTime() - moveTime < 0.1; }

void Input::TakeTurns() {
  const auto first = std::ranges::find_if(fingers, &Finger::hasTurn);
  for (Finger& finger : fingers) {
    Watch(finger);
    if (first != fingers.end() && Share(*first, finger)) finger.hasTurn = true;
  }
  if (pointer.held && LetGo()) return Release();

  const auto waits = [](const Finger& finger) { return !finger.hasTurn && (finger.taps || finger.drags); };
  const auto next = std::ranges::find_if(fingers, waits);
  if (next != fingers.end() && !pointer.held) return Press(*next);
  if (next != fingers.end() && !first->drags && (next->drags || first->Rests())) Release(true);
}

void Input::Watch(Finger& finger) {
  if (!eventSystem) return;
  const Ref<SceneNode> dragged = eventSystem->GetDragged();
  const Vector2 way = finger.position - finger.start;
  const bool moved = way.GetMagnitude() > float(eventSystem->pixelDragThreshold);
  finger.drags = (finger.hasTurn && dragged) || (moved && EventSystem::FindDragged(finger.start, way));
  if (finger.hasTurn || finger.drags) return;
  if (finger.lifted ? bool(dragged) : finger.Rests()) finger.taps = false;
  if (moved && !finger.taps) finger.start = finger.position;  // it still rests, though elsewhere
}

bool Input::Share(const Finger& first, const Finger& other) const {
  if (!eventSystem || other.lifted) return false;
  const Ref<SceneNode> dragged = eventSystem->GetDragged();
  if (!dragged && !other.drags) return false;
  const Vector2 way = dragged ? eventSystem->GetDragDirection() : other.position - other.start;
  const Ref<SceneNode> taker = EventSystem::FindDragged(other.start, way);
  return taker && taker == (dragged ? dragged : EventSystem::FindDragged(first.start, way));
}

void Input::Press(Finger& finger) {
  finger.hasTurn = true;
  pointer.position = finger.followed = finger.start;
  pointer.present = pointer.held = pointer.pressed = true;
  touch = finger.touch;
}

const Input::Finger* Input::GetLeader() const {
  const Finger* first = nullptr;
  for (const Finger& finger : fingers) {
    if (!finger.hasTurn) continue;
    if (finger.Moves()) return &finger;
    if (first == nullptr) first = &finger;
  }
  return first;
}

bool Input::LetGo() const {
  const Finger* const leader = GetLeader();
  return leader != nullptr && leader->lifted && std::ranges::none_of(fingers, [](const Finger& finger) {
           return finger.hasTurn && !finger.lifted && finger.Moves();
         });
}

void Input::Release(bool cancelled) {
  pointer.cancelled = cancelled;
  pointer.held = false;
  pointer.released = true;
}

void Input::Follow() {
  if (pointer.pressed) return;
  if (const Finger* const leader = GetLeader()) pointer.position += leader->position - leader->followed;
  for (Finger& finger : fingers) finger.followed = finger.position;

  std::erase_if(fingers, [](const Finger& finger) {
    return finger.lifted && (finger.hasTurn || (!finger.taps && !finger.drags));
  });
  if (!pointer.released) return;
  for (Finger& finger : fingers) {
    if (!std::exchange(finger.hasTurn, false)) continue;
    finger.taps = false;
    if (!pointer.cancelled) finger.start = finger.position;  // what it has dragged is done
  }
}

}  // namespace GantryEngine
