#include "foundation/localization/LocalizationConfig.h"

#include "engine/registry/Value.h"
#include "foundation/localization/LocalizationManager.h"

namespace Solvane {

void LocalizationConfig::Describe(Class<LocalizationConfig>& c) {
  c.Name("Solvane.Localization.LocalizationConfig");
  c.Field<&LocalizationConfig::languagesMask>("languagesMask");
  c.Field<&LocalizationConfig::filesPath>("FilesPath");
  c.Field<&LocalizationConfig::textTemplatesPath>("TextTemplatesPath");
  c.Field<&LocalizationConfig::fallbackLanguage>("FallbackLanguage");
  c.Field<&LocalizationConfig::fontsConfiguration>("_fontsConfiguration");
  c.Field<&LocalizationConfig::fontsManagerEnabled>("FontsManagerEnabled");
}

std::vector<std::string> LocalizationConfig::GetLanguages() {
  std::vector<std::string> names;
  for (const auto& member : EnumTable(Language{}))
    names.push_back(LocalizationManager::GetLanguageName(member.value));
  return names;
}

}  // namespace Solvane
