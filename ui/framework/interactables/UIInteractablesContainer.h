#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/scene/SceneNode.h"
#include "engine/ui/widgets/Button.h"
#include "ui/framework/interactables/ClickEventListener.h"
#include "ui/framework/interactables/DragEventsListener.h"

namespace Solvane {

/// The buttons, click listeners and drag listeners below some nodes, by name: the id of their InteractableId,
/// or else their node's name. It knows what was there at its last refresh, inactive controls too.
class UIInteractablesContainer {
public:
  /// Starts empty, and stays so unless it is enabled. `buttonPressed` hears the clicks of all refreshed
  /// buttons.
  UIInteractablesContainer(std::vector<Ref<SceneNode>> nodes, bool enabled,
                           std::function<void(Button&)> buttonPressed);

  /// Finds the controls anew, of all three kinds or of one.
  void Refresh();
  void RefreshButtons();
  void RefreshClickListeners();
  void RefreshDragListeners();

  /// The control of that name, or none.
  Ref<Button> GetButton(std::string_view name) const;
  Ref<ClickEventListener> GetClickListener(std::string_view name) const;
  Ref<DragEventsListener> GetDragListener(std::string_view name) const;

  // Each changes the control of that name, if there is one.
  void SetButtonInteractable(std::string_view name, bool value);
  void SetClickListenerInteractable(std::string_view name, bool value);
  void SetDragListenerInteractable(std::string_view name, bool value);
  void SetButtonVisible(std::string_view name, bool value);
  void SetClickListenerVisible(std::string_view name, bool value);
  void SetDragListenerVisible(std::string_view name, bool value);

  // Each finds the controls of its kind anew, and changes them all.
  void SetAllButtonsInteractable(bool value);
  void SetAllClickListenersInteractable(bool value);
  void SetAllDragListenersInteractable(bool value);
  void SetAllButtonsVisible(bool value);
  void SetAllClickListenersVisible(bool value);
  void SetAllDragListenersVisible(bool value);
  void SetAllInteractable(bool value);
  void SetAllVisible(bool value);

private:
  template <class T>
  using Controls = std::map<std::string, Ref<T>, std::less<>>;
  struct Wiring {
    Ref<Button> button;
    Subscription click;
  };

  template <class T>
  Controls<T> Collect() const;

  std::vector<Ref<SceneNode>> containers;
  bool containersEnabled;
  std::function<void(Button&)> onButtonPress;
  Controls<Button> buttonsList;
  Controls<ClickEventListener> clickListenersList;
  Controls<DragEventsListener> dragListenersList;
  std::vector<Wiring> wirings;  // one for each button, however often it is found
};

}  // namespace Solvane
