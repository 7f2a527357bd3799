#pragma once

// Links the account to the platform's games sign-in, for the toggle in the settings:
//
//   sign in -> ask the server whose sign-in that is -> if another account's, ask the player -> link
//
// When the server answers the link with another account, its credentials are stored and the client reloads.
// A failure reloads the client, which closes the settings; so a link lives as long as a reply is awaited, and
// skips its toggle once that is gone.

#include "server/Server.h"
#include "ui/common/popups/WaitingServerPopup.h"
#include "ui/framework/widgets/UIDoubleButtons.h"

namespace Game {

class AccountLink final : public std::enable_shared_from_this<AccountLink> {
public:
  /// Shows the sign-in's state in a toggle. Without a sign-in service the toggle is off and disabled.
  explicit AccountLink(Ref<UIDoubleButtonToggle> socialToggle);

  /// Signs in and links, or signs out. Ignored during a sign-in.
  void OnToggleChanged(bool on);
  /// Closes the waiting popup, if it is open.
  void HideWaitingServer();

private:
  void ShowWaitingServer();
  void SetToggle(bool on);

  void OnAuthenticated(bool authenticated);
  void OnUserQueried(const GamePlayer::QueryGooglePlayGameServicesUserActionResponse& reply);
  void Link();
  void OnLinked(const GamePlayer::LinkGooglePlayGameServicesActionResponse& reply);
  void OnFailed(AsyncActionErrorType type, const std::string& message);

  Ref<UIDoubleButtonToggle> toggle;
  Ref<WaitingServerPopup> waitingServerPopup;
};

}  // namespace Game
