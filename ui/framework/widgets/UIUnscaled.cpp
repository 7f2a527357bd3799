#include "ui/framework/widgets/UIUnscaled.h"

#include "engine/registry/Class.h"
#include "engine/scene/Transform.h"

namespace Solvane {

void UIUnscaled::Describe(Class<UIUnscaled>& c) { c.Name("Solvane.UI.UIUnscaled").Extends<Component>(); }

void UIUnscaled::OnLateUpdate() {
  const float scale = GetTransform().GetParent()->GetLocalScale().x;
  if (scale != 0) GetTransform().SetLocalScale(Vector3::one / scale);
}

}  // namespace Solvane
