#pragma once

// What the events of the UI manager carry. Scripts read them as properties: ScreenName, PopupName and so on.

#include <string>

#include "ui/framework/UIPopup.h"

namespace Solvane {

struct ShowScreenEventArgs {
  static void Describe(Class<ShowScreenEventArgs>& c);
  const std::string& GetScreenName() const { return screenName; }

  std::string screenName;
};

struct ShowPopupEventArgs {
  static void Describe(Class<ShowPopupEventArgs>& c);
  const std::string& GetPopupName() const { return popupName; }
  /// The popup, or none when none could be created.
  Ref<UIPopup> GetPopup() const { return popup; }

  std::string popupName;
  Ref<UIPopup> popup;
};

struct ShowTooltipEventArgs {
  static void Describe(Class<ShowTooltipEventArgs>& c);
  const std::string& GetTooltipName() const { return tooltipName; }

  std::string tooltipName;
};

struct ShowTutorialWidgetEventArgs {
  static void Describe(Class<ShowTutorialWidgetEventArgs>& c);
  const std::string& GetWidgetName() const { return widgetName; }

  std::string widgetName;
};

struct ClosePopupEventArgs {
  static void Describe(Class<ClosePopupEventArgs>& c);
  const std::string& GetPopupName() const { return popupName; }

  std::string popupName;
};

}  // namespace Solvane
