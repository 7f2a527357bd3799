/*
 * Enters a mask in the parts of its rectangle while it is enabled; the clipping itself is not done
 * here.
 */
#include "engine/ui/RectMask.h"

#include "engine/registry/Class.h"

namespace GantryEngine {

void RectMask::OnEnable() { GetRectTransform().parts.mask = this; }
void RectMask::OnDisable() { GetRectTransform().parts.mask = nullptr; }

void RectMask::Describe(Class<RectMask>& c) { c.Name("GantryEngine.RectMask").Extends<Component>(); }

}  // namespace GantryEngine
