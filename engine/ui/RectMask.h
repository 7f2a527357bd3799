#pragma once

#include "engine/scene/Component.h"

namespace GantryEngine {

template <class T>
class Class;

/// What stands below its node, models included, is seen and takes the pointer only inside the node's
/// rectangle.
class RectMask final : public Component {
public:
  static void Describe(Class<RectMask>& c);
};

}  // namespace GantryEngine
