#pragma once

#include "ui/common/Namespaces.h"

namespace Game {

/// An extra touch area: forwards the clicks, presses, releases and exits on its node to another component.
class ButtonHitarea final : public Component {
public:
  static void Describe(Class<ButtonHitarea>& c);

  void OnCreate() override;

  Ref<Component> target;
};

}  // namespace Game
