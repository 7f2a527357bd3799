#pragma once

// Which fonts a language is written in. Texts name a font by its id; what each id means is set up on the node
// of the LocalizationManager.

#include "engine/ui/text/Font.h"
#include "foundation/Engine.h"
#include "foundation/localization/Language.h"

namespace Solvane {

struct FontDefinition {
  static void Describe(Class<FontDefinition>& c);
  std::string id;
  Ref<Font> font;
};

class LangDefinition {
public:
  static void Describe(Class<LangDefinition>& c);

  Language GetLang() const { return lang; }
  void SetLang(Language value) { lang = value; }

  /// The font with this id. An unknown id gives none or, if `strict`, throws an InvalidOperationException.
  Ref<Font> GetFont(const std::string& id, bool strict) const;
  /// The id of a font of that name; an unknown one raises an InvalidOperationException.
  std::string GetFontId(const Ref<Font>& font) const;
  void AddFont(const Ref<Font>& font, const std::string& id) { fonts.push_back({id, font}); }
  void AddOrReplaceFont(const std::string& id, const Ref<Font>& font);
  bool ContainsFont(const Ref<Font>& font) const;

private:
  Language lang = Language::en;
  std::vector<FontDefinition> fonts;
};

struct FontsManager {
  static void Describe(Class<FontsManager>& c);

  /// A language's font, falling back to the default language's; see LangDefinition::GetFont.
  Ref<Font> GetFont(Language lang, const std::string& fontId) const;

  LangDefinition defaultLang;
  std::vector<LangDefinition> languages;
};

}  // namespace Solvane
