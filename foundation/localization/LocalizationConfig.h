#pragma once

#include "foundation/Engine.h"
#include "foundation/localization/FontsManager.h"

namespace Solvane {

/// Which texts the LocalizationManager on the same node loads.
class LocalizationConfig : public Component {
public:
  static void Describe(Class<LocalizationConfig>& c);

  /// The English names of all languages, in the order of their values.
  static std::vector<std::string> GetLanguages();

  std::int32_t languagesMask = 0;       // bit i offers the language of value i
  std::string filesPath;                // the folder of the languages' text resources
  std::string textTemplatesPath;        // a text resource that all languages share, or empty
  std::string fallbackLanguage = "en";  // a code, or empty
  FontsManager fontsConfiguration;
  bool fontsManagerEnabled = false;  // turns the fonts configuration on
};

}  // namespace Solvane
