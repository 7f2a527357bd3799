#pragma once

// Shows a localized text in the text widget on its node, in the language and the font of the player.
//
// Values come in two ways. Positional ones (@%1 in the text) are named in the order of their places by
// `replaceKeys`; a template ({name} in the text) takes them by name. What a label was given last is used
// again when the language changes; a template's values win over positional ones.

#include "engine/registry/Value.h"
#include "engine/ui/text/Text.h"
#include "foundation/Engine.h"
#include "foundation/localization/LocalizationManager.h"

namespace Solvane {

class TextLocalization : public Component {
public:
  static void Describe(Class<TextLocalization>& c);

  static constexpr const char* DEFAULT_ID = "TID_MISSING_ID";

  void Refresh() { Show(Source::Plain, false); }
  /// Shows the text with one value.
  void Refresh(const Value& replaceObj) { Refresh(std::vector<Value>{replaceObj}); }
  /// Shows the text with positional values.
  void Refresh(const std::vector<Value>& replaceObjs);
  template <class T>
  void Refresh(const std::vector<T>& replaceObjs) {
    Refresh(std::vector<Value>(replaceObjs.begin(), replaceObjs.end()));
  }
  /// Shows the text with the values that `replaceKeys` names. A missing one is logged and shown as
  /// "[!!!name!!!]".
  void Refresh(const NamedValues& replaceObjs);
  /// Shows the text with named values.
  void RefreshTemplate(const NamedValues& replaceObjs);

  /// Whether the label needs a key and has none.
  bool MissingTID() const;
  const std::string& GetTid() const { return localizationId; }

  void OnCreate() override;

  std::string localizationId = DEFAULT_ID;  // read when the label first shows its text
  std::vector<std::string> replaceKeys;
  bool ignoreLocalization = false;  // leaves the widget's text alone, but not its font
  bool refreshOnInit = true;

private:
  enum class Source { Plain, Values, Template };

  Source GetLastSource() const;
  void Show(Source source, bool withFont);
  std::string GetText(Source source) const;
  void OnLanguageChanged(const LanguageChangedEventArgs& /*args*/) { Show(GetLastSource(), true); }

  Ref<Text> label;  // none until the first text
  std::string localeKey;
  std::string fontId;  // empty for the game's usual font
  Optional<std::vector<Value>> lastReplaceParams;
  Optional<NamedValues> lastReplaceDictionary;
};

/// An alias of TextLocalization for templates.
class UITextComponentLocalization final : public TextLocalization {
public:
  static void Describe(Class<UITextComponentLocalization>& c) {
    c.Name("Solvane.Localization.UITextComponentLocalization").Extends<TextLocalization>();
  }
};

}  // namespace Solvane
