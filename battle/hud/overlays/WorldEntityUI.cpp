/*
 * Ties an overlay to the view of one world entity and keeps it over that view on the canvas.
 * OnCreate gathers the child parts, OnInit finds the view by the entity's id and hands it to each
 * part, and UpdatePosition projects the view's position again on each late update. The container
 * gets its overlays from the factory.
 */
#include "battle/hud/overlays/WorldEntityUI.h"

#include "battle/view/BattleCamera.h"
#include "battle/view/BattleSimulationView.h"
#include "battle/view/BattleUIUtils.h"
#include "battle/view/objects/WorldEntityView.h"

namespace Game {

void WorldEntityChildUI::Describe(Class<WorldEntityChildUI>& c) {
  c.Name("Game.UI.WorldEntityChildUI").Extends<Component>();
}

void WorldEntityUI::Describe(Class<WorldEntityUI>& c) {
  c.Name("Game.UI.WorldEntityUI").Extends<Component>();
  c.Field<&WorldEntityUI::followWorldOffset>("followWorldOffest");
}

void WorldEntityUI::OnCreate() { childUIs = GetNode().GetComponentsBelow<WorldEntityChildUI>(); }

void WorldEntityUI::OnInit() {
  worldEntityView =
      BattleSimulationView::Instance()->GetWorldEntityView(item->GetEntity()->GetId()).ValueOrDefault();
  // Without a view the overlay turns itself off before canvas and camera are set; UpdatePosition
  // checks the view first for the same reason.
  if (!worldEntityView) return GetNode().SetActive(false);
  parentCanvas = GetNode().GetComponentInParents<Canvas>();
  battleCameraCam = BattleCamera::Instance()->cam;
  for (const auto& child : childUIs) child->Init(worldEntityView);
  // Places the overlay at once instead of leaving it at its template position until the first late
  // update.
  UpdatePosition();
}

void WorldEntityUI::UpdatePosition() {
  if (!worldEntityView) return;
  // The offset is added in the world, before projection, so the gap on screen depends on the
  // camera.
  const Vector3 followed = worldEntityView->GetTransform().GetPosition() + followWorldOffset;
  GetTransform().SetPosition(
      BattleUIUtils::GetUIPositionFromWorldPosition(followed, *battleCameraCam, parentCanvas));
}

void WorldEntityUIFactory::Describe(Class<WorldEntityUIFactory>& c) {
  c.Name("Game.UI.WorldEntityUIFactory");
}

void WorldEntitiesContainerUI::Describe(Class<WorldEntitiesContainerUI>& c) {
  c.Name("Game.UI.WorldEntitiesContainerUI").Extends<ItemsContainerUI>();
}

Ref<WorldEntityUI> WorldEntitiesContainerUI::BuildUIForItem(const GameBattle::WorldEntity* const& entity) {
  return WorldEntityUIFactory::Instance()->GetInstanceForEntity(*entity);
}

}  // namespace Game
