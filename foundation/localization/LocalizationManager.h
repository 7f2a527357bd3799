#pragma once

// Every text that the client shows is looked up here by its key, in the language of the player.
//
//   LocalizationManager::Instance()->GetText("TID_hello", NamedValues{{"name", player}});
//
// Texts may hold:
//   {#TID_other}   another text, whatever it holds itself
//   {name}         a named value; it stays as it is when there is no such value
//   @%1 @%2        values by position
//
// The first start takes the language of the system, later ones the last choice.

#include "engine/registry/Value.h"
#include "engine/scene/Event.h"
#include "foundation/localization/FontsManager.h"
#include "foundation/localization/TextManager.h"
#include "foundation/singletons/SceneActorSingleton.h"

namespace Solvane {

class LanguageChangedEventArgs {
public:
  LanguageChangedEventArgs(Language oldLanguage, Language newLanguage)
      : oldLang(oldLanguage), newLang(newLanguage) {}
  Language GetOldLang() const { return oldLang; }
  Language GetNewLang() const { return newLang; }

private:
  Language oldLang;
  Language newLang;
};

class LocalizationManager : public SceneActorSingleton<LocalizationManager> {
public:
  using Language = Solvane::Language;

  static void Describe(Class<LocalizationManager>& c);

  const TextManager& GetTextManager() const { return textManager; }

  Language GetCurrentLanguage() const { return currentLanguage; }
  /// Switches the language, saves the choice and notifies listeners. A language that is not loaded throws a
  /// KeyNotFoundException.
  void SetCurrentLanguage(Language value);
  std::string GetLanguageCode() const { return EnumText(currentLanguage); }
  static Language GetSystemLanguage();
  /// The language for a system tag such as "pt-BR".
  static Language Get2LetterISOCodeFromSystemLanguage(std::string_view systemLanguage,
                                                      Language defaultLanguage);
  /// A language's name in English.
  static std::string GetLanguageName(Language lang);

  template <class T, class C>
  void AddLanguageChangedListener(T* target, void (C::*method)(const LanguageChangedEventArgs&)) {
    languageChangedListeners.Add(target, method);
  }
  template <class T, class C>
  void RemoveLanguageChangedListener(T* target, void (C::*method)(const LanguageChangedEventArgs&)) {
    languageChangedListeners.Remove(target, method);
  }

  /// The stored text, or the key in capitals when there is none. Keys are case-insensitive.
  std::string operator[](std::string_view key) const { return textManager[key]; }
  bool ContainKey(std::string_view key) const { return textManager.ContainsKey(key); }

  /// A text with other texts and named values substituted, repeatedly until nothing changes or the limit is
  /// reached. Substitutions that would make it longer than a megabyte are skipped.
  std::string GetText(std::string_view key, const NamedValues& replaceObj = {},
                      int iterationLimit = ReplaceIterationLimit) const;
  /// A text with positional values filled in.
  std::string GetText(std::string_view key, const std::vector<Value>& replaceObj) const {
    return FillIn(GetText(key), replaceObj);
  }
  /// Fills positional values into a text that has been looked up already.
  static std::string FillIn(std::string text, const std::vector<Value>& replaceObj);
  /// A text with only {0}, {1:F1} … filled in; see engine/registry/Format.h.
  std::string Format(std::string_view key, const std::vector<Value>& args) const;
  /// Whether a text has placeholders.
  bool IsDynamicText(std::string_view text) const;

  // Whether fonts follow the language. Without a configuration, labels keep their fonts.
  bool DynamicFontsEnabled() const { return fontsManager.IsPresent(); }
  Ref<Font> GetFont(const std::string& id) const;
  std::string GetDefaultFontId(const Ref<Font>& font) const;

protected:
  void Initialize() override;

private:
  static constexpr int ReplaceIterationLimit = 256;
  static constexpr const char* PreferenceKey = "LanguageSelected";

  bool UseStoredLanguage();
  void SetLanguage(Language lang);
  /// One pass over the placeholders.
  std::string ReplaceText(std::string_view text, const NamedValues& parameters) const;

  TextManager textManager;
  Optional<FontsManager> fontsManager;
  Event<const LanguageChangedEventArgs&> languageChangedListeners;
  Language currentLanguage = Language::en;
};

}  // namespace Solvane
