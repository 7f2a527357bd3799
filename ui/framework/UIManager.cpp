/*
 * Opens, stacks and closes screens, popups, tooltips, tutorial widgets and messages. A request
 * gets an instance from UIManagerFactory, enters it in the list of its kind and passes it to
 * Present, which places it on a canvas of its layer and calls Init. Closing comes back from
 * UIBase::OnClosingComplete through InternalCloseUI, which unlists the element and retires its
 * node and canvas. A closing screen also restores what it had covered, and a closing popup passes
 * the shared blocker on. OnUpdate forgets elements whose nodes are gone and hands out the escape
 * key.
 */
#include "ui/framework/UIManager.h"

#include <algorithm>

#include "engine/registry/Class.h"
#include "engine/ui/Image.h"
#include "engine/ui/input/Input.h"
#include "ui/framework/widgets/GantryUIUtils.h"

// Hooks and handlers run in the middle of most functions here and may show or close anything. So walks go
// over copies of the lists, and removing an element twice does no harm.

namespace Solvane {

namespace {

// Takes the list by value, because closing an element removes it from the manager's own list. The
// newest goes first. Closed elements are skipped, since ForceClose would run their closing hooks
// again.
void ForceCloseAll(std::vector<Ref<UIBase>> elements) {
  std::ranges::reverse(elements);
  for (const auto& element : elements)
    if (element && element->GetState() != UIState::Closed) element->ForceClose();
}

}  // namespace

void UIManager::Describe(Class<UIManager>& c) {
  c.Name("Solvane.UI.UIManager").Field<&UIManager::mainContainer>("mainContainer");
  c.Field<&UIManager::startingScreen>("startingScreen").Field<&UIManager::keysEnabled>("keysEnabled");
  c.Property<&UIManager::ShowingAnyPopup>("ShowingAnyPopup").Property<&UIManager::GetTopPopup>("TopPopup");
}

void UIManager::Initialize() {
  for (Transform* place : std::initializer_list<Transform*>{&GetTransform(), &*mainContainer}) {
    place->SetPosition({});
    place->SetRotation({});
    place->SetLocalScale(Vector3::one);
  }
  const auto mainCanvas = mainContainer->GetNode().GetComponent<Canvas>();
  mainCanvas->GetCamera()->GetNode().SetActive(false);
  mainCanvas->GetNode().SetActive(false);
  canvasManager = std::make_unique<UICanvasManager>(mainCanvas);
  BuildBlocker();
  // This comes last: showing a screen needs the canvas manager, and a popup opened from its hooks
  // needs the blocker.
  if (!startingScreen.empty()) ShowScreen(startingScreen, UIScreenShowMode::ClosePrevious);
}

void UIManager::SetRectTransformToFillParent(RectTransform& rect) {
  GantryUIUtils::SetRectTransformToFillParent(rect);
}

void UIManager::CenterRectTransformToParent(RectTransform& rect) {
  rect.SetAnchorMin({0.5F, 0.5F});
  rect.SetAnchorMax({0.5F, 0.5F});
  rect.SetOffset({});
}

// --- Showing ---

Ref<UIScreen> UIManager::OpenScreen(const std::string& name, const UIBaseParameters* parameters,
                                    UIScreenShowMode showMode) {
  const ShowScreenEventArgs shown{name};  // the name may belong to a screen that closes now
  // The earlier screens are covered before the new one is listed, so it cannot cover itself.
  std::vector<UIScreenState> covered = CoverScreens(showMode);
  const auto screen = UIManagerFactory::Instance()->GetScreenInstance(shown.screenName);
  if (screen) {
    // Listed before it is presented, because it may close during Init, and CloseScreen must then
    // find the entry to restore the covered screens.
    activeScreens.push_back({shown.screenName, screen, std::move(covered)});
    Present(*screen, UIContainerLayer::Screens, parameters);
  }
  onShowScreen.Raise(*this, shown);
  return screen;
}

// Goes from the newest screen down and records just those that it hides or disables itself. If B
// has hidden A and C now hides B, C records B alone; closing C shows B and leaves A hidden until B
// closes.
std::vector<UIScreenState> UIManager::CoverScreens(UIScreenShowMode showMode) {
  std::vector<UIScreenState> covered;
  for (const ActiveScreen& active : std::vector(activeScreens.rbegin(), activeScreens.rend())) {
    if (!active.screen || active.screen->GetState() == UIState::Closed) continue;
    // Both values are read before the change, as they are what CloseScreen puts back.
    const UIScreenState before{active.screen, active.screen->Visible(), active.screen->Interactable()};
    if (showMode == UIScreenShowMode::ClosePrevious) {
      active.screen->Close();
    } else if (showMode == UIScreenShowMode::HidePrevious && before.visible) {
      covered.push_back(before);
      active.screen->Hide();
    } else if (showMode == UIScreenShowMode::DisablePrevious && before.enabled) {
      covered.push_back(before);
      active.screen->Disable();
    }
  }
  return covered;
}

Ref<UIPopup> UIManager::OpenPopup(const std::string& name, const UIPopupParameters& parameters) {
  const auto popup = UIManagerFactory::Instance()->GetPopupInstance(name);
  if (popup) {
    // The popup must be in the list before Present, where UpdateBlocker looks for it.
    activePopups.push_back(popup);
    Present(*popup, UIContainerLayer::Popups, &parameters);
  }
  // Raised after Init, so the popup may already be open, or even closed again, when handlers hear
  // of it.
  onShowPopup.Raise(*this, {name, popup});
  return popup;
}

Ref<UITooltip> UIManager::OpenTooltip(const std::string& name, const UITooltipParameters& parameters) {
  const auto tooltip = UIManagerFactory::Instance()->GetTooltipInstance(name);
  // Present receives the element itself and not the list entry, so the list may grow or shrink
  // while hooks run.
  if (tooltip) Present(*activeTooltips.emplace_back(tooltip), UIContainerLayer::Tooltips, &parameters);
  onShowTooltip.Raise(*this, {name});
  return tooltip;
}

Ref<UITutorialWidget> UIManager::ShowTutorialWidget(const std::string& name,
                                                    const UITutorialWidgetParameters& parameters) {
  const auto widget = UIManagerFactory::Instance()->GetTutorialWidgetInstance(name);
  if (widget) Present(*activeWidgets.emplace_back(widget), UIContainerLayer::Tutorial, &parameters);
  onShowTutorialWidget.Raise(*this, {name});
  return widget;
}

Ref<UIMessage> UIManager::ShowMessage(const std::string& name, const UIMessageParameters& parameters) {
  const auto message = UIManagerFactory::Instance()->GetMessageInstance(name);
  if (message) Present(*activeMessages.emplace_back(message), UIContainerLayer::Messages, &parameters);
  return message;
}

Ref<UIMessage> UIManager::ShowMessage(const std::string& name, UIMessageParameters& parameters,
                                      UIMessage::OnMessageClosedDelegate messageClosedCallback) {
  // This replaces a callback that the caller's parameters may already hold, and it stays in them
  // after the call.
  parameters.messageClosedCallback = std::move(messageClosedCallback);
  return ShowMessage(name, parameters);
}

Ref<UIMessage> UIManager::ShowMessage(const std::string& name,
                                      UIMessage::OnMessageClosedDelegate messageClosedCallback) {
  UIMessageParameters parameters;
  return ShowMessage(name, parameters, std::move(messageClosedCallback));
}

// Places the element first and opens it last, so its hooks find it on its canvas. The caller must
// have listed it already, since it may close before this returns.
void UIManager::Present(UIBase& element, UIContainerLayer layer, const UIBaseParameters* parameters) {
  using enum UIContainerLayer;
  canvasManager->AddUIContainer(layer, element.GetTransform());
  // The other layers keep the size and position that the element came with.
  if (layer == Screens || layer == Popups) SetRectTransformToFillParent(element.GetRectTransform());
  // The blocker is moved before Init, so it already lies beneath the popup during the intro.
  if (layer == Popups) UpdateBlocker();
  if (layer == Popups || layer == Messages) {
    // Their components are enabled once more, now that they stand at their place.
    element.Hide();
    element.Show();
  }
  if (element.GetNode().MarkedForDestruction())
    InternalCloseUI(&element);  // it closed itself while it woke
  else
    element.Init(parameters);
}

// --- Closing ---

void UIManager::ClearAllTooltip() { ForceCloseAll(activeTooltips); }
void UIManager::ClearAllTutorialWidgets() { ForceCloseAll(activeWidgets); }
void UIManager::ClearAllMessages() { ForceCloseAll(activeMessages); }

// The end of every closing that goes through UIBase, sorted by the class of the element. Elements
// of none of the five kinds are left alone.
void UIManager::InternalCloseUI(const Ref<UIBase>& ui) {
  if (const auto popup = ui.As<UIPopup>()) return ClosePopup(popup);
  if (const auto screen = ui.As<UIScreen>()) return CloseScreen(screen);
  if (!ui.As<UITooltip>() && !ui.As<UITutorialWidget>() && !ui.As<UIMessage>()) return;
  // The element stands in one of these lists at most, and erasing it from the others has no
  // effect.
  for (auto* list : {&activeTooltips, &activeWidgets, &activeMessages}) std::erase(*list, ui);
  Retire(ui);
}

void UIManager::Retire(const Ref<UIBase>& element) {
  // CloseScreen passes null on when the screen's node is already gone; then nothing is left to
  // destroy.
  if (!element) return;
  UIManagerFactory::DestroyInstance(element);
  canvasManager->RemoveUIContainerByTransform(element->GetTransform());
  // Its canvas may be in the pool now; reusing that in this frame must not enable the element again.
  if (element && !element->GetNode().ActiveInScene()) element->Hide();
}

// Compares plain pointers, so null finds an entry whose screen was destroyed;
// ForgetDestroyedElements relies on this. A screen that is not listed was removed before, and
// nothing happens.
void UIManager::CloseScreen(const Ref<UIScreen>& screen) {
  const auto active = std::ranges::find(activeScreens, screen.Get(),
                                        [](const ActiveScreen& each) { return each.screen.Get(); });
  if (active == activeScreens.end()) return;
  // Moved out first, because erasing the entry would destroy the list of covered screens with it.
  const std::vector<UIScreenState> covered = std::move(active->oldScreenStates);
  activeScreens.erase(active);
  Retire(screen);
  for (const UIScreenState& before : covered) {
    // A covered screen may have closed or vanished in the meantime and must not be shown again.
    if (!before.screen || before.screen->GetState() == UIState::Closed) continue;
    before.screen->GetNode().SetActive(before.visible);
    if (before.screen->Interactable() != before.enabled) before.screen->SetInteractable(before.enabled);
  }
}

void UIManager::ClosePopup(const Ref<UIPopup>& popup) {
  // The name is copied while the popup still exists, for handlers that run after it is retired.
  const ClosePopupEventArgs closed{popup->GetNode().GetName()};
  const bool wasActive = std::erase(activePopups, popup) > 0;
  Retire(popup);
  // Raised only if the popup was still listed, so removing it twice reports one closing. The guard
  // makes sure that the blocker is updated even if a handler throws.
  if (wasActive) GetLog().Guard(this, [&] { onClosePopup.Raise(*this, closed); });
  UpdateBlocker();
}

/// An element whose node was destroyed without closing must not leave its blocker or its cover behind.
void UIManager::ForgetDestroyedElements() {
  // Without a destroyed container there is nothing to forget, which ends the check early in most
  // frames.
  if (!canvasManager->RemoveDestroyedContainers()) return;
  const auto gone = [](const auto& element) { return !element; };
  for (auto* list : {&activeTooltips, &activeWidgets, &activeMessages}) std::erase_if(*list, gone);
  std::erase_if(activePopups, gone);
  while (std::ranges::any_of(activeScreens, gone, &ActiveScreen::screen)) CloseScreen(nullptr);
  UpdateBlocker();
}

// --- The escape key ---

void UIManager::OnUpdate() {
  // Must come before the escape key, because PassEscapeKey uses the listed screens without testing
  // them for null.
  ForgetDestroyedElements();
  if (keysEnabled && GetInput().EscapePressed()) PassEscapeKey();
}

// While a popup shows, the key never reaches the screens, even if the popup cannot take it because
// it is still opening. Otherwise the screens get it in the order in which they were opened.
void UIManager::PassEscapeKey() {
  if (ShowingAnyPopup()) {
    if (const auto popup = GetHighestPopupWithBlocker(); popup && popup->Interactable())
      popup->EscapePressed();
    return;
  }
  const std::vector<ActiveScreen> screens = activeScreens;
  for (const ActiveScreen& active : screens) {
    if (active.screen->Interactable()) active.screen->EscapePressed();
    // One press should not act on a new situation: with A and B listed, if A opens C on escape,
    // the lists differ and B is not told.
    if (!std::ranges::equal(screens, activeScreens,
                            [](const auto& a, const auto& b) { return a.screen.Get() == b.screen.Get(); }))
      return;
  }
}

// --- The blocker ---

void UIManager::BuildBlocker() {
  const auto node = SceneNode::Create("Blocker", &GetTransform());
  node->SetActive(false);
  popupBlocker = &RectTransform::Of(*node);
  node->AddComponent<Image>();
  const auto listener = node->AddComponent<ClickEventListener>();
  // A click beside a popup is put together from these two events, so that press and release can be
  // checked against the same popup.
  listener->onPointerDown.Add(this, &UIManager::OnBlockerPressed);
  listener->onPointerUp.Add(this, &UIManager::OnBlockerReleased);
}

// Searches from the newest popup down and passes over those without a blocker: if A uses one and B
// above it does not, the result is A.
Ref<UIPopup> UIManager::GetHighestPopupWithBlocker() const {
  const auto found = std::find_if(activePopups.rbegin(), activePopups.rend(),
                                  [](const auto& popup) { return popup && popup->useBlocker; });
  return found == activePopups.rend() ? nullptr : *found;
}

// One blocker serves all popups. It moves into the canvas of the highest popup that wants it,
// directly beneath that popup, and is switched off when there is none.
void UIManager::UpdateBlocker() {
  const auto popup = GetHighestPopupWithBlocker();
  const UICanvas* canvas = popup ? canvasManager->FindUIContainerByTransform(popup->GetTransform()) : nullptr;
  if (canvas != nullptr) {
    popupBlocker->SetParent(&canvas->GetTransform(), false);
    SetRectTransformToFillParent(*popupBlocker);
    // Without dimming the image is fully transparent but remains active to take the pointer.
    popupBlocker->GetNode().GetComponent<Image>()->SetColor({0, 0, 0, popup->blockerDims ? 0.5F : 0});
    popupBlocker->SetAsLastSibling();  // so that the popup's index does not count it
    // With the blocker at 0 and the popup at 1, moving the blocker to the end brings the popup to
    // 0; inserting the blocker at 0 then puts the popup back at 1, just above it.
    popupBlocker->SetSiblingIndex(popup->GetTransform().GetSiblingIndex());
  }
  popupBlocker->GetNode().SetActive(canvas != nullptr);
}

void UIManager::OnBlockerPressed(PointerEvent& /*event*/) {
  // Not during the intro: the second half of a double click would close what the first has opened.
  const auto popup = GetHighestPopupWithBlocker();
  pressedBeside = popup && popup->Interactable() ? popup : nullptr;
}

void UIManager::OnBlockerReleased(PointerEvent& /*event*/) {
  // If another popup with a blocker has opened between press and release, or the pressed one has
  // closed, the release counts for neither.
  if (pressedBeside && pressedBeside == GetHighestPopupWithBlocker()) pressedBeside->BlockerClicked();
}

}  // namespace Solvane
