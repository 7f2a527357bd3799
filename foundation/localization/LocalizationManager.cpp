/*
 * Picks the player's language at start, keeps the choice in the preferences and turns keys into
 * finished texts. Initialize has to load the tables before it sets a language, because SetLanguage
 * throws for a language without a table. Each switch passes through SetLanguage, which updates the
 * text lookup, the stored code and the listeners in that order. Texts come from textManager and
 * are expanded by repeated ReplaceText passes; positional values go in after that, through FillIn.
 */
#include "foundation/localization/LocalizationManager.h"

#include "engine/device/Device.h"
#include "engine/preferences/Preferences.h"
#include "engine/registry/Format.h"
#include "foundation/localization/LocalizationConfig.h"

namespace Solvane {

namespace {

// Bounds the growth of texts that insert themselves or each other. It is compared with string
// sizes, so it counts bytes, not characters.
constexpr std::size_t MAX_LENGTH = 1'000'000;
constexpr char InnerKey = '#';
constexpr std::string_view ReplaceIndexedValueKeyHeader = "@%";

/// The next "{name}" from a place on: braces around anything without blanks and braces. Empty when there is
/// none.
std::string_view FindPlaceholder(std::string_view text, std::size_t from) {
  for (std::size_t open = text.find('{', from); open != std::string_view::npos;
       open = text.find('{', open + 1)) {
    // The first brace or blank after the opening brace decides. In "{a {b}" the blank rejects the
    // first brace, the search goes on at the second one, and "{b}" is returned. "{}" is passed
    // over too.
    const std::size_t end = text.find_first_of("{} \t\r\n\v\f", open + 1);
    if (end == std::string_view::npos) break;
    if (text[end] == '}' && end > open + 1) return text.substr(open, end + 1 - open);
  }
  return {};
}

// The search goes on behind each place in the original text, so an inserted value is not searched
// again in the same call. Once an insertion would exceed MAX_LENGTH, that place and all later ones
// stay as they are.
std::string Replace(std::string_view text, std::string_view place, std::string_view value) {
  std::string result;
  std::size_t done = 0;
  for (std::size_t at = text.find(place);
       at != std::string_view::npos && result.size() + value.size() + text.size() - done <= MAX_LENGTH;
       at = text.find(place, done)) {
    result.append(text, done, at - done).append(value);
    done = at + place.size();
  }
  return result.append(text.substr(done));
}

}  // namespace

void LocalizationManager::Describe(Class<LocalizationManager>& c) {
  c.Name("Solvane.Localization.LocalizationManager");
}

void LocalizationManager::Initialize() {
  const auto config = GetNode().GetComponent<LocalizationConfig>();
  textManager = TextManager(config->filesPath, config->textTemplatesPath, config->fallbackLanguage,
                            static_cast<std::uint32_t>(config->languagesMask));
  if (config->fontsManagerEnabled) fontsManager = Just(config->fontsConfiguration);
  if (UseStoredLanguage()) return;
  const Language system = GetSystemLanguage();
  // The system's language may be one that the mask left out, so its table is checked before the
  // switch. Otherwise SetLanguage would throw and the fallback would never be tried.
  if (textManager.GetLocalizations().contains(system)) return SetLanguage(system);
  const auto fallback = EnumFromText<Language>(config->fallbackLanguage);
  if (!fallback.IsPresent())
    throw InvalidOperationException("No language has the code " + config->fallbackLanguage);
  SetLanguage(fallback.ValueOrDefault());
}

// Returns false when nothing usable is stored, and Initialize then goes on to the system's
// language.
bool LocalizationManager::UseStoredLanguage() {
  const std::string stored = GetPreferences().GetText(PreferenceKey);
  if (stored.empty()) return false;
  try {
    const auto language = EnumFromText<Language>(stored);
    // An unknown code raises the same exception as SetLanguage does for a language without a
    // table, so one handler covers both and a stale preference doesn't stop the start.
    if (!language.IsPresent()) throw KeyNotFoundException(stored);
    SetLanguage(language.ValueOrDefault());
    GetLog().Info("I18n: The language was set from the stored preference " + stored);
    return true;
  } catch (const KeyNotFoundException& error) {
    GetLog().Warning(std::string("I18n: The stored preference cannot be used. ") + error.what());
    return false;
  }
}

// Choosing the current language again neither saves nor notifies. Initialize calls SetLanguage
// directly: currentLanguage starts as en, so a first start in English would not be stored through
// this method.
void LocalizationManager::SetCurrentLanguage(Language value) {
  if (value != currentLanguage) SetLanguage(value);
}

void LocalizationManager::SetLanguage(Language lang) {
  // Comes first because it throws for a language that is not loaded; currentLanguage, the
  // preference and the listeners are then untouched.
  textManager.SetCurrentLang(lang);
  // The exchange yields the old language for the event and sets the new one, which GetLanguageCode
  // reads on the next line.
  const LanguageChangedEventArgs args(std::exchange(currentLanguage, lang), lang);
  GetPreferences().SetText(PreferenceKey, GetLanguageCode());
  GetPreferences().Save();
  languageChangedListeners.Raise(args);
}

Language LocalizationManager::GetSystemLanguage() {
  return Get2LetterISOCodeFromSystemLanguage(GetDevice().facts.language, Language::en);
}

Language LocalizationManager::Get2LetterISOCodeFromSystemLanguage(std::string_view systemLanguage,
                                                                  Language defaultLanguage) {
  const std::string_view code = systemLanguage.substr(0, systemLanguage.find_first_of("-_"));
  const auto has = [&](std::string_view part) { return systemLanguage.find(part) != std::string_view::npos; };
  // Chinese is told apart by script or region: "zh-Hans-HK" and "zh-CN" give cn, while "zh-TW" and
  // a bare "zh" give zh_rHK. The comparison is case-sensitive.
  if (code == "zh") return has("Hans") || has("CN") || has("SG") ? Language::cn : Language::zh_rHK;
  if (code == "no" || code == "nn") return Language::nb;
  return EnumFromText<Language>(code).ValueOr(defaultLanguage);
}

std::string LocalizationManager::GetLanguageName(Language lang) {
  // The names are found by the enum's numeric value, so their order must follow that of Language.
  // A value beyond the table gives "Unknown".
  constexpr std::array names{"English", "Spanish", "Portuguese",        "French",  "Italian",
                             "German",  "Catalan", "ChineseSimplified", "Chinese", "Danish",
                             "Greek",   "Finnish", "Japanese",          "Korean",  "Norwegian",
                             "Dutch",   "Russian", "Swedish",           "Turkish"};
  const auto place = static_cast<std::size_t>(lang);
  return place < names.size() ? names[place] : "Unknown";
}

std::string LocalizationManager::GetText(std::string_view key, const NamedValues& replaceObj,
                                         int iterationLimit) const {
  std::string text = (*this)[key];
  // If a key's text is "{#TID_a}" and that text is "Hi {name}", the first pass gives "Hi {name}",
  // the second fills in the name and the third changes nothing and ends the loop. A limit of 0
  // still allows one pass.
  for (int pass = 0; pass <= iterationLimit; ++pass) {
    std::string next = ReplaceText(text, replaceObj);
    if (next == text) break;
    text = std::move(next);
  }
  return text;
}

std::string LocalizationManager::ReplaceText(std::string_view text, const NamedValues& parameters) const {
  std::string result;
  std::size_t done = 0;
  for (std::string_view found = FindPlaceholder(text, 0); !found.empty();
       found = FindPlaceholder(text, done)) {
    const std::string_view inner = found.substr(1, found.size() - 2);
    const Value* parameter = parameters.Find(inner);
    // The '#' is tested first, so a named value can't stand in for a text. An unknown name is
    // replaced by itself, which lets GetText notice that nothing changes any more.
    const std::string replacement = inner.starts_with(InnerKey) ? (*this)[inner.substr(1)]
                                    : parameter != nullptr      ? parameter->ToString()
                                                                : std::string(found);
    if (result.size() + replacement.size() + text.size() - done > MAX_LENGTH) break;
    // The placeholder is a view into the text, so the distance between the two pointers is its
    // position.
    const auto place = static_cast<std::size_t>(found.data() - text.data());
    result.append(text, done, place - done).append(replacement);
    done = place + found.size();
  }
  return result.append(text.substr(done));
}

std::string LocalizationManager::FillIn(std::string text, const std::vector<Value>& replaceObj) {
  // Places count from 1: the first value goes to "@%1". Places without a value remain in the text.
  for (std::size_t i = 0; i < replaceObj.size(); ++i)
    text = Replace(text, std::string(ReplaceIndexedValueKeyHeader) + std::to_string(i + 1),
                   replaceObj[i].ToString());
  return text;
}

std::string LocalizationManager::Format(std::string_view key, const std::vector<Value>& args) const {
  return GantryEngine::Format((*this)[key], args);
}

bool LocalizationManager::IsDynamicText(std::string_view text) const {
  return !FindPlaceholder((*this)[text], 0).empty() ||
         text.find(ReplaceIndexedValueKeyHeader) != std::string_view::npos;
}

Ref<Font> LocalizationManager::GetFont(const std::string& id) const {
  return fontsManager.Map([&](const FontsManager& fonts) { return fonts.GetFont(currentLanguage, id); })
      .ValueOrDefault();
}

// Looks the font up among those of the default language. The id it returns is what GetFont takes
// to find the matching font of the current language.
std::string LocalizationManager::GetDefaultFontId(const Ref<Font>& font) const {
  return fontsManager.Map([&](const FontsManager& fonts) { return fonts.defaultLang.GetFontId(font); })
      .ValueOrDefault();
}

}  // namespace Solvane
