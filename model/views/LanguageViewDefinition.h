#pragma once

#include "model/catalogs/BaseCatalog.h"

namespace GameCatalog {

/// A language that the player can choose; its id is the language's code in lower case.
class LanguageViewDefinition final : public BaseCatalogEntry {
public:
  LanguageViewDefinition() = default;
  LanguageViewDefinition(std::string languageId, std::string shownName)
      : BaseCatalogEntry(std::move(languageId)), name(std::move(shownName)) {}
  static void Describe(Class<LanguageViewDefinition>& c);

  /// The name that the language selector shows.
  const std::string& GetName() const { return name; }

private:
  std::string name;
};

class LanguagesViewCatalog final : public BaseCatalog<LanguageViewDefinition> {
public:
  LanguagesViewCatalog() : BaseCatalog("LanguagesViewCatalog") {}
};

}  // namespace GameCatalog
