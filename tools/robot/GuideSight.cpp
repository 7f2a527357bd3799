/*
 * Finds the tutorial's prompts among the shown nodes and turns a hand's place into a pixel. Both
 * hands go through FindOpenWidget, and IsGuiding joins them with the captain's balloon, so that
 * Robot can wait for any prompt and then ask which one it is.
 */
#include "tools/robot/GuideSight.h"

#include "engine/drawing/Camera.h"
#include "engine/ui/Canvas.h"
#include "tools/robot/Sight.h"
#include "ui/framework/UITutorialWidget.h"

namespace Robots::GuideSight {

using namespace GantryEngine;

namespace {

std::optional<Vector2> FindOpenWidget(const std::string& name) {
  for (const Ref<SceneNode>& node : FindShown(name)) {
    // Being shown is not enough: a widget in another state than Open is passed over.
    if (node->GetComponent<Solvane::UITutorialWidget>()->GetState() != Solvane::UIState::Open) continue;
    const Camera& camera = *node->GetComponentInParents<Canvas>()->GetCamera();
    const Vector3 pixel = camera.WorldToScreen(node->GetTransform().GetPosition());
    return Vector2{pixel.x, pixel.y};
  }
  return std::nullopt;
}

}  // namespace

std::optional<Vector2> FindPointingHand() { return FindOpenWidget("TutorialPointer"); }

std::optional<Vector2> FindDraggingHand() { return FindOpenWidget("TutorialDragBattleCardWidget"); }

bool IsGuiding() { return !FindShown(BALLOON).empty() || FindPointingHand() || FindDraggingHand(); }

}  // namespace Robots::GuideSight
