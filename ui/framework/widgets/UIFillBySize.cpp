/*
 * Sets a bar's length along one axis every late update, blending linearly between its empty and
 * full sizes.
 */
#include "ui/framework/widgets/UIFillBySize.h"

#include "engine/registry/Class.h"

namespace Solvane {

void UIFillBySize::Describe(Class<UIFillBySize>& c) {
  c.Name("Solvane.UI.UIFillBySize").Extends<Component>();
  c.Field<&UIFillBySize::totalSize>("totalSize").Field<&UIFillBySize::fillDirection>("fillDirection");
  c.Field<&UIFillBySize::fillAmount>("fillAmount").Field<&UIFillBySize::offset>("offset");
}

void UIFillBySize::OnLateUpdate() {
  // With offset 20, totalSize 200 and fillAmount 0.5 this is 10 + 100 = 110.
  GetRectTransform().SetSize(fillDirection, (1 - fillAmount) * offset + fillAmount * totalSize);
}

}  // namespace Solvane
