/*
 * Loads the player's settings from one preference entry into a record and writes the whole record
 * back on changes. The password exists twice: encrypted in the record, and in plain form only in
 * memory. Initialize opens the encrypted one, and SetUserIdAndPassword seals a new one, so the two
 * have to change together.
 */
#include "server/account/Settings.h"

#include "engine/preferences/SecretBox.h"
#include "foundation/utils/JsonPreferences.h"

namespace GameSettings {

using namespace Solvane;

namespace {

constexpr const char* SettingsKey = "gameSettings";

}  // namespace

void GameSettingsDebugSettings::Describe(Class<GameSettingsDebugSettings>& c) {
  c.Name("GameSettings.Model.GameSettingsDebugSettings").JsonFields();
  c.Field<&GameSettingsDebugSettings::drawDebugHud>("drawDebugHud");
}

void Settings::Describe(Class<Settings>& c) { c.Name("GameSettings.Model.Settings"); }

void Settings::Stored::Describe(Class<Stored>& c) {
  c.Field<&Stored::userId>("userId").Field<&Stored::userPassword>("userPassword").Secret();
  c.Field<&Stored::musicVolume>("musicVolume").Field<&Stored::sfxVolume>("sfxVolume");
  c.Field<&Stored::cameraShake>("cameraShake").Field<&Stored::vibration>("vibration");
  c.Field<&Stored::customDeckCardsIds>("customDeckCardsIds");
  c.Field<&Stored::newShopCardsAvailable>("newShopCardsAvailable");
  c.Field<&Stored::unlockedCards>("unlockedCards");
}

void Settings::ReloadFromPreferences() {
  // The reset comes first so that a value which the preferences no longer hold cannot survive from
  // before.
  stored = {};
  Initialize();
}

void Settings::Initialize() {
  JsonUtils::FillFromPreference(SettingsKey, stored);
  // What cannot be decrypted stays stored: the key may come back.
  userPassword = SecretBox(GetPreferences().GetFolder()).Open(stored.userPassword).value_or("");
}

// Writes the whole record, not the one setting that changed.
void Settings::Save() const {
  JsonUtils::SetPreference(SettingsKey, stored);
  GetPreferences().Save();
}

void Settings::SetUserIdAndPassword(const std::string& id, const std::string& password) {
  // Every login repeats them. To encrypt them again could only lose them, if the key is unreadable just then.
  if (id == stored.userId && password == userPassword && !stored.userPassword.empty()) return;
  // The marks for unlocked cards and new offers belong to the old account; volumes and the other
  // settings stay.
  if (id != stored.userId) {
    stored.unlockedCards.clear();
    stored.newShopCardsAvailable = false;
  }
  const std::optional<std::string> sealed = SecretBox(GetPreferences().GetFolder()).Seal(password);
  if (!sealed) GetLog().Error("The password could not be stored: the profile's key file is unusable");
  stored.userId = id;
  // If sealing failed, an empty text replaces the old password, so no stale one stays beside the
  // new id. This session still has the plain one, and the empty text makes the next login try to
  // seal again.
  stored.userPassword = sealed.value_or("");
  userPassword = password;
  Save();
}

void Settings::SetNewShopCardsAvailable() {
  // Saves only on a change, so repeated calls write nothing.
  if (!stored.newShopCardsAvailable) Store(stored.newShopCardsAvailable, true);
}

void Settings::ResetNewShopCardsAvailable() {
  if (stored.newShopCardsAvailable) Store(stored.newShopCardsAvailable, false);
}

bool Settings::IsUnlockedCard(const std::string& definitionId) const {
  return std::ranges::find(stored.unlockedCards, definitionId) != stored.unlockedCards.end();
}

void Settings::AddUnlockedCard(const std::string& id) {
  // Keeps each id in the list once.
  if (IsUnlockedCard(id)) return;
  stored.unlockedCards.push_back(id);
  Save();
}

// The id is taken by value because a caller may pass an element of GetUnlockedCards, which the
// erasing would move while it is still being compared.
void Settings::RemoveUnlockedCard(std::string id) {
  if (std::erase(stored.unlockedCards, id) > 0) Save();
}

}  // namespace GameSettings
