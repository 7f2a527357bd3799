/*
 * Cancels the direct parent's local scale, taking its x for all axes.
 */
#include "ui/framework/widgets/UIUnscaled.h"

#include "engine/registry/Class.h"
#include "engine/scene/Transform.h"

namespace Solvane {

void UIUnscaled::Describe(Class<UIUnscaled>& c) { c.Name("Solvane.UI.UIUnscaled").Extends<Component>(); }

void UIUnscaled::OnLateUpdate() {
  const Transform* const parent = GetTransform().GetParent();
  const float scale = parent == nullptr ? 1 : parent->GetLocalScale().x;
  // A parent at 0.5 gives 2; at 0 the last scale stays, avoiding division by zero.
  if (scale != 0) GetTransform().SetLocalScale(Vector3::one / scale);
}

}  // namespace Solvane
