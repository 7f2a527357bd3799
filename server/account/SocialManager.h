#pragma once

// The platform's games sign-in, whose token links an account. The desktop has no such service; with -dev on
// the offline server, a stub that signs everybody in stands in for it.

#include "foundation/singletons/SceneActorSingleton.h"

namespace GameSocial {

/// A games sign-in service.
class ISocial {
public:
  using OnAuthenticated = std::function<void(bool signedIn)>;

  virtual ~ISocial() = default;

  virtual bool IsAuthenticated() const = 0;
  /// Whether a sign-in is under way.
  virtual bool IsBusy() const = 0;
  /// The service's id of the signed-in user.
  virtual std::string GetSocialUserId() const = 0;
  /// The token that proves the sign-in to the game server. Keep it out of the log.
  virtual std::string GetSocialUserAuthenticationToken() const = 0;

  /// Signs the user in and reports the outcome, now or later. The callback may be null.
  virtual void Authenticate(OnAuthenticated onAuthenticated) = 0;
  virtual void SignOut() = 0;
};

/// All sign-in services of the platform as one. Without any it counts as authenticated, with an empty token.
class SocialManager : public Solvane::SceneActorSingleton<SocialManager>, public ISocial {
public:
  static void Describe(GantryEngine::Class<SocialManager>& c);

  /// Adds a sign-in service of the platform, and signs the user in when that happens by itself.
  void AddService(std::unique_ptr<ISocial> service);
  /// Whether the platform has any sign-in service.
  bool HasServices() const { return !services.empty(); }
  /// Whether the user is signed in silently at every start.
  bool AutoLogin() const { return autologin; }
  void SetAutoLogin(bool value);

  bool IsAuthenticated() const override;
  bool IsBusy() const override;
  std::string GetSocialUserId() const override;
  std::string GetSocialUserAuthenticationToken() const override;
  /// Reports once for each service; false when there is none.
  void Authenticate(OnAuthenticated onAuthenticated) override;
  /// Also switches the automatic sign-in off.
  void SignOut() override;

protected:
  void Initialize() override;

private:
  /// Null when none is.
  const ISocial* FindAuthenticated() const;

  std::string editorToken = "deskSignInPlayerStamp";  // what the stub hands out
  std::vector<std::unique_ptr<ISocial>> services;
  bool autologin = false;
};

}  // namespace GameSocial
