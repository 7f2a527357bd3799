#pragma once

// Shows the game's screens, popups, tooltips, tutorial widgets and messages by the names of their templates:
//
//   UIManager::Instance()->ShowScreen("MainScreen", UIScreenShowMode::ClosePrevious);
//   UIManager::Instance()->ShowPopup<QuitPopup>("QuitPopup", QuitPopupParameters(reason),
//                                               OnResult(this, [this](UIPopupResult result) { … }));
//
// Each Show gives the element, or none, with an error in the log, when there is no such template. With a
// class T it gives the element as a T, and throws an InvalidCastException when it is of another class. An
// element stays in the list of its kind until its outro has ended. docs/screens.md tells how to write one.

#include <memory>

#include "base/Optional.h"
#include "ui/framework/UIEventArgs.h"
#include "ui/framework/UIManagerFactory.h"
#include "ui/framework/canvases/UICanvasManager.h"

namespace Solvane {

/// A screen's flags before another screen hid or disabled it.
struct UIScreenState {
  Ref<UIScreen> screen;
  bool visible = false;
  bool enabled = false;
};

/// A shown screen, with the states that it restores when it closes.
struct ActiveScreen {
  std::string name;
  Ref<UIScreen> screen;
  std::vector<UIScreenState> oldScreenStates;
};

class UIManager final : public SceneActorSingleton<UIManager> {
public:
  static void Describe(Class<UIManager>& c);

  // Raised at the end of each Show, also when no element could be created.
  Event<UIManager&, const ShowScreenEventArgs&> onShowScreen;
  Event<UIManager&, const ShowPopupEventArgs&> onShowPopup;
  Event<UIManager&, const ShowTooltipEventArgs&> onShowTooltip;
  Event<UIManager&, const ShowTutorialWidgetEventArgs&> onShowTutorialWidget;
  /// Raised when a closed popup has left the list, before its node is destroyed.
  Event<UIManager&, const ClosePopupEventArgs&> onClosePopup;

  /// Whether the escape key is passed on.
  bool keysEnabled = true;

  /// Closes, hides or disables the screens shown before, then opens a screen.
  template <class T = UIScreen>
  Ref<T> ShowScreen(const std::string& name, UIScreenShowMode showMode) {
    return Cast<T>(OpenScreen(name, nullptr, showMode));
  }
  template <class T = UIScreen>
  Ref<T> ShowScreen(const std::string& name, const UIBaseParameters& parameters, UIScreenShowMode showMode) {
    return Cast<T>(OpenScreen(name, &parameters, showMode));
  }
  /// The oldest active screen of that name.
  template <class T = UIScreen>
  Optional<Ref<T>> GetActiveScreen(std::string_view name) const {
    for (const ActiveScreen& active : activeScreens)
      if (active.name == name) return FromNullable(Cast<T>(active.screen));
    return {};
  }
  /// The oldest active screen of a class or interface.
  template <class T>
  Optional<Ref<T>> GetActiveScreen() const {
    for (const ActiveScreen& active : activeScreens)
      if (const Ref<T> screen = active.screen.As<T>()) return Just(screen);
    return {};
  }
  /// The active screens, oldest first. Copy the list before a walk that may show or close one.
  const std::vector<ActiveScreen>& GetActiveScreens() const { return activeScreens; }

  /// Opens a popup above the others. A callback given here replaces the one in the parameters.
  template <class T = UIPopup>
  Ref<T> ShowPopup(const std::string& name, typename T::Parameters& parameters,
                   UIPopup::OnPopupClosedDelegate popupClosedCallback = {}) {
    if (popupClosedCallback) parameters.popupClosedCallback = std::move(popupClosedCallback);
    return Cast<T>(OpenPopup(name, parameters));
  }
  template <class T = UIPopup>
  Ref<T> ShowPopup(const std::string& name, typename T::Parameters&& parameters,
                   UIPopup::OnPopupClosedDelegate popupClosedCallback = {}) {
    return ShowPopup<T>(name, parameters, std::move(popupClosedCallback));
  }
  template <class T = UIPopup>
  Ref<T> ShowPopup(const std::string& name, UIPopup::OnPopupClosedDelegate popupClosedCallback = {}) {
    return ShowPopup<T>(name, UIPopupParameters(), std::move(popupClosedCallback));
  }
  /// Whether any popup is active, also one that plays its outro.
  bool ShowingAnyPopup() const { return !activePopups.empty(); }
  /// The newest active popup, or none.
  Ref<UIPopup> GetTopPopup() const { return activePopups.empty() ? nullptr : activePopups.back(); }
  /// The active popups, oldest first. Copy the list before a walk that may show or close one.
  const std::vector<Ref<UIPopup>>& GetActivePopups() const { return activePopups; }

  /// Opens a tooltip at the position in its parameters.
  template <class T = UITooltip>
  Ref<T> ShowTooltip(const std::string& name, const UITooltipParameters& parameters) {
    return Cast<T>(OpenTooltip(name, parameters));
  }
  Ref<UITutorialWidget> ShowTutorialWidget(const std::string& name,
                                           const UITutorialWidgetParameters& parameters = {});
  /// Opens a message. A callback given here, even an empty one, replaces the one in the parameters.
  Ref<UIMessage> ShowMessage(const std::string& name, const UIMessageParameters& parameters);
  Ref<UIMessage> ShowMessage(const std::string& name, UIMessageParameters& parameters,
                             UIMessage::OnMessageClosedDelegate messageClosedCallback);
  Ref<UIMessage> ShowMessage(const std::string& name,
                             UIMessage::OnMessageClosedDelegate messageClosedCallback = {});

  /// The active messages, oldest first. Copy the list before a walk that may show or close one.
  const std::vector<Ref<UIBase>>& GetActiveMessages() const { return activeMessages; }

  // Each closes all elements of its kind by force, newest first.
  void ClearAllTooltip();
  void ClearAllTutorialWidgets();
  void ClearAllMessages();

  /// Removes and destroys an element whose closing has completed. Elements call this themselves.
  void InternalCloseUI(const Ref<UIBase>& ui);
  /// The stack of canvases that the elements stand on.
  const UICanvasManager& GetCanvasManager() const { return *canvasManager; }

  static void SetRectTransformToFillParent(RectTransform& rect);
  static void CenterRectTransformToParent(RectTransform& rect);

  void OnUpdate() override;

protected:
  void Initialize() override;

private:
  template <class T, class U>
  static Ref<T> Cast(const Ref<U>& element) {
    const Ref<T> typed = element.template As<T>();
    if (element && !typed) throw InvalidCastException(element->ToString() + " is not of the class asked for");
    return typed;
  }

  Ref<UIScreen> OpenScreen(const std::string& name, const UIBaseParameters* parameters,
                           UIScreenShowMode showMode);
  Ref<UIPopup> OpenPopup(const std::string& name, const UIPopupParameters& parameters);
  Ref<UITooltip> OpenTooltip(const std::string& name, const UITooltipParameters& parameters);
  /// Puts an element on its layer and opens it.
  void Present(UIBase& element, UIContainerLayer layer, const UIBaseParameters* parameters);
  /// Takes an element off its canvas and has it destroyed.
  void Retire(const Ref<UIBase>& element);
  std::vector<UIScreenState> CoverScreens(UIScreenShowMode showMode);
  void CloseScreen(const Ref<UIScreen>& screen);
  void ClosePopup(const Ref<UIPopup>& popup);
  void ForgetDestroyedElements();
  void PassEscapeKey();

  void BuildBlocker();
  void UpdateBlocker();
  Ref<UIPopup> GetHighestPopupWithBlocker() const;
  void OnBlockerPressed(PointerEvent& event);
  void OnBlockerReleased(PointerEvent& event);

  Ref<RectTransform> mainContainer;  // carries the canvas that all others are copied from
  std::string startingScreen;
  std::unique_ptr<UICanvasManager> canvasManager;
  Ref<RectTransform> popupBlocker;
  Ref<UIPopup> pressedBeside;  // the popup that a release on the blocker goes to
  std::vector<ActiveScreen> activeScreens;
  std::vector<Ref<UIPopup>> activePopups;
  std::vector<Ref<UIBase>> activeTooltips, activeWidgets, activeMessages;
};

/// The oldest active screen of a class or interface, or none.
template <class T>
Ref<T> FindActiveScreen() {
  return UIManager::Instance()->GetActiveScreen<T>().ValueOrDefault();
}

}  // namespace Solvane
