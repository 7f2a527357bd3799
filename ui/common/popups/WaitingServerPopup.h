#pragma once

#include "ui/common/Namespaces.h"
#include "ui/framework/UIPopup.h"

namespace Game {

/// Blocks the screen while a reply of the game server is awaited.
class WaitingServerPopup final : public UIPopup {
public:
  static void Describe(Class<WaitingServerPopup>& c);

  /// Shows the popup; the caller closes it when the reply arrives.
  static Ref<WaitingServerPopup> Show();
};

}  // namespace Game
