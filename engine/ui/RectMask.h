#pragma once

#include "engine/ui/RectTransform.h"

namespace GantryEngine {

/// Clips drawing and pointer hits of its node and all descendants, models included, to the node's rectangle.
class RectMask final : public RectComponent {
public:
  void OnEnable() override;
  void OnDisable() override;
  static void Describe(Class<RectMask>& c);
};

}  // namespace GantryEngine
