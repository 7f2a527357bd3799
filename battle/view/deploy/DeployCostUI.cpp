/*
 * Shows a cost label that removes itself. Create copies the template and stores the point and the
 * cost, which OnStart then reads to place the label, write its text and start the countdown to its
 * destruction.
 */
#include "battle/view/deploy/DeployCostUI.h"

#include "battle/view/deploy/BattlefieldWidgets.h"
#include "engine/registry/Class.h"
#include "ui/framework/tweens/Tweener.h"

namespace Game {

void DeployCostUI::Describe(Class<DeployCostUI>& c) {
  c.Name("Game.UI.DeployCostUI").Extends<Component>();
  c.Field<&DeployCostUI::costTxt>("costTxt");
  c.Field<&DeployCostUI::duration>("duration");
}

Ref<DeployCostUI> DeployCostUI::Create(Vector3 position, int cost) {
  const auto widget = BattlefieldWidgets::Create<DeployCostUI>("UI/DeployCostUI");
  if (!widget) return nullptr;
  widget->position = position;
  widget->cost = cost;
  return widget;
}

void DeployCostUI::OnStart() {
  BattlefieldWidgets::Place(GetTransform(), position);
  costTxt->SetText("-" + std::to_string(cost));
  // The tweens get the widget's own lifetime, so they span it whatever their authored durations.
  for (const Ref<Tweener>& tweener : GetNode().GetComponentsBelow<Tweener>()) tweener->duration = duration;
  Destroy(&GetNode(), duration);
}

}  // namespace Game
