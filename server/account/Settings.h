#pragma once

// The player's settings on this device, with the credentials of the account. They are one JSON text in the
// preferences, saved at every change. The password is stored encrypted.

#include "foundation/singletons/SceneActorSingleton.h"

namespace GameSettings {

enum class BuildType { Production = 0, Dev = 1, QA = 2 };

/// The developer switches, which the developer tools edit and store.
struct GameSettingsDebugSettings {
  static void Describe(GantryEngine::Class<GameSettingsDebugSettings>& c);

  bool drawDebugHud = false;  // shows the ping in a battle
};

class Settings : public Solvane::SceneActorSingleton<Settings> {
public:
  static void Describe(GantryEngine::Class<Settings>& c);

  static BuildType GetBuildType() { return BuildType::Production; }
  static bool HasNetworking() { return true; }
  inline static GameSettingsDebugSettings debugSettings;

  /// Drops all values and reads them again, for whoever has changed or deleted the preferences.
  void ReloadFromPreferences();

  /// The account's login id; empty before the first login.
  const std::string& GetUserId() const { return stored.userId; }
  /// The account's password; empty when it cannot be decrypted. Keep it out of the log.
  const std::string& GetUserPassword() const { return userPassword; }
  /// Stores the credentials. Another account forgets which cards and offers are new.
  void SetUserIdAndPassword(const std::string& id, const std::string& password);

  // Volumes run from 0 to 1. The caller applies them to the sound.
  float GetMusicVolume() const { return stored.musicVolume; }
  void SetMusicVolume(float value) { Store(stored.musicVolume, value); }
  float GetSFXVolume() const { return stored.sfxVolume; }
  void SetSFXVolume(float value) { Store(stored.sfxVolume, value); }

  /// Whether the battle's camera may shake.
  bool CameraShake() const { return stored.cameraShake; }
  void SetCameraShake(bool value) { Store(stored.cameraShake, value); }
  bool Vibration() const { return stored.vibration; }
  void SetVibration(bool value) { Store(stored.vibration, value); }
  /// The card ids of a custom deck, if there is one.
  const Solvane::Optional<std::string>& GetCustomDeckCardsIds() const { return stored.customDeckCardsIds; }
  void SetCustomDeckCardsIds(std::string value) {
    Store(stored.customDeckCardsIds, Solvane::Just(std::move(value)));
  }

  /// Whether the shop has card offers that the player has not seen.
  bool NewShopCardsAvailable() const { return stored.newShopCardsAvailable; }
  void SetNewShopCardsAvailable();
  void ResetNewShopCardsAvailable();

  /// The ids of the cards that were unlocked and not yet looked at.
  const std::vector<std::string>& GetUnlockedCards() const { return stored.unlockedCards; }
  bool IsUnlockedCard(const std::string& definitionId) const;
  void AddUnlockedCard(const std::string& id);
  void RemoveUnlockedCard(std::string id);

protected:
  void Initialize() override;

private:
  struct Stored {
    static void Describe(GantryEngine::Class<Stored>& c);

    std::string userId;
    std::string userPassword;  // encrypted
    float musicVolume = 1;
    float sfxVolume = 1;
    bool cameraShake = true;
    bool vibration = true;
    Solvane::Optional<std::string> customDeckCardsIds;
    bool newShopCardsAvailable = false;
    std::vector<std::string> unlockedCards;
  };

  template <class T>
  void Store(T& setting, T value) {
    setting = std::move(value);
    Save();
  }
  void Save() const;

  Stored stored;
  std::string userPassword;
};

}  // namespace GameSettings
