#pragma once

#include "ui/common/Namespaces.h"

namespace Game {

/// Stresses matchmaking for as long as it lives: it starts a search from the menu, cancels it after a random
/// time and confirms whatever popup follows. It stands in the scene "Stress".
class FindOpponentStresser final : public Component {
public:
  static void Describe(Class<FindOpponentStresser>& c);

  void OnStart() override;

private:
  Routine MyStepper();
  /// Waits for an active button of that name, and clicks it if it can be pressed now.
  static Routine ClickButton(const char* buttonName);
};

}  // namespace Game
