#pragma once

#include "engine/registry/Class.h"
#include "engine/ui/widgets/Control.h"
#include "ui/common/Namespaces.h"

namespace Game {

/// Has no effect: a control colours itself, and all below it, by its state. Templates may still name it.
class ColorByButtonState final : public Component {
public:
  static void Describe(Class<ColorByButtonState>& c) {
    c.Name("Game.UI.ColorByButtonState").Extends<Component>().Field<&ColorByButtonState::target>("target");
  }

  Ref<Control> target;
};

}  // namespace Game
