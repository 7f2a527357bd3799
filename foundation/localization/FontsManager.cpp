#include "foundation/localization/FontsManager.h"

#include "engine/registry/Value.h"

namespace Solvane {

void FontDefinition::Describe(Class<FontDefinition>& c) {
  c.Name("Solvane.Localization.FontDefinition").Field<&FontDefinition::id>("Id");
  c.Field<&FontDefinition::font>("Font");
}

void LangDefinition::Describe(Class<LangDefinition>& c) {
  c.Name("Solvane.Localization.LangDefinition").Field<&LangDefinition::lang>("Lang");
  c.Field<&LangDefinition::fonts>("Fonts");
}

void FontsManager::Describe(Class<FontsManager>& c) {
  c.Name("Solvane.Localization.FontsManager").Field<&FontsManager::defaultLang>("DefaultLang");
  c.Field<&FontsManager::languages>("Languages");
}

Ref<Font> LangDefinition::GetFont(const std::string& id, bool strict) const {
  if (id.empty()) throw ArgumentException("A font needs an id", "id");
  const auto place = std::ranges::find(fonts, id, &FontDefinition::id);
  if (place != fonts.end()) return place->font;
  if (strict) throw InvalidOperationException("Doesn't exist a configuration for id \"" + id + "\"!");
  return nullptr;
}

std::string LangDefinition::GetFontId(const Ref<Font>& font) const {
  if (!font) throw ArgumentException("There is no font to look for", "font");
  if (fonts.empty()) throw InvalidOperationException("Fonts configurations not loaded yet!");
  for (const FontDefinition& definition : fonts)
    if (definition.font && definition.font->ToString() == font->ToString()) return definition.id;
  throw InvalidOperationException("Doesn't exist a configuration for font \"" + font->ToString() + "\"!");
}

void LangDefinition::AddOrReplaceFont(const std::string& id, const Ref<Font>& font) {
  const auto place = std::ranges::find(fonts, id, &FontDefinition::id);
  if (place != fonts.end())
    place->font = font;
  else
    AddFont(font, id);
}

bool LangDefinition::ContainsFont(const Ref<Font>& font) const {
  return std::ranges::any_of(fonts,
                             [&](const FontDefinition& definition) { return definition.font == font; });
}

Ref<Font> FontsManager::GetFont(Language lang, const std::string& fontId) const {
  const auto own = std::ranges::find(languages, lang, &LangDefinition::GetLang);
  const Ref<Font> font = own != languages.end() ? own->GetFont(fontId, false) : nullptr;
  return font ? font : defaultLang.GetFont(fontId, true);
}

}  // namespace Solvane
