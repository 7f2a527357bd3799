#pragma once

// The base of everything that the UI manager shows. An element passes through these states and hooks:
//
//   created    OnAwake
//   Opening    OnInit(parameters), OnOpening, which may play an intro
//   Open       OnOpen; only now does it take the pointer
//   Closing    OnClosing, which may play an outro
//   Closed     OnWillClose, OnClose, OnUIClosed; then the manager destroys it
//
// Every hook may open and close elements, its own one too. What a hook throws is logged, and an element that
// could not finish opening or closing is closed by force, so that it never blocks the game.

#include <vector>

#include "base/Enumeration.h"
#include "engine/scene/Log.h"
#include "engine/scene/SceneNode.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/framework/UIPanel.h"

namespace Solvane {

enum class UIState { Closed, Opening, Open, Closing };
constexpr auto EnumTable(UIState) {
  using enum UIState;
  return EnumMembers<UIState>(
      {{"Closed", Closed}, {"Opening", Opening}, {"Open", Open}, {"Closing", Closing}});
}

/// The base of what an element is opened with. Parameters live only for that call: an element copies what it
/// keeps.
class UIBaseParameters {
public:
  virtual ~UIBaseParameters() = default;
  static void Describe(Class<UIBaseParameters>& c);
};

/// The parameters as the class that an element expects. Null when there are none, or, with an error in the
/// log, when they are of another class.
template <class P>
const P* ParametersAs(const UIBaseParameters* parameters, std::string_view className) {
  const auto* typed = dynamic_cast<const P*>(parameters);
  if (parameters != nullptr && typed == nullptr)
    GetLog().Error("Received parameters must extend " + std::string(className));
  return typed;
}

class UIBase : public RectComponent {
public:
  static void Describe(Class<UIBase>& c);

  /// Opens the element. The manager does this for all that it shows.
  void Init(const UIBaseParameters* parameters = nullptr);
  void Init(const UIBaseParameters& parameters) { Init(&parameters); }
  /// Starts closing the element, unless it is closing already.
  void Close();
  /// Closes the element at once, without an outro.
  virtual void ForceClose();

  UIState GetState() const { return state; }
  bool OpeningOrOpen() const { return state == UIState::Opening || state == UIState::Open; }
  /// The panels among the element's direct children, in their order.
  const std::vector<Ref<UIPanel>>& GetPanels() const { return panels; }

  /// Whether the element reacts to the pointer. Its graphics stop the pointer either way.
  virtual bool Interactable() const { return canvasGroup && canvasGroup->interactable; }
  virtual void SetInteractable(bool value);
  /// The same as Interactable; the component's own switch is Component::Enabled.
  bool Enabled() const { return Interactable(); }
  void Enable() { SetInteractable(true); }
  void Disable() { SetInteractable(false); }

  /// Whether the element's own node is active.
  bool Visible() const { return GetNode().Active(); }
  void Show() { GetNode().SetActive(true); }
  void Hide() { GetNode().SetActive(false); }

  void OnCreate() override;

  /// A full-screen element covers the display, so the canvases below it are not drawn.
  bool fullScreen = false;

protected:
  virtual void OnAwake() {}
  virtual void OnInit(const UIBaseParameters* /*parameters*/) {}
  virtual void OnOpening() { OnOpeningComplete(); }
  virtual void OnOpen() {}
  virtual void OnClosing() { OnClosingComplete(); }
  virtual void OnWillClose() {}
  virtual void OnClose() {}
  virtual void OnUIClosed() {}

  /// Call when an intro has ended. Does nothing unless the element is opening.
  void OnOpeningComplete();
  /// Call when an outro has ended. Does nothing unless the element is closing.
  void OnClosingComplete();

  std::vector<Ref<SceneNode>> GetPanelNodes() const;

  Ref<CanvasGroup> canvasGroup;

private:
  /// Enters Opening or Closing and runs its hooks; if they throw in that state, closes by force.
  template <class F>
  void EnterTransition(UIState transition, F hooks);

  std::vector<Ref<UIPanel>> panels;
  UIState state = UIState::Closed;
  bool inClosedHooks = false;  // closing again from there would never end
};

}  // namespace Solvane
