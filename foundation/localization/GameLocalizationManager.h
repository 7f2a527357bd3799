#pragma once

#include "foundation/localization/LocalizationManager.h"

namespace Game {

/// The texts of the game's screens: those of LocalizationManager, with a second key to fall back on.
class GameLocalizationManager : public Solvane::SceneActorSingleton<GameLocalizationManager> {
public:
  using Language = Solvane::Language;

  static void Describe(GantryEngine::Class<GameLocalizationManager>& c);

  Language GetUserLanguage() const { return localizationManager->GetCurrentLanguage(); }
  void SetUserLanguage(Language value) const { localizationManager->SetCurrentLanguage(value); }

  std::string GetText(std::string_view tid) const { return localizationManager->GetText(tid); }
  /// A text with positional values filled in: @%1, @%2 …
  std::string GetText(std::string_view tid, const std::vector<std::string>& param) const;
  std::string GetText(std::string_view tid, std::initializer_list<std::string> param) const {
    return GetText(tid, std::vector(param));
  }
  // The text of the second key when the first has none.
  std::string GetText(std::string_view tid, const std::string& defaultTid) const {
    return GetText(Choose(tid, defaultTid));
  }
  std::string GetText(std::string_view tid, const std::vector<std::string>& param,
                      const std::string& defaultTid) const {
    return GetText(Choose(tid, defaultTid), param);
  }
  bool TextExist(std::string_view tid) const { return localizationManager->ContainKey(tid); }

protected:
  void Initialize() override { localizationManager = Solvane::LocalizationManager::Instance(); }

private:
  std::string_view Choose(std::string_view tid, std::string_view defaultTid) const {
    return TextExist(tid) ? tid : defaultTid;
  }

  GantryEngine::Ref<Solvane::LocalizationManager> localizationManager;
};

}  // namespace Game
