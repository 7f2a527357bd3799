#include "engine/ui/input/EventSystem.h"

#include "engine/registry/Class.h"
#include "engine/scene/Log.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/input/EventTrigger.h"
#include "engine/ui/input/Input.h"

namespace GantryEngine {

// --- Who gets an event ---

namespace {

template <class H>
bool HandledBy(const Component& component) {
  if (!component.ActiveAndEnabled() || dynamic_cast<const H*>(&component) == nullptr) return false;
  const auto* trigger = dynamic_cast<const EventTrigger*>(&component);
  return trigger == nullptr || trigger->Handles(H::KIND);
}

template <class H>
bool Handles(const SceneNode& node) {
  return std::ranges::any_of(node.GetComponents(),
                             [](const auto& component) { return HandledBy<H>(*component); });
}

template <class H>
std::vector<Ref<H>> GetHandlers(const SceneNode& node) {
  std::vector<Ref<H>> found;
  for (const auto& component : node.GetComponents())
    if (HandledBy<H>(*component)) found.push_back(Ref<Component>(component.get()).template As<H>());
  return found;
}

Ref<SceneNode> IfInteractable(SceneNode* node) {
  return node != nullptr && CanvasGroup::Interactable(*node) ? node : nullptr;
}

/// The nearest node that meets a condition, from one upwards.
template <class F>
SceneNode* FindAbove(const Ref<SceneNode>& from, F condition) {
  const Transform* place = from ? &from->GetTransform() : nullptr;
  while (place != nullptr && !condition(place->GetNode())) place = place->GetParent();
  return place == nullptr ? nullptr : &place->GetNode();
}

/// The nearest node that handles events of one kind. When that is not interactable there is none: the event
/// doesn't go past it.
template <class H>
Ref<SceneNode> FindHandler(const Ref<SceneNode>& from) {
  return IfInteractable(FindAbove(from, Handles<H>));
}

/// The nearest node whose drag handlers all want a drag in this direction.
Ref<SceneNode> FindDragHandler(const Ref<SceneNode>& from, Vector2 direction) {
  return IfInteractable(FindAbove(from, [direction](const SceneNode& node) {
    const auto handlers = GetHandlers<DragHandler>(node);
    return !handlers.empty() && std::ranges::all_of(handlers, [direction](const Ref<DragHandler>& handler) {
      return handler->TakesDrag(direction);
    });
  }));
}

/// What a tap is for: the parent of the node that takes it, since a switch is two buttons that take turns.
/// None when neither a press nor a click is taken.
Ref<SceneNode> GetPurpose(const Ref<SceneNode>& pressed, const Ref<SceneNode>& clicked) {
  const Ref<SceneNode>& taker = pressed ? pressed : clicked;
  const Transform* parent = taker ? taker->GetTransform().GetParent() : nullptr;
  return parent == nullptr ? nullptr : &parent->GetNode();
}

template <class H>
void Send(const Ref<SceneNode>& node, void (H::*call)(PointerEvent&), PointerEvent& event) {
  if (!node) return;
  for (const Ref<H>& handler : GetHandlers<H>(*node))
    if (handler) GetLog().Guard(node.Get(), [&] { ((*handler).*call)(event); });
}

}  // namespace

// --- One frame ---

void EventSystem::Update() {
  Input& input = GetInput();
  const Input::Pointer& pointer = input.GetPointer();
  PointerEvent event;
  event.position = pointer.position;
  if (!pointer.pressed) {
    event.movement = pointer.position - position;
    event.way = pointer.position - startPosition;
  }
  event.scroll = pointer.scroll;
  event.cancelled = pointer.cancelled;
  position = pointer.position;

  Ref<SceneNode> hit = pointer.present ? GetNodeAt(position) : nullptr;
  if (pointer.pressed) hit = input.leader->under;  // it may have waited, and a popup lie there by now

  if ((pointer.held || pointer.released) && event.movement != Vector2{}) Move(event);
  if (!dragged) Hover(hit, event);
  if (pointer.pressed) Press(hit, event);
  if (pointer.released) Release(hit, event);
  if (event.scroll.y != 0) Send(FindHandler<ScrollHandler>(hit), &ScrollHandler::OnScroll, event);
  Type(input);
}

void EventSystem::Hover(const Ref<SceneNode>& hit, PointerEvent& event) {
  const auto entering = FindHandler<PointerEnterHandler>(hit);
  const auto exiting = FindHandler<PointerExitHandler>(hit);
  if (exited != exiting) Send(std::exchange(exited, exiting), &PointerExitHandler::OnPointerExit, event);
  if (entered == entering) return;
  entered = entering;
  Send(entered, &PointerEnterHandler::OnPointerEnter, event);
}

void EventSystem::Press(const Ref<SceneNode>& hit, PointerEvent& event) {
  start = hit;
  startPosition = event.position;
  withheld = WithholdsPress(hit, event.position);
  pressed = withheld ? nullptr : FindHandler<PointerDownHandler>(hit);
  clicked = withheld ? nullptr : FindHandler<PointerClickHandler>(hit);
  const auto draggable = FindHandler<DragHandler>(hit);
  Send(pressed, &PointerDownHandler::OnPointerDown, event);
  event.used = false;  // only the drag handler's mark takes the click away
  Send(draggable, &DragHandler::OnInitializePotentialDrag, event);
  if (event.used) clicked = nullptr;
}

bool EventSystem::WithholdsPress(const Ref<SceneNode>& from, Vector2 pixel) const {
  constexpr double doubleClick = 0.4;  // seconds
  // As of the last frame, or what a slow one has yet to show could be pressed before anybody sees it.
  const double now = GetTime().GetUnscaledTime() - GetTime().GetUnscaledDeltaTime();
  if (!lastTap || now - lastTap->time >= doubleClick) return false;
  if (Vector2::Distance(lastTap->position, pixel) > float(pixelDragThreshold)) return false;
  return GetPurpose(FindHandler<PointerDownHandler>(from), FindHandler<PointerClickHandler>(from)) !=
         lastTap->purpose;
}

bool EventSystem::Dragging() const {
  return dragged && dragged->ActiveInScene() && CanvasGroup::Interactable(*dragged);
}

Ref<SceneNode> EventSystem::GetNodeAt(Vector2 pixel) {
  const Ref<Graphic> graphic = GetCanvases().GetGraphicAt(pixel);
  return graphic ? &graphic->GetNode() : nullptr;
}

bool EventSystem::CanDrag(const Ref<SceneNode>& from, Vector2 direction) const {
  const Ref<SceneNode> taker = FindDragHandler(from, direction);
  return taker && taker != pressed;
}

bool EventSystem::CanCarry(const Ref<SceneNode>& from) {
  const Ref<SceneNode> held = FindHandler<PointerDownHandler>(from);
  return held && held == FindHandler<DragHandler>(from);
}

bool EventSystem::CanJoinDrag(const Ref<SceneNode>& from) const {
  return dragged && FindDragHandler(from, dragDirection) == dragged;
}

bool EventSystem::CanTapInDrag(const Ref<SceneNode>& from) const {
  const Ref<SceneNode> taker = FindHandler<PointerClickHandler>(from);
  return taker && dragged && taker != dragged && taker->GetTransform().IsChildOf(dragged->GetTransform());
}

void EventSystem::Move(PointerEvent& event) {
  if (!dragged && event.way.GetMagnitude() > float(pixelDragThreshold)) BeginDrag(event);
  Send(IfInteractable(dragged.Get()), &DragHandler::OnDrag, event);
  drops = std::exchange(event.used, false);
}

void EventSystem::BeginDrag(PointerEvent& event) {
  if (std::exchange(withheld, false) && CanCarry(start)) {
    pressed = FindHandler<PointerDownHandler>(start);
    Send(pressed, &PointerDownHandler::OnPointerDown, event);
    event.used = false;  // only a drag's mark counts here
  }
  dragDirection = event.way;
  dragged = FindDragHandler(start, dragDirection);
  // A list also ends the presses of its rows when it refuses a drag across its axis.
  const Ref<SceneNode> taker = dragged ? dragged : FindHandler<DragHandler>(start);
  if (taker && taker != (pressed ? pressed : clicked)) {
    clicked = nullptr;
    Send(std::exchange(pressed, nullptr), &PointerUpHandler::OnPointerUp, event);
  }
  Send(dragged, &DragHandler::OnBeginDrag, event);
}

void EventSystem::Release(const Ref<SceneNode>& hit, PointerEvent& event) {
  const bool clicks = !event.cancelled && clicked && FindHandler<PointerClickHandler>(hit) == clicked;
  const auto typedInto = focused.As<Component>();
  const auto misses = [&typedInto](const Ref<SceneNode>& node) {
    return !node || !node->GetTransform().IsChildOf(typedInto->GetTransform());
  };
  const bool taps = !dragged && !withheld && !event.cancelled;
  // Whoever marks the text may let go beside it.
  const bool elsewhere = taps && typedInto && misses(start) && misses(hit);
  const Ref<SceneNode> purpose = GetPurpose(pressed, clicked);
  const bool strays = event.way.GetMagnitude() > float(pixelDragThreshold);
  if (taps && !strays && (purpose || elsewhere))  // what does nothing lays nothing open
    lastTap = {purpose, event.position, GetTime().GetUnscaledTime()};

  Send(std::exchange(pressed, nullptr), &PointerUpHandler::OnPointerUp, event);
  if (clicks) Send(IfInteractable(clicked.Get()), &PointerClickHandler::OnPointerClick, event);
  // Not at the press: the on-screen keyboard would close, and what made room for it would move from under the
  // finger.
  if (elsewhere && focused.As<Component>() == typedInto) SetFocused(nullptr);
  Send(std::exchange(dragged, nullptr), &DragHandler::OnEndDrag, event);
  start = clicked = nullptr;
  withheld = false;
}

void EventSystem::Cancel() {
  PointerEvent event{.position = position, .cancelled = true};
  Release(nullptr, event);
}

// --- The keyboard ---

void EventSystem::SetFocused(Ref<KeyboardHandler> value) {
  Window& window = GetInput().window;
  // Also for what has the focus already: the player may have closed the keyboard.
  value ? window.StartTextInput() : window.StopTextInput();
  if (value == focused) return;
  const Ref<KeyboardHandler> former = std::exchange(focused, value);
  if (former) former->OnFocusChanged(false);
  if (value) value->OnFocusChanged(true);
}

void EventSystem::Type(Input& input) {
  for (const WindowEvent& event : input.typed) {
    if (!focused) return;
    GetLog().Guard(this, [&] {
      if (event.kind == WindowEvent::Kind::Text) {
        focused->OnText(event.text);
      } else if (event.key == Key::Escape || event.key == Key::Back) {
        // A phone's back key only puts the on-screen keyboard away; escape also goes on to the game.
        if (event.key == Key::Back) input.pressedKeys.erase(event.key);
        SetFocused(nullptr);
      } else {
        focused->OnKey(event.key);
      }
    });
  }
}

// --- Life ---

Ref<EventSystem> EventSystem::GetCurrent() {
  return currentService<Input> != nullptr ? GetInput().eventSystem : nullptr;
}

void EventSystem::OnEnable() {
  if (currentService<Input> != nullptr) GetInput().eventSystem = this;
}

void EventSystem::OnDisable() {
  // What began has to end.
  Cancel();
  PointerEvent event{.position = position, .cancelled = true};
  Hover(nullptr, event);
  if (focused) SetFocused(nullptr);
  if (GetCurrent() == Ref<EventSystem>(this)) GetInput().eventSystem = nullptr;
}

void EventSystem::Describe(Class<EventSystem>& c) {
  c.Name("GantryEngine.EventSystem").Extends<Component>();
  c.Field<&EventSystem::pixelDragThreshold>("pixelDragThreshold");
}

std::optional<Vector2> PointerEvent::GetPointOn(const RectTransform& rect) const {
  const auto canvas = rect.GetNode().GetComponentInParents<Canvas>();
  return canvas && canvas->GetCamera() ? rect.GetPointAt(position, *canvas->GetCamera()) : std::nullopt;
}

}  // namespace GantryEngine
