#pragma once

// What the events of the UI manager carry. Scripts read them as properties: ScreenName, PopupName and so on.

#include <string>

#include "ui/framework/UIPopup.h"

namespace Solvane {

struct ShowScreenEventArgs {
  static void Describe(Class<ShowScreenEventArgs>& c);
  /// The name that was asked for.
  const std::string& GetScreenName() const { return screenName; }

  std::string screenName;
};

struct ShowPopupEventArgs {
  static void Describe(Class<ShowPopupEventArgs>& c);
  /// The name that was asked for.
  const std::string& GetPopupName() const { return popupName; }
  /// The popup, or none when none could be created.
  Ref<UIPopup> GetPopup() const { return popup; }

  std::string popupName;
  Ref<UIPopup> popup;
};

struct ShowTooltipEventArgs {
  static void Describe(Class<ShowTooltipEventArgs>& c);
  /// The name that was asked for.
  const std::string& GetTooltipName() const { return tooltipName; }

  std::string tooltipName;
};

struct ShowTutorialWidgetEventArgs {
  static void Describe(Class<ShowTutorialWidgetEventArgs>& c);
  /// The name that was asked for.
  const std::string& GetWidgetName() const { return widgetName; }

  std::string widgetName;
};

struct ClosePopupEventArgs {
  static void Describe(Class<ClosePopupEventArgs>& c);
  /// The name under which the popup was shown.
  const std::string& GetPopupName() const { return popupName; }

  std::string popupName;
};

}  // namespace Solvane
