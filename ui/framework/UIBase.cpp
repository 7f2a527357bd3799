/*
 * Drives an element through its states and calls its hooks on the way. Init and Close enter a
 * transition, whose last hook or tween reports back through OnOpeningComplete or
 * OnClosingComplete. The latter runs the closing hooks and hands the element to UIManager for
 * removal.
 */
#include "ui/framework/UIBase.h"

#include "engine/registry/Class.h"
#include "ui/framework/UIManager.h"

namespace Solvane {

void UIBaseParameters::Describe(Class<UIBaseParameters>& c) { c.Name("Solvane.UI.UIBaseParameters"); }

void UIBase::Describe(Class<UIBase>& c) {
  c.Name("Solvane.UI.UIBase").Extends<Component>().Field<&UIBase::fullScreen>("fullScreen");
  c.Property<&UIBase::GetState>("State").Property<&UIBase::Visible>("Visible");
  c.Property<&UIBase::Interactable, &UIBase::SetInteractable>("Interactable");
  c.Property<&UIBase::Enabled>("Enabled");
  c.Callable<&UIBase::Close>("Close").Callable<&UIBase::ForceClose>("ForceClose");
  c.Callable<&UIBase::Show>("Show").Callable<&UIBase::Hide>("Hide");
  c.Callable<&UIBase::Enable>("Enable").Callable<&UIBase::Disable>("Disable");
}

void UIBase::OnCreate() {
  canvasGroup = GetNode().AddComponent<CanvasGroup>();
  for (const Transform* child : GetTransform().GetChildren())
    if (const auto panel = child->GetNode().GetComponent<UIPanel>()) panels.push_back(panel);
  // The list is complete before the first panel is initialised, and OnAwake comes after all of
  // them.
  for (const auto& panel : panels) panel->Init();
  OnAwake();
}

std::vector<Ref<SceneNode>> UIBase::GetPanelNodes() const {
  std::vector<Ref<SceneNode>> nodes;
  for (const auto& panel : panels)
    if (panel) nodes.emplace_back(&panel->GetNode());
  return nodes;
}

void UIBase::SetInteractable(bool value) {
  if (canvasGroup) canvasGroup->interactable = value;
}

template <class F>
void UIBase::EnterTransition(UIState transition, F hooks) {
  // The state is set before the hooks run, because a hook may complete the transition at once.
  state = transition;
  bool failed = true;
  GetLog().Guard(this, [&] {
    SetInteractable(false);
    hooks();
    failed = false;
  });
  // A hook that throws after the state has moved on does not close the element: if OnOpen throws
  // during an instant opening, the state is already Open and stays so.
  if (failed && state == transition) ForceClose();
}

void UIBase::Init(const UIBaseParameters* parameters) {
  EnterTransition(UIState::Opening, [&] {
    OnInit(parameters);
    // OnInit may have closed the element, and then the intro must not start.
    if (state == UIState::Opening) OnOpening();
  });
}

void UIBase::OnOpeningComplete() {
  if (state != UIState::Opening) return;
  state = UIState::Open;
  SetInteractable(true);
  OnOpen();
}

void UIBase::Close() {
  if (state != UIState::Closing && !inClosedHooks) EnterTransition(UIState::Closing, [this] { OnClosing(); });
}

void UIBase::ForceClose() {
  if (inClosedHooks) return;
  // OnClosingComplete acts only in this state, so it is set here without running OnClosing.
  state = UIState::Closing;
  GetLog().Guard(this, [this] { SetInteractable(false); });
  OnClosingComplete();
}

void UIBase::OnClosingComplete() {
  if (state != UIState::Closing) return;
  state = UIState::Closed;
  inClosedHooks = true;
  // Each hook has its own guard, so one that throws skips neither the next hooks nor the removal
  // by the manager.
  for (const auto hook : {&UIBase::OnWillClose, &UIBase::OnClose, &UIBase::OnUIClosed})
    GetLog().Guard(this, [&] { (this->*hook)(); });
  if (UIManager::IsReady()) UIManager::Instance()->InternalCloseUI(this);
  inClosedHooks = false;
}

}  // namespace Solvane
