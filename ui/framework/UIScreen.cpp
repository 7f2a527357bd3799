#include "ui/framework/UIScreen.h"

#include "engine/registry/Class.h"
#include "ui/framework/UIManager.h"

namespace Solvane {

void UIScreen::Describe(Class<UIScreen>& c) { c.Name("Solvane.UI.UIScreen").Extends<UIBase>(); }

void UIScreen::OnInit(const UIBaseParameters* /*parameters*/) {
  interactables.emplace(GetPanelNodes(), CacheInteractables(),
                        Bound(this, [this](Button& button) { OnButtonPress(button); }));
  // The manager runs the routine, because the screen's own routines stop if it is hidden in this frame.
  Component& runner = UIManager::IsReady() ? static_cast<Component&>(*UIManager::Instance()) : *this;
  runner.StartRoutine(RefreshInteractablesLater());
}

Routine UIScreen::RefreshInteractablesLater() {
  co_yield EndOfFrame{};
  interactables->Refresh();
}

}  // namespace Solvane
