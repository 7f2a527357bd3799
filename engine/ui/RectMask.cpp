#include "engine/ui/RectMask.h"

#include "engine/registry/Class.h"
#include "engine/ui/RectTransform.h"

namespace GantryEngine {

void RectMask::OnEnable() { RectTransform::Of(GetNode()).parts.mask = this; }
void RectMask::OnDisable() { RectTransform::Of(GetNode()).parts.mask = nullptr; }

void RectMask::Describe(Class<RectMask>& c) { c.Name("GantryEngine.RectMask").Extends<Component>(); }

}  // namespace GantryEngine
