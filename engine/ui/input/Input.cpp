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
  while (!waiting.empty() && !pointer.pressed && !pointer.released)
    if (Take(waiting.front())) waiting.pop_front();
  if (eventSystem) eventSystem->Update();
}

bool Input::Take(const WindowEvent& event) {
  using enum WindowEvent::Kind;
  const bool counts = pointer.held ? event.pointer == finger : !event.touch;
  switch (event.kind) {
    case PointerDown: return event.pointer < 0 || Press(event);
    case PointerMove:
      if (PressWithWaitingFinger(event)) return false;
      if (!counts) break;
      pointer.position = event.position;
      pointer.present = true;
      break;
    case PointerUp:
      if (event.touch) waitingFingers.erase(event.pointer);
      if (!pointer.held || !counts) break;
      pointer.position = event.position;
      Release();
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
      waitingFingers.clear();
      if (pointer.held) Release(true);
      break;
    default: break;
  }
  return true;
}

bool Input::Press(const WindowEvent& event) {
  if (pointer.held) {
    if (eventSystem && eventSystem->Dragging()) {
      if (event.touch) waitingFingers[event.pointer] = event.position;
      return true;
    }
    constexpr double RESTING_SECONDS = 0.3;
    Release(GetTime().GetUnscaledTime() - pressTime >= RESTING_SECONDS);
    return false;
  }
  finger = event.pointer;
  pressTime = GetTime().GetUnscaledTime();
  touch = event.touch;
  pointer.position = event.position;
  pointer.present = pointer.held = pointer.pressed = true;
  return true;
}

bool Input::PressWithWaitingFinger(const WindowEvent& move) {
  const auto found = waitingFingers.find(move.pointer);
  if (pointer.held || !move.touch || !eventSystem || found == waitingFingers.end()) return false;
  const Vector2 start = found->second;
  if ((move.position - start).GetMagnitude() <= float(eventSystem->pixelDragThreshold)) return false;
  waitingFingers.erase(found);
  return Press({.kind = move.kind, .pointer = move.pointer, .touch = true, .position = start});
}

void Input::Release(bool cancelled) {
  pointer.cancelled = cancelled;
  pointer.held = false;
  pointer.released = true;
}

}  // namespace GantryEngine
