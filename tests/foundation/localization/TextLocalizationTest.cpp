/*
 * Watches labels on scene nodes follow the current language with their texts, values and fonts.
 * The fixture supplies two languages and two fonts; a test starts the manager, adds labels,
 * changes the language and reads what the text component shows. A label remembers its last values
 * and uses them again at each change, including values handed to it before it woke. The last test
 * fills the labels below a node together through the helper.
 */
#include "foundation/localization/LocalizationConfig.h"
#include "foundation/localization/LocalizationHelper.h"
#include "tests/foundation/FoundationTest.h"

using namespace Solvane;

namespace {

class TextLocalizationTest : public FoundationTest {
protected:
  TextLocalizationTest() {
    // Both languages hold the same three keys: a plain text, one with numbered places and one with
    // a named place, the two kinds of value a label can be given.
    AddResources({{"en.txt", "TID_hi;Hi\nTID_level;Level @%1 of @%2\nTID_from;{planet} calls"},
                  {"es.txt", "TID_hi;Hola\nTID_level;Nivel @%1 de @%2\nTID_from;{planet} llama"}});
  }

  /// The manager; with fonts, Spanish is written in another one.
  LocalizationManager& Start(bool fonts = false) {
    const auto node = SceneNode::Create("Localization");
    node->SetActive(false);
    const auto config = node->AddComponent<LocalizationConfig>();
    // The value 3 sets the two lowest bits, English and Spanish.
    config->languagesMask = 3;
    config->fontsManagerEnabled = fonts;
    // The fonts are configured in either case; fontsManagerEnabled decides whether they are used.
    // The same id, body, links the usual font to its Spanish counterpart.
    config->fontsConfiguration.defaultLang.AddFont(&usual, "body");
    config->fontsConfiguration.languages.emplace_back().SetLang(Language::es);
    config->fontsConfiguration.languages[0].AddFont(&spanish, "body");
    node->AddComponent<LocalizationManager>();
    node->SetActive(true);
    return *LocalizationManager::Instance();
  }

  Ref<TextLocalization> AddLabel(const char* tid, std::vector<std::string> replaceKeys = {},
                                 Transform* parent = nullptr) {
    // The node stays inactive until its key, its replace keys and the text component are in place,
    // because the label needs them when it wakes. The key also serves as the node's name.
    const auto node = SceneNode::Create(tid, parent);
    node->SetActive(false);
    const auto label = node->AddComponent<TextLocalization>();
    label->localizationId = tid;
    label->replaceKeys = std::move(replaceKeys);
    node->AddComponent<Text>()->SetFont(&usual);
    node->SetActive(true);
    return label;
  }
  static std::string Shown(const Ref<TextLocalization>& label) {
    return label->GetNode().GetComponent<Text>()->GetText();
  }

  Font usual{"Usual"}, spanish{"Spanish"};
};

TEST_F(TextLocalizationTest, FollowsTheLanguageWithItsLastValues) {
  auto& manager = Start();
  const auto plain = AddLabel("TID_hi");
  const auto level = AddLabel("TID_level", {"level", "best"});
  const auto from = AddLabel("TID_from");
  // Before any values are given, the places are shown as they stand in the text.
  EXPECT_EQ(Shown(plain) + Shown(level) + Shown(from), "HiLevel @%1 of @%2{planet} calls");

  // The order of replaceKeys decides the place, not that of the values passed: level fills @%1 and
  // best fills @%2.
  level->Refresh(NamedValues{{"best", 9}, {"level", 3}});
  from->RefreshTemplate({{"planet", "Mars"}});
  // The text has no numbered place for this value, and the named ones given just before it are
  // kept for the next change of language.
  from->Refresh(std::vector<std::string>{"ignored"});
  // The key is changed after the first text was set, so it has no effect on what follows.
  plain->localizationId = "TID_from";
  manager.SetCurrentLanguage(Language::es);
  EXPECT_EQ(Shown(plain), "Hola") << "The key is that of the first text";
  EXPECT_EQ(Shown(level), "Nivel 3 de 9");
  EXPECT_EQ(Shown(from), "Mars llama");

  // New values replace the earlier set as a whole. The old 9 for best is not carried over, so its
  // place shows a marker and an error is logged.
  level->Refresh(NamedValues{{"level", 4}});
  EXPECT_EQ(Shown(level), "Nivel 4 de [!!!best!!!]");
  EXPECT_EQ(logged, Lines{"Error: Missing replace paramater: best"});
  DestroyNow(Ref<SceneNode>(&level->GetNode()));
  // Nothing is expected here except that the change does not call the destroyed label.
  manager.SetCurrentLanguage(Language::en);
}

TEST_F(TextLocalizationTest, GetsTheFontOfTheLanguage) {
  auto& manager = Start(true);
  const auto label = AddLabel("TID_hi");
  const auto untouched = AddLabel("");
  const auto text = untouched->GetNode().GetComponent<Text>();
  // Ignoring localization protects the text, so Ann stays through the change, but the font still
  // follows the language.
  untouched->ignoreLocalization = true;
  text->SetText("Ann");
  EXPECT_EQ(text->GetFont().Get(), &usual);
  manager.SetCurrentLanguage(Language::es);
  EXPECT_EQ(text->GetFont().Get(), &spanish);
  EXPECT_EQ(text->GetText(), "Ann");
  EXPECT_EQ(label->GetNode().GetComponent<Text>()->GetFont().Get(), &spanish);
  EXPECT_EQ(AddLabel("TID_hi")->GetNode().GetComponent<Text>()->GetFont().Get(), &spanish) << "at its wake";
  // An unknown id throws, and so does a font that is listed for Spanish alone when its default id
  // is asked for.
  EXPECT_THROW(manager.GetFont("title"), InvalidOperationException);
  EXPECT_THROW(manager.GetDefaultFontId(&spanish), InvalidOperationException);
}

TEST_F(TextLocalizationTest, ALabelFilledBeforeItWakesCatchesUp) {
  auto& manager = Start(true);
  const auto node = SceneNode::Create("label");
  node->SetActive(false);
  const auto label = node->AddComponent<TextLocalization>();
  label->localizationId = "TID_level";
  node->AddComponent<Text>()->SetFont(&usual);
  // The values arrive while the label is asleep, and the language changes before it wakes.
  // Activation has to bring both together, in text and font.
  label->Refresh(std::vector{3, 9});
  manager.SetCurrentLanguage(Language::es);
  node->SetActive(true);
  EXPECT_EQ(Shown(label), "Nivel 3 de 9");
  EXPECT_EQ(node->GetComponent<Text>()->GetFont().Get(), &spanish);
}

TEST_F(TextLocalizationTest, TellsWhatIsMissing) {
  Start();
  const auto panel = SceneNode::Create("Panel");
  const auto label = AddLabel("", {}, &panel->GetTransform());
  EXPECT_TRUE(label->MissingTID());
  // The warning in the log still has an empty name, which shows that it was written before this
  // renaming and not repeated after it.
  label->GetNode().SetName("Name");
  // The panel is active and has no text component, so the label wakes at once and fails. The
  // exception ends up in the log instead of leaving this call.
  panel->AddComponent<TextLocalization>();
  ASSERT_EQ(logged.size(), 2);
  EXPECT_EQ(logged[0], "Warning: Missing TID - SceneNode:  - Parent: Panel");
  EXPECT_TRUE(logged[1].starts_with("Exception: There is no text on the node Panel")) << logged[1];
}

TEST_F(TextLocalizationTest, AWholeScreenIsFilledAtOnce) {
  Start();
  const auto screen = SceneNode::Create("screen");
  const auto level = AddLabel("TID_level", {"level", "best"}, &screen->GetTransform());
  const auto from = AddLabel("TID_from", {}, &screen->GetTransform());
  // An inactive label must be filled too, so that it is right when it is shown later.
  from->GetNode().SetActive(false);
  const NamedValues values{{"planet", "Mars"}, {"level", 1}, {"best", 2}};
  // The screen holds two labels, so the three entries returned do not count labels; they match the
  // three values passed.
  EXPECT_EQ(LocalizationHelper::RefreshLabels(*screen, values).size(), 3);
  EXPECT_EQ(Shown(level) + "; " + Shown(from), "Level 1 of 2; Mars calls");

  // The text is put in by hand, and the next call fills the places found in it instead of loading
  // the text of the key. As best is the second replace key, 5 goes to @%2; level has no value, so
  // its place is emptied and an error logged.
  level->GetNode().GetComponent<Text>()->SetText("Best: @%2/@%1");
  EXPECT_EQ(LocalizationHelper::RefreshIndexesFromText(*screen, {{"best", 5}}).size(), 1);
  EXPECT_EQ(Shown(level), "Best: 5/");
  EXPECT_EQ(logged, Lines{"Error: Missing key 'level' required by TID_level"});
}

}  // namespace
