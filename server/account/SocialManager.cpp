/*
 * Joins any number of sign-in services into one. Queries ask the whole list or its first signed-in
 * service, while signing in and out go to each of them. The automatic sign-in flag is kept in the
 * preferences and acts when a service is added, so it has to be loaded before the first one.
 */
#include "server/account/SocialManager.h"

#include "engine/preferences/Preferences.h"
#include "foundation/startup/LaunchOptions.h"
#include "server/Server.h"

namespace GameSocial {

using namespace Solvane;

namespace {

constexpr const char* SocialAutoLoginKey = "SocialAutoLogin";

/// The stub for development.
class EditorSocial final : public ISocial {
public:
  explicit EditorSocial(std::string fixedToken) : token(std::move(fixedToken)) {}

  bool IsAuthenticated() const override { return authenticated; }
  bool IsBusy() const override { return false; }
  std::string GetSocialUserId() const override { return "editorSocialUserId"; }
  std::string GetSocialUserAuthenticationToken() const override { return token; }
  // Succeeds at once, so the callback runs before this returns.
  void Authenticate(OnAuthenticated onAuthenticated) override {
    authenticated = true;
    if (onAuthenticated) onAuthenticated(true);
  }
  void SignOut() override { authenticated = false; }

private:
  std::string token;
  bool authenticated = false;
};

}  // namespace

void SocialManager::Describe(Class<SocialManager>& c) {
  c.Name("GameSocial.SocialManager");
  c.Field<&SocialManager::editorToken>("editorToken").Private().Authored().Secret();
}

void SocialManager::Initialize() {
  // Read before AddService below, which signs the new service in only if the flag is already set.
  autologin = GetPreferences().GetInt(SocialAutoLoginKey) != 0;
  if (GetLaunchOptions().dev &&
      GameServer::Server::Instance()->GetServerType() == GameServer::ServerType::Fake)
    AddService(std::make_unique<EditorSocial>(editorToken));
}

void SocialManager::AddService(std::unique_ptr<ISocial> service) {
  services.push_back(std::move(service));
  if (autologin) services.back()->Authenticate(nullptr);
}

void SocialManager::SetAutoLogin(bool value) {
  // The exchange sets the new value and gives the old one; if they are equal, nothing is written.
  // The flag alone signs nobody in or out.
  if (std::exchange(autologin, value) == value) return;
  GetPreferences().SetInt(SocialAutoLoginKey, value ? 1 : 0);
  GetPreferences().Save();
}

bool SocialManager::IsAuthenticated() const {
  // With an empty list this is true, and IsBusy is false.
  return std::ranges::all_of(services, &ISocial::IsAuthenticated);
}

bool SocialManager::IsBusy() const { return std::ranges::any_of(services, &ISocial::IsBusy); }

// Takes the first signed-in service in the order of adding. With two services and only the second
// signed in, the id and the token come from the second, although IsAuthenticated is still false.
const ISocial* SocialManager::FindAuthenticated() const {
  const auto service = std::ranges::find_if(services, &ISocial::IsAuthenticated);
  return service != services.end() ? service->get() : nullptr;
}

std::string SocialManager::GetSocialUserId() const {
  const ISocial* service = FindAuthenticated();
  return service != nullptr ? service->GetSocialUserId() : "";
}

std::string SocialManager::GetSocialUserAuthenticationToken() const {
  const ISocial* service = FindAuthenticated();
  return service != nullptr ? service->GetSocialUserAuthenticationToken() : "";
}

void SocialManager::Authenticate(OnAuthenticated onAuthenticated) {
  // Without services the loop below would never report, and the caller would wait for an answer.
  // With two services the callback is called for each, so it must bear repeated calls.
  if (services.empty() && onAuthenticated) onAuthenticated(false);
  for (const auto& service : services) service->Authenticate(onAuthenticated);
}

void SocialManager::SignOut() {
  // Without this, the next start would sign the user in again.
  SetAutoLogin(false);
  for (const auto& service : services) service->SignOut();
}

}  // namespace GameSocial
