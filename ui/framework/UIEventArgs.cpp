/*
 * Describes the event arguments of the UI manager to the registry. Each type publishes the name of
 * the element concerned through its getter, without a setter.
 */
#include "ui/framework/UIEventArgs.h"

#include "engine/registry/Class.h"

namespace Solvane {

void ShowScreenEventArgs::Describe(Class<ShowScreenEventArgs>& c) {
  c.Name("Solvane.UI.ShowScreenEventArgs").Property<&ShowScreenEventArgs::GetScreenName>("ScreenName");
}

void ShowPopupEventArgs::Describe(Class<ShowPopupEventArgs>& c) {
  c.Name("Solvane.UI.ShowPopupEventArgs").Property<&ShowPopupEventArgs::GetPopupName>("PopupName");
  // The popup itself is published here too, while ClosePopupEventArgs has just the name, since
  // that event is raised after the popup has been retired.
  c.Property<&ShowPopupEventArgs::GetPopup>("Popup");
}

void ShowTooltipEventArgs::Describe(Class<ShowTooltipEventArgs>& c) {
  c.Name("Solvane.UI.ShowTooltipEventArgs").Property<&ShowTooltipEventArgs::GetTooltipName>("TooltipName");
}

void ShowTutorialWidgetEventArgs::Describe(Class<ShowTutorialWidgetEventArgs>& c) {
  c.Name("Solvane.UI.ShowTutorialWidgetEventArgs");
  c.Property<&ShowTutorialWidgetEventArgs::GetWidgetName>("WidgetName");
}

void ClosePopupEventArgs::Describe(Class<ClosePopupEventArgs>& c) {
  c.Name("Solvane.UI.ClosePopupEventArgs").Property<&ClosePopupEventArgs::GetPopupName>("PopupName");
}

}  // namespace Solvane
