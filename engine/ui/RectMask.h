#pragma once

#include "engine/ui/RectTransform.h"

namespace GantryEngine {

/// What stands at and below its node, models included, is seen and takes the pointer only inside the node's
/// rectangle.
class RectMask final : public RectComponent {
public:
  void OnEnable() override;
  void OnDisable() override;
  static void Describe(Class<RectMask>& c);
};

}  // namespace GantryEngine
