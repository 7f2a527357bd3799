/*
 * Opens the "WaitingServerPopup" popup without parameters or a closing callback, and returns it so
 * that the caller can close it.
 */
#include "ui/common/popups/WaitingServerPopup.h"

#include "engine/registry/Class.h"
#include "ui/framework/UIManager.h"

namespace Game {

void WaitingServerPopup::Describe(Class<WaitingServerPopup>& c) {
  c.Name("Game.UI.WaitingServerPopup").Extends<UIPopup>();
}

Ref<WaitingServerPopup> WaitingServerPopup::Show() {
  return UIManager::Instance()->ShowPopup<WaitingServerPopup>("WaitingServerPopup");
}

}  // namespace Game
