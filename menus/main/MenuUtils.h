#pragma once

// Small things that all rooms of the menus need.

#include <cstdint>
#include <string>

#include "server/Server.h"
#include "ui/common/Namespaces.h"
#include "ui/common/popups/WaitingServerPopup.h"

namespace Game {

/// The game server's present time, which every countdown compares with.
std::int64_t GetServerNow();

/// The client's version for a label: "v1.0.42", followed by the server's type unless that is Production.
std::string GetClientVersionText();

/// The session's login id for a label: "Player ID: …".
std::string GetPlayerIdText();
/// Puts the session's login id into the clipboard, and tells the player so.
void CopyPlayerId();

/// Blocks the screen with the waiting popup while one operation of the server runs:
///
///   const ServerWait wait;
///   server->OpenFreeChest(request, wait.Then(Bound(this, [this](const auto& reply) { … })), wait.Then());
///
/// The popup closes with the reply, also when the widget that asked is gone by then.
class ServerWait {
public:
  ServerWait() : popup(WaitingServerPopup::Show()) {}

  /// A callback for the operation that closes the popup and then calls a handler.
  template <class F>
  auto Then(F handler) const {
    return [popup = popup, handler = std::move(handler)](const auto&... reply) {
      if (popup) popup->ClosePopup(UIPopupResult::Cancel);
      handler(reply...);
    };
  }
  /// A callback for the operation that only closes the popup.
  auto Then() const {
    return Then([](const auto&...) {});
  }

private:
  Ref<WaitingServerPopup> popup;
};

}  // namespace Game
