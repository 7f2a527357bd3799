#pragma once

#include "battle/view/Namespaces.h"
#include "engine/ui/text/Text.h"

namespace Game {

/// The energy that a card has cost, shown for a moment where the card lands.
class DeployCostUI final : public Component {
public:
  static void Describe(Class<DeployCostUI>& c);

  /// Shows a cost over a point of the scene. None when the template is missing.
  static Ref<DeployCostUI> Create(Vector3 position, int cost);

  void OnStart() override;

private:
  Ref<Text> costTxt;
  float duration = 1.5F;  // of the widget and of all its tweens, in seconds

  Vector3 position;
  int cost = 0;
};

}  // namespace Game
