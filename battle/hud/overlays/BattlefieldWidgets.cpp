/*
 * Puts a widget at the screen point of a world position, parented to the battle screen's effects
 * container; without an active battle screen the widget is left untouched.
 */
#include "battle/hud/overlays/BattlefieldWidgets.h"

#include "battle/hud/BattleScreen.h"
#include "ui/framework/UIManager.h"

namespace Game {

void BattlefieldWidgets::Place(Transform& widget, Vector3 worldPosition) {
  UIManager::Instance()->GetActiveScreen<BattleScreen>().IfPresent([&](const Ref<BattleScreen>& screen) {
    Transform* container = screen->uiFXsContainer.Get();
    if (widget.GetParent() != container) widget.SetParent(container, false);
    widget.SetPosition(screen->GetUIPositionFromWorldPosition(worldPosition));
  });
}

}  // namespace Game
