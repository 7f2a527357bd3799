/*
 * Makes the settings popup, the language popup with its button, and the name popup known to the
 * registry.
 */
#include "menus/settings/RegisterSettings.h"

#include "menus/settings/LanguageSelectorPopup.h"
#include "menus/settings/SettingsPopup.h"

namespace Game {

void RegisterSettings(Registry& r) {
  r.Add<SettingsPopup>();
  r.Add<LanguageSelectorPopup>();
  r.Add<LanguageSelectorPopupButton>();
  r.Add<ChangeNamePopup>();
}

}  // namespace Game
