#pragma once

#include <vector>

#include "foundation/Engine.h"
#include "foundation/localization/CsvLocalizationParser.h"
#include "foundation/localization/Language.h"

namespace Solvane {

/// The texts of all loaded languages, and which language is in use. What a language lacks is taken from the
/// fallback language, and then from the templates, which all languages share.
class TextManager {
public:
  using Localizations = std::map<Language, TextTable>;

  /// An empty manager: every key stands for itself.
  TextManager() = default;
  /// Reads the languages of the mask from text resources named after their codes ("zh-rHK"). The fallback is
  /// such a code; it and the templates may be empty. A missing resource raises an InvalidOperationException.
  TextManager(const std::string& filesPath, const std::string& textTemplatesPath,
              const std::string& fallbackLanguage, std::uint32_t languagesMask);
  /// Takes ready-made tables, whose languages are not offered to the player. A template that the fallback
  /// also has throws a DuplicateKeyException.
  TextManager(Localizations tables, const std::string& textTemplatesPath,
              const std::string& fallbackLanguage);

  const Localizations& GetLocalizations() const { return localizations; }
  /// The languages that a player can choose, in the order of their values.
  const std::vector<Language>& GetAvailableLanguages() const { return availableLanguages; }

  Language GetCurrentLang() const { return currentLang; }
  /// Switches the language. One that is not loaded throws a KeyNotFoundException and changes nothing.
  void SetCurrentLang(Language value);

  /// The text in the current language, or the key in capitals. The letter case of keys doesn't matter.
  std::string operator[](std::string_view key) const;
  bool ContainsKey(std::string_view key) const;

private:
  Localizations localizations;
  std::vector<Language> availableLanguages;
  Language currentLang = Language::en;
};

}  // namespace Solvane
