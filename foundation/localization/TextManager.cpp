/*
 * Builds one table of texts per language and answers lookups in the current one. Gaps are filled
 * while loading: each language's table already contains the fallback's texts and the templates, so
 * a lookup searches a single table. Lookups turn the key into capitals, so the tables have to hold
 * their keys in capitals.
 */
#include "foundation/localization/TextManager.h"

#include <glib.h>

#include "engine/resources/Resources.h"
#include "engine/resources/TextResource.h"
#include "engine/scene/Log.h"
#include "foundation/utils/LetterCase.h"

namespace Solvane {

namespace {

TextTable Read(const std::string& path, TextTable merge = {}) {
  const auto resource = GetResources().Load<TextResource>(path);
  if (!resource) throw InvalidOperationException("There are no texts " + path);
  const std::string& text = resource->GetText();
  // Bad encoding is only logged; the text is parsed all the same.
  if (g_utf8_validate(text.data(), gssize(text.size()), nullptr) == 0)
    GetLog().Error(path + " must be saved in UTF-8");
  try {
    TextTable table = CsvLocalizationParser::Parse(text, std::move(merge));
    // The parsed text is a reference into the resource, so the release has to wait until the
    // parser is done.
    GetResources().Release(resource);
    return table;
  } catch (const FormatException& error) {
    // Adds the path, since the parser is given only the text and can't name the resource.
    throw FormatException(path + ": " + error.what());
  }
}

std::string Join(const std::string& folder, const std::string& name) {
  return folder.empty() || folder.ends_with('/') ? folder + name : folder + "/" + name;
}

std::string ResourceName(Language language) {
  std::string name = EnumText(language);
  std::ranges::replace(name, '_', '-');
  return name;
}

}  // namespace

TextManager::TextManager(const std::string& filesPath, const std::string& textTemplatesPath,
                         const std::string& fallbackLanguage, std::uint32_t languagesMask) {
  TextTable base;
  if (!fallbackLanguage.empty()) base = Read(Join(filesPath, fallbackLanguage));
  if (!textTemplatesPath.empty())
    for (auto& [key, text] : Read(textTemplatesPath))
      if (!base.try_emplace(key, text).second) GetLog().Error("Key duplicated " + key);

  for (const auto& [code, language] : EnumTable(Language{})) {
    // Bit n stands for the language with the value n: a mask of 5 loads the values 0 and 2.
    if ((languagesMask >> static_cast<unsigned>(language) & 1) == 0) continue;
    availableLanguages.push_back(language);
    localizations[language] =
        code == fallbackLanguage ? base : Read(Join(filesPath, ResourceName(language)), base);
  }
}

TextManager::TextManager(Localizations tables, const std::string& textTemplatesPath,
                         const std::string& fallbackLanguage)
    : localizations(std::move(tables)) {
  const Optional<Language> fallback = EnumFromText<Language>(fallbackLanguage);
  const auto base = localizations.find(fallback.ValueOrDefault());
  // Covers both an unknown code and a language without a table. The search above used a default
  // value for an unknown code, so its result counts only after this check.
  if (!fallback.IsPresent() || base == localizations.end()) throw KeyNotFoundException(fallbackLanguage);
  if (!textTemplatesPath.empty())
    for (const auto& [key, text] : Read(textTemplatesPath))
      if (!base->second.try_emplace(key, text).second) throw DuplicateKeyException(key);

  for (auto& [language, table] : localizations) {
    if (language == base->first) continue;
    GetLog().Info("Add fallback lang " + fallbackLanguage + " to lang " + EnumText(language));
    // Inserting leaves existing keys alone, so a language keeps its own texts and gains only the
    // missing ones. The templates must be in the fallback's table by now to be copied along.
    table.insert(base->second.begin(), base->second.end());
  }
}

void TextManager::SetCurrentLang(Language value) {
  if (!localizations.contains(value)) throw KeyNotFoundException(EnumText(value));
  currentLang = value;
}

std::string TextManager::operator[](std::string_view key) const {
  std::string upperKey = ToUpper(key);
  const auto table = localizations.find(currentLang);
  // Without a table, as in an empty manager, the key itself is the answer. ContainsKey tells this
  // case from a stored text.
  if (table == localizations.end()) return upperKey;
  const auto text = table->second.find(upperKey);
  return text == table->second.end() ? upperKey : text->second;
}

bool TextManager::ContainsKey(std::string_view key) const {
  const auto table = localizations.find(currentLang);
  return table != localizations.end() && table->second.contains(ToUpper(key));
}

}  // namespace Solvane
