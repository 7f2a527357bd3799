/*
 * Keeps a text widget in step with the player's language. The Refresh methods store the values
 * they get and call Show, which fetches the widget on its first run and writes text and font.
 * OnCreate subscribes to language changes, and each change shows the text again from the stored
 * values.
 */
#include "foundation/localization/TextLocalization.h"

namespace Solvane {

void TextLocalization::Describe(Class<TextLocalization>& c) {
  c.Name("Solvane.Localization.TextLocalization");
  c.Field<&TextLocalization::localizationId>("localizationId");
  c.Field<&TextLocalization::replaceKeys>("ReplaceKeys");
  c.Field<&TextLocalization::ignoreLocalization>("IgnoreLocalization");
  c.Field<&TextLocalization::refreshOnInit>("refreshOnInit");
}

void TextLocalization::OnCreate() {
  // A label that was filled before it woke has missed the changes of language since.
  if (refreshOnInit || label) Show(GetLastSource(), true);
  if (MissingTID()) {
    const Transform* parent = GetTransform().GetParent();
    GetLog().Warning("Missing TID - SceneNode: " + GetNode().GetName() +
                     " - Parent: " + (parent == nullptr ? "null" : parent->GetNode().GetName()));
  }
  LocalizationManager::Instance()->AddLanguageChangedListener(this, &TextLocalization::OnLanguageChanged);
}

void TextLocalization::Refresh(const std::vector<Value>& replaceObjs) {
  // Stored before Show, because GetText reads the values from here, now and after a change of
  // language.
  lastReplaceParams = Just(replaceObjs);
  Show(Source::Values, false);
}

void TextLocalization::Refresh(const NamedValues& replaceObjs) {
  if (replaceKeys.empty()) return Refresh();
  std::vector<Value> values;
  for (const std::string& name : replaceKeys) {
    const Value* value = replaceObjs.Find(name);
    if (value == nullptr) GetLog().Error("Missing replace paramater: " + name);
    // A missing value still takes its place in the list. With the keys "count" and "name", a
    // missing "count" fills @%1 with the marker, and "name" still goes to @%2.
    values.push_back(value != nullptr ? *value : Value("[!!!" + name + "!!!]"));
  }
  Refresh(values);
}

void TextLocalization::RefreshTemplate(const NamedValues& replaceObjs) {
  lastReplaceDictionary = Just(replaceObjs);
  Show(Source::Template, false);
}

bool TextLocalization::MissingTID() const {
  return !ignoreLocalization && (localizationId == DEFAULT_ID || localizationId.empty());
}

// Decides what is shown again when no new values come in. Once a template has been filled, its
// values are preferred for the rest of the label's life.
TextLocalization::Source TextLocalization::GetLastSource() const {
  return lastReplaceDictionary.IsPresent() ? Source::Template
         : lastReplaceParams.IsPresent()   ? Source::Values
                                           : Source::Plain;
}

void TextLocalization::Show(Source source, bool withFont) {
  const auto manager = LocalizationManager::Instance();
  if (!label) {
    label = GetNode().GetComponent<Text>();
    if (!label) throw InvalidOperationException("There is no text on the node " + GetNode().GetName());
    // The key is copied once, so later changes to localizationId don't affect the shown text.
    localeKey = localizationId;
    // The id has to be taken before SetFont below replaces the widget's original font, since it is
    // looked up among the default language's fonts. It stays empty without a font or a fonts
    // configuration, and the font is then left alone.
    fontId = label->GetFont() ? manager->GetDefaultFontId(label->GetFont()) : "";
    withFont = true;
  }
  if (!ignoreLocalization) label->SetText(GetText(source));
  if (withFont && !fontId.empty()) label->SetFont(manager->GetFont(fontId));
}

std::string TextLocalization::GetText(Source source) const {
  const auto manager = LocalizationManager::Instance();
  if (source == Source::Template) return manager->GetText(localeKey, lastReplaceDictionary.ValueOrDefault());
  if (source == Source::Values) return manager->GetText(localeKey, lastReplaceParams.ValueOrDefault());
  return manager->GetText(localeKey);
}

}  // namespace Solvane
