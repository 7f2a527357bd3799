/*
 * Drives the sign-in toggle through a chain of asynchronous replies, in which each handler either
 * starts the next request or ends the chain. One waiting popup spans the whole chain and is taken
 * down only for the question to the player or at the end. Both server requests share OnFailed,
 * which undoes the sign-in.
 */
#include "menus/settings/AccountLink.h"

#include <functional>

#include "model/game/GameData.h"
#include "model/game/GameLogic.h"
#include "model/player/PlayerData.h"
#include "server/account/Settings.h"
#include "server/account/SocialManager.h"
#include "ui/common/CountFromOne.h"
#include "ui/common/popups/MessagePopup.h"

namespace Game {

using GameSocial::SocialManager;

AccountLink::AccountLink(Ref<UIDoubleButtonToggle> socialToggle) : toggle(socialToggle) {
  const SocialManager& social = *SocialManager::Instance();
  SetToggle(social.HasServices() && social.IsAuthenticated());
  toggle->buttonOff->interactable = social.HasServices();
}

void AccountLink::SetToggle(bool on) {
  if (toggle) toggle->ForceValue(on);
}

void AccountLink::ShowWaitingServer() {
  // A popup already open is kept, so Link can call this while the one from the sign-in is still
  // up.
  if (!waitingServerPopup) waitingServerPopup = WaitingServerPopup::Show();
}

void AccountLink::HideWaitingServer() {
  // The member is emptied before the popup closes, so a repeated or nested call finds nothing left
  // to close.
  if (const auto popup = std::exchange(waitingServerPopup, nullptr)) popup->ClosePopup(UIPopupResult::Cancel);
}

void AccountLink::OnToggleChanged(bool on) {
  SocialManager& social = *SocialManager::Instance();
  // The toggle has already moved when this runs, so a refused change has to put it back to the
  // real state.
  if (social.IsBusy() || on == social.IsAuthenticated()) return SetToggle(social.IsAuthenticated());
  if (!on) return social.SignOut();
  ShowWaitingServer();
  // The bound shared pointer keeps this object alive until the reply. It also means that the
  // object must be owned by a shared_ptr before the toggle can be used.
  social.Authenticate(std::bind_front(&AccountLink::OnAuthenticated, shared_from_this()));
}

void AccountLink::OnAuthenticated(bool authenticated) {
  SetToggle(authenticated);
  SocialManager& social = *SocialManager::Instance();
  // After a reload nobody links this sign-in. It must not look linked, unless the account was so before.
  if (authenticated && !toggle && !social.AutoLogin()) social.SignOut();
  if (!authenticated || !toggle) return HideWaitingServer();
  GameServer::Server::Instance()->QueryGooglePlayGameServicesUser(
      GamePlayer::QueryGooglePlayGameServicesUserActionParameter(social.GetSocialUserAuthenticationToken()),
      std::bind_front(&AccountLink::OnUserQueried, shared_from_this()),
      std::bind_front(&AccountLink::OnFailed, shared_from_this()));
}

void AccountLink::OnUserQueried(const GamePlayer::QueryGooglePlayGameServicesUserActionResponse& reply) {
  // An unknown sign-in, or one that belongs to this very account, needs no question. The waiting
  // popup stays up across the two requests.
  if (!reply.Found() || reply.GetUserId() == GamePlayer::GameData::GetId()) return Link();
  HideWaitingServer();
  if (!toggle) return;
  // The reply may come without player data; a default player then supplies the level and name for
  // the message.
  const auto other = reply.GetPlayer() ? reply.GetPlayer() : std::make_shared<GamePlayer::PlayerData>();
  const auto linkIfConfirmed = [self = shared_from_this()](UIPopup&, UIPopupResult answer) {
    if (answer == UIPopupResult::Yes) self->Link();
  };
  MessagePopup::Show("TID_existing_account",
                     {std::to_string(CountFromOne(other->GetProgress().GetLevel())), other->GetName()},
                     linkIfConfirmed, MessageButton::YesNo);
}

void AccountLink::Link() {
  ShowWaitingServer();
  GameServer::Server::Instance()->LinkGooglePlayGameServices(
      GamePlayer::LinkGooglePlayGameServicesActionParameter(
          SocialManager::Instance()->GetSocialUserAuthenticationToken()),
      std::bind_front(&AccountLink::OnLinked, shared_from_this()),
      std::bind_front(&AccountLink::OnFailed, shared_from_this()));
}

void AccountLink::OnLinked(const GamePlayer::LinkGooglePlayGameServicesActionResponse& reply) {
  HideWaitingServer();
  // Set for a plain link and for a switch of accounts alike. OnAuthenticated reads it to tell a
  // linked sign-in from an unclaimed one.
  SocialManager::Instance()->SetAutoLogin(true);
  const std::string& id = reply.GetUserId();
  // Switching needs another account's id together with its password. If either is absent, or the
  // id is the present one, the link is complete here.
  if (id.empty() || id == GamePlayer::GameData::GetId() || reply.GetPassword().empty()) return;
  // The credentials are stored before the message shows, so they are in place when its closing,
  // with whatever answer, triggers the reload.
  GameSettings::Settings::Instance()->SetUserIdAndPassword(id, reply.GetPassword());
  MessagePopup::Show("TID_switching_to_an_existing_account", {},
                     [](UIPopup&, UIPopupResult) { GameLogic::Instance()->Reload(); });
}

void AccountLink::OnFailed(AsyncActionErrorType /*type*/, const std::string& message) {
  HideWaitingServer();
  GetLog().Error("Error linking account: " + message);
  SocialManager::Instance()->SignOut();
  SetToggle(false);
}

}  // namespace Game
