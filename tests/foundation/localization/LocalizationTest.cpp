/*
 * Follows game texts from raw files to the finished string: parsing, choosing and storing the
 * language, filling in values, and formatting numbers. Most tests register small resource files,
 * then call Start, which wakes a node with the configuration and both managers on it. Resources
 * must therefore be added before Start. Errors met while loading are checked through the collected
 * log rather than by catching them, since a faulty file does not stop the managers from starting.
 */
#include "foundation/localization/GameLocalizationManager.h"
#include "foundation/localization/LocalizationConfig.h"
#include "foundation/localization/LocalizationUtils.h"
#include "tests/foundation/FoundationTest.h"

using namespace Solvane;
using Game::GameLocalizationManager;

namespace {

TEST(CsvLocalizationParser, ReadsTexts) {
  // Keys are stored in upper case, texts are trimmed, and whatever follows a second separator is a
  // note. Entries of the table passed in stay unless the file has the same key, so TID_OLD
  // survives and TID_A is replaced, first by one and at last by again. Line breaks inside quotes
  // become a plain newline, and quotes within an unquoted text are kept.
  const TextTable texts = CsvLocalizationParser::Parse(
      "A heading; ignored\r\n"
      "TID_a; one ;a note\r"
      "tid_b;goes on\n"
      "\n"
      "TTID_lower;{x}\n"
      "\"TID_q\";\"quoted\"\n"
      "\"TID_long\";\"first\r\n"
      "second\"\n"
      "TID_a;again\n"
      "TID_plain;says \"hi\"",
      {{"TID_A", "before"}, {"TID_OLD", "old"}});
  const TextTable expected{{"TID_A", "again"},  {"TID_LONG", "first\nsecond"}, {"TID_OLD", "old"},
                           {"TID_Q", "quoted"}, {"TTID_LOWER", "{x}"},         {"TID_PLAIN", "says \"hi\""}};
  EXPECT_EQ(texts, expected);
  // The lower-case tid_ does not begin a new entry, so the line is taken as a continuation of the
  // text above, separator included.
  EXPECT_EQ(CsvLocalizationParser::Parse("TID_a;one\ntid_b;more").at("TID_A"), "one\ntid_b;more");
  try {
    CsvLocalizationParser::Parse("TID_a;one\n\nTID_b");
    FAIL();
  } catch (const FormatException& error) {
    EXPECT_STREQ(error.what(), "Line 3 has no text: TID_b");
  }
}

class LocalizationTest : public FoundationTest {
protected:
  // Each language has one bit in the mask; several are joined with a bitwise or.
  static constexpr int EN = 1 << 0, ES = 1 << 1, HK = 1 << 8;

  /// Starts the managers on the languages of a mask.
  LocalizationManager& Start(int mask, const std::string& templates = "", const std::string& files = "") {
    // The node is inactive while it is put together, so the managers find the finished
    // configuration when activation wakes them. On an active node they would wake before the
    // fields and their sibling components were in place.
    const auto node = SceneNode::Create("Localization");
    node->SetActive(false);
    const auto config = node->AddComponent<LocalizationConfig>();
    config->languagesMask = mask;
    config->textTemplatesPath = templates;
    config->filesPath = files;
    node->AddComponent<LocalizationManager>();
    node->AddComponent<GameLocalizationManager>();
    node->SetActive(true);
    return *LocalizationManager::Instance();
  }
  std::string Stored() { return GetPreferences().GetText("LanguageSelected"); }
};

TEST_F(LocalizationTest, FallsBackTextByText) {
  // Each language lacks something: Spanish has no TID_no and the third has no TID_yes. The
  // template refers to both, so each answer shows which parts came from English.
  AddResources({{"en.txt", "TID_yes;Yes\nTID_no;No"},
                {"es.txt", "TID_yes;S\u00ed"},
                {"zh-rHK.txt", "TID_no;\u4e0d"},
                {"templates.txt", "TTID_both;{#tid_yes}/{#TID_no}\nTID_no;never"}});
  auto& texts = Start(EN | ES | HK, "templates");
  // A template whose key already exists in a language is reported and skipped; its text never
  // appears in any answer below.
  EXPECT_EQ(logged[0], "Error: Key duplicated TID_NO");
  EXPECT_EQ(texts.GetText("ttid_BOTH"), "Yes/No");
  texts.SetCurrentLanguage(Language::es);
  EXPECT_EQ(texts.GetText("TTID_both"), "S\u00ed/No");
  texts.SetCurrentLanguage(Language::zh_rHK);
  EXPECT_EQ(texts.GetText("TTID_both"), "Yes/\u4e0d");
  // The preference holds the name of the enum value, with an underscore, while the file name has a
  // hyphen.
  EXPECT_EQ(Stored(), "zh_rHK");
  EXPECT_EQ(texts.GetTextManager().GetAvailableLanguages(),
            (std::vector{Language::en, Language::es, Language::zh_rHK}));
}

TEST_F(LocalizationTest, TheFirstLanguageIsTheSystems) {
  AddResources({{"en.txt", "TID_yes;Yes"}, {"es.txt", ""}});
  struct Case {
    const char *system, *stored, *expected, *logged;
  };
  // A stored language comes before that of the system, provided it is loaded. Otherwise a warning
  // is logged and the system's language decides, with its region cut off; a system language that
  // is not loaded leads to English.
  const Case cases[] = {
      {"es-MX", "", "es", nullptr},
      {"sv", "", "en", nullptr},
      {"es", "en", "en", "Log: I18n: The language was set from the stored preference en"},
      {"es", "sv", "es", "Warning: I18n: The stored preference cannot be used. Key not found: sv"},
      {"es", "xx", "es", "Warning: I18n: The stored preference cannot be used. Key not found: xx"},
  };
  for (const Case& c : cases) {
    // The log is compared as a whole, so each round has to begin with an empty one.
    logged.clear();
    device.facts.language = c.system;
    GetPreferences().SetText("LanguageSelected", c.stored);
    auto& manager = Start(EN | ES);
    EXPECT_EQ(manager.GetLanguageCode(), c.expected) << c.system << c.stored;
    EXPECT_EQ(Stored(), c.expected);
    EXPECT_EQ(logged, c.logged == nullptr ? Lines{} : Lines{c.logged});
    // The manager is reached through a single instance, so this one has to go before the next
    // round starts another.
    DestroyNow(Ref<SceneNode>(&manager.GetNode()));
  }
  // Chinese is split by region: zh-CN has its own value, and zh or zh-TW go to the other. Hyphen
  // and underscore both end the language part, and an unknown tag returns the fallback passed in.
  const std::pair<const char*, Language> tags[] = {{"zh-CN", Language::cn},  {"zh-TW", Language::zh_rHK},
                                                   {"zh", Language::zh_rHK}, {"nn-NO", Language::nb},
                                                   {"pt_BR", Language::pt},  {"xx", Language::ko}};
  for (const auto& [tag, language] : tags)
    EXPECT_EQ(LocalizationManager::Get2LetterISOCodeFromSystemLanguage(tag, Language::ko), language) << tag;
}

class Listener : public Component {
public:
  void Hear(const LanguageChangedEventArgs& args) {
    heard += EnumText(args.GetOldLang()) + ">" + EnumText(args.GetNewLang()) + " ";
  }
  std::string heard;
};

TEST_F(LocalizationTest, AChangeIsStoredAndToldOnce) {
  AddResources({{"en.txt", ""}, {"es.txt", ""}});
  auto& manager = Start(EN | ES);
  const auto listener = SceneNode::Create("listener")->AddComponent<Listener>();
  manager.AddLanguageChangedListener(listener.Get(), &Listener::Hear);
  // English is already current, so this must not reach the listener; otherwise its text would hold
  // a second entry.
  manager.SetCurrentLanguage(Language::en);
  manager.SetCurrentLanguage(Language::es);
  EXPECT_THROW(manager.SetCurrentLanguage(Language::fr), KeyNotFoundException);
  EXPECT_EQ(manager.GetCurrentLanguage(), Language::es) << "A language that is not loaded changes nothing";
  // A second Preferences object on the same folder shows that the choice was written out and is
  // not merely held in memory.
  EXPECT_EQ(Preferences(options.GetProfileFolder()).GetText("LanguageSelected"), "es");
  manager.RemoveLanguageChangedListener(listener.Get(), &Listener::Hear);
  // This is a real change back to English, made after the listener was removed, so what was heard
  // must still end with es.
  GameLocalizationManager::Instance()->SetUserLanguage(Language::en);
  EXPECT_EQ(listener->heard, "en>es ");
}

TEST_F(LocalizationTest, FillsInValuesAndTexts) {
  AddResources({{"en.txt",
                 "TID_hello;Hello {name}, { } {} {other}!\n"
                 "TID_outer;<{#tid_inner}>\nTID_inner;{#TID_name_{kind}}\nTID_name_ship;ship\n"
                 "TID_self;{#TID_self}x\nTID_double;{#TID_double}{#TID_double}\n"
                 "TID_places;@%2 of @%1@%3\nTID_missing;{#tid_nobody}\nTID_format;{1:0.00}-{0}"}});
  const auto& texts = Start(EN);
  // The inserted value is itself a reference and is resolved in turn. Braces without a matching
  // value stay as they are.
  EXPECT_EQ(texts.GetText("TID_hello", NamedValues{{"name", "{#TID_name_ship}"}}),
            "Hello ship, { } {} {other}!");
  // The inner braces are filled first: kind turns {#TID_name_{kind}} into {#TID_name_ship}, which
  // then gives ship.
  EXPECT_EQ(texts.GetText("TID_outer", NamedValues{{"kind", "ship"}}), "<ship>");
  EXPECT_EQ(texts.GetText("TID_missing"), "TID_NOBODY");
  EXPECT_EQ(texts.GetText("se\u00f1or"), "SE\u00d1OR");
  // Each round replaces the reference by the whole text and so adds one x. A limit of 1 ends with
  // three of them and the default limit with 258, instead of running forever.
  EXPECT_EQ(texts.GetText("TID_self"), "{#TID_self}" + std::string(258, 'x'));
  EXPECT_EQ(texts.GetText("TID_self", {}, 1), "{#TID_self}xxx");
  // Two references to itself double the text in each round, so a limit on rounds alone would not
  // contain it; the length has to be bounded too.
  EXPECT_LE(texts.GetText("TID_double").size(), 1'000'000);
  // Places are numbered from 1, and an empty value removes its place. Format below counts from 0
  // instead.
  EXPECT_EQ(texts.GetText("TID_places", {3, "two", {}}), "two of 3");
  EXPECT_EQ(texts.Format("TID_format", {"a", 1.5F}), "1.50-a");
  EXPECT_TRUE(texts.IsDynamicText("TID_hello") && texts.IsDynamicText("@%1"));
  EXPECT_FALSE(texts.IsDynamicText("TID_name_ship"));

  const auto& game = *GameLocalizationManager::Instance();
  // Unlike an empty value, a value that was not passed leaves its place visible.
  EXPECT_EQ(game.GetText("TID_places", {"3"}), "@%2 of 3@%3");
  // The second key is used when the first has no text, and as the next check shows, it is filled
  // with the same values.
  EXPECT_EQ(game.GetText("TID_nobody", "TID_name_ship"), "ship");
  EXPECT_EQ(game.GetText("TID_nobody", {"3", "2", "!"}, "TID_places"), "2 of 3!");
}

TEST_F(LocalizationTest, ReadyTablesAreCompletedFromTheFallback) {
  AddResources({{"templates.txt", "TID_c;shared"}});
  TextManager texts({{Language::en, {{"TID_A", "a"}, {"TID_B", "b"}}}, {Language::es, {{"TID_A", "la a"}}}},
                    "templates", "en");
  texts.SetCurrentLang(Language::es);
  // The Spanish table has its own TID_A, takes TID_B from English and TID_C from the templates: la
  // a, b and shared.
  EXPECT_EQ(texts["TID_a"] + texts["TID_b"] + texts["TID_c"], "la abshared");
  EXPECT_EQ(logged, Lines{"Log: Add fallback lang en to lang es"});
  // With ready tables a key that is also in the templates throws, whereas a clash in loaded files
  // is logged.
  EXPECT_THROW(TextManager({{Language::en, {{"TID_C", ""}}}}, "templates", "en"), DuplicateKeyException);
}

TEST_F(LocalizationTest, AMissingLanguageLeavesKeysAsTexts) {
  AddResources({{"en.txt", "TID_yes;Yes"}});
  // One missing file leaves the manager without any texts, English ones included, so the key
  // itself is returned in upper case.
  EXPECT_EQ(Start(EN | ES).GetText("TID_yes"), "TID_YES");
  ASSERT_EQ(logged.size(), 1);
  EXPECT_TRUE(logged[0].starts_with("Exception: There are no texts es")) << logged[0];
}

TEST_F(LocalizationTest, TellsWhichTextsAreNotInUtf8) {
  using namespace std::string_literals;
  // Three encodings are tried: UTF-16 with a byte order mark, UTF-16 without one, and a lone byte
  // that begins a UTF-8 sequence but is not continued. The s suffix keeps the zero bytes, at which
  // a plain literal would end.
  AddResources({{"en.txt", "TID_yes;Yes"},
                {"es.txt", "\xFF\xFET\0I\0D\0_\0"s},
                {"pt.txt", "\0T\0I\0D\0_"s},
                {"fr.txt", "TID_yes;Ou\xEF"}});
  Start(EN | ES | 1 << 2 | 1 << 3);
  EXPECT_EQ(logged, (Lines{"Error: es must be saved in UTF-8", "Error: pt must be saved in UTF-8",
                           "Error: fr must be saved in UTF-8"}));
}

/// On the texts that players get.
TEST_F(LocalizationTest, WritesNumbersAndDurations) {
  AddShippedResources();
  Start(EN | ES, "Localization/templates", "Localization");
  // At most two neighbouring units are written, and a zero in the second is left out together with
  // everything smaller. So 3601 seconds are 1h and not 1h 1s, and 90061 seconds, which are 1d 1h
  // 1m 1s, become 1d 1h. Negative durations count as zero.
  const std::pair<int, const char*> durations[] = {
      {-5, "0s"},   {59, "59s"},     {60, "1m"},    {61, "1m 1s"},
      {3601, "1h"}, {7260, "2h 1m"}, {86400, "1d"}, {90061, "1d 1h"},
  };
  for (const auto& [seconds, text] : durations)
    EXPECT_EQ(Game::LocalizationUtils::FormatTimeSpan(seconds), text) << seconds;
  // The sign is no digit of a group: -999 gets no comma.
  const std::pair<int, const char*> numbers[] = {
      {0, "0"}, {999, "999"}, {-999, "-999"}, {1000, "1,000"}, {-1234567, "-1,234,567"}};
  for (const auto& [number, text] : numbers) EXPECT_EQ(Game::LocalizationUtils::FormatNumber(number), text);
}

TEST(ShippedTexts, AreCompleteInEveryLanguage) {
  Host host;
  host.Add(std::make_unique<Resources>());
  const TextManager texts("Localization", "", "", (1 << 0) + (1 << 1));
  const auto& english = texts.GetLocalizations().at(Language::en);
  // Keys are compared in one direction: a key that English lacks is not reported.
  for (const auto& [language, table] : texts.GetLocalizations())
    for (const auto& [key, text] : english)
      EXPECT_TRUE(table.contains(key)) << EnumText(language) << " lacks " << key;
}

}  // namespace
