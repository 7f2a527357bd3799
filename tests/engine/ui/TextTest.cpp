/*
 * Checks texts from line breaking and glyph choice to carets, shrinking, the shared atlas page and
 * missing fonts. The first tests shape strings directly with a font, and the later ones go through
 * Text components and, where drawing matters, whole frames. Positions in a text are byte offsets
 * into its UTF-8 string, so a letter may span several of them. The last test stands outside the
 * fixture because it needs a resource folder without the usual fonts.
 */
#include <filesystem>
#include <fstream>
#include <random>

#include "engine/drawing/Drawing.h"
#include "engine/drawing/null/NullGraphicsDevice.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UIResources.h"
#include "engine/ui/text/FontFile.h"
#include "engine/ui/text/Text.h"
#include "tests/engine/resources/ShippedResources.h"

using namespace GantryEngine;

namespace {

// Loads the shipped fonts, so the expected breaks and sizes depend on their real letter widths.
class TextTest : public testing::Test {
protected:
  TextTest() {
    AddDrawing(host, std::make_unique<NullGraphicsDevice>());
    AddShippedResources(host);
  }

  /// The lines that a text has in a width, with what stands at their ends.
  static std::string GetLines(const std::string& text, float width) {
    TextShape shape(text, *GetResources().Load<Font>("Fonts/Text"));
    shape.Break(width);
    // Lines refer to letters by number, and this turns them into byte offsets. The end of the last
    // line is one past the last letter, as is the start of an empty one, so both map to the end of
    // the text.
    const auto index = [&](std::size_t letter) {
      return letter < shape.GetLetters().size() ? shape.GetLetters()[letter].index : text.size();
    };
    std::string lines;
    for (const auto& line : shape.GetLines())
      lines += "[" + text.substr(index(line.first), index(line.end) - index(line.first)) + "]";
    return lines;
  }

  Host host;
};

TEST_F(TextTest, LinesEndWhereReadersExpectIt) {
  struct Case {
    const char *text, *lines;
    float width;  // in font sizes
  };
  // A width of 0 means no wrapping. Spaces stay at the end of their line, line feeds belong to
  // none, and a word that is too wide stays whole. Chinese may break between characters, broken
  // UTF-8 keeps its bytes, and a flag stays together although it consists of two code points.
  for (const Case& test : {
           Case{"", "[]", 5},
           {"one two three", "[one two ][three]", 5},
           {"one two three", "[one two three]", 0},
           {"one\ntwo\n", "[one][two][]", 0},
           {"Donaudampfschiff fährt", "[Donaudampfschiff ][fährt]", 5},
           {"星际舰队,出击", "[星际舰][队,出][击]", 3},
           {"우주 함대 출격", "[우주 ][함대 ][출격]", 3},
           {"\xFF\xC3(\xE6\x98", "[\xFF\xC3(\xE6\x98]", 0},
           {"Ada 🇩🇪 Bo \xEF\xBF\xBF", "[Ada ][🇩🇪 ][Bo ][\xEF\xBF\xBF]", 2},
       })
    EXPECT_EQ(GetLines(test.text, test.width), test.lines) << test.text;
}

TEST_F(TextTest, TheDisplayFontWritesCapitals) {
  const auto glyphs = [](const char* text, const char* font) {
    const TextShape shape(text, *GetResources().Load<Font>(font));
    std::vector<unsigned> found;
    for (const auto& letter : shape.GetLetters()) found.push_back(letter.glyph);
    return found;
  };
  // Lower case, accents included, yields the glyphs of the capitals, while signs and digits stay
  // as they are. The second check makes sure that lower case does look different in the other
  // font.
  EXPECT_EQ(glyphs("¡Cañón ×2!", "Fonts/Display"), glyphs("¡CAÑÓN ×2!", "Fonts/DisplayMixedCase"));
  EXPECT_NE(glyphs("1h 24m", "Fonts/Display"), glyphs("1h 24m", "Fonts/DisplayMixedCase"));
}

TEST_F(TextTest, CaretsStandBetweenLetters) {
  const auto text = SceneNode::Create("text")->AddComponent<Text>();
  text->GetRectTransform().SetOwnSize({200, 300});
  text->SetAlignment(Alignment::UpperLeft);
  const std::string content = "Grüße an\nalle 星际 Reisenden dort draußen\n";
  text->SetText(content);
  const float line = text->GetLineHeight();
  EXPECT_FLOAT_EQ(text->GetCaret(0).x, -100);
  // Carets stand at the lower end of their line: the upper edge of the rectangle is at 150 and the
  // first line ends one line height below.
  EXPECT_FLOAT_EQ(text->GetCaret(0).y, 150 - line);
  EXPECT_FLOAT_EQ(text->GetCaret(content.size()).x, -100) << "in the empty line at the end";
  // A press right of a caret leads back to it, whatever the width of the letters and lines.
  int carets = 0;
  for (std::size_t i = 0; i < content.size(); ++i) {
    // In UTF-8 the bytes after the first of a letter have 10 as their top bits. Skipping them
    // leaves one caret for each letter, space and line feed: 9 in the first line and 31 in the
    // second make 40.
    if ((content[i] & 0xC0) == 0x80) continue;  // inside a letter
    // Half a line up is the middle of the line's height, and 1 to the right is still nearer to
    // this caret than to the next one.
    EXPECT_EQ(text->GetIndexAt(text->GetCaret(i) + Vector2{1, line / 2}), i) << content.substr(i);
    ++carets;
  }
  EXPECT_EQ(carets, 40);
  // Presses far outside lead to the nearest end of the text.
  EXPECT_EQ(text->GetIndexAt({-500, 500}), 0U);
  EXPECT_EQ(text->GetIndexAt({500, -500}), content.size());
}

TEST_F(TextTest, ShrinksUntilItFits) {
  const auto text = SceneNode::Create("text")->AddComponent<Text>();
  text->GetRectTransform().SetOwnSize({200, 100});
  text->SetText("Unbelievably many words in a small place");
  text->SetFontSize(60);
  // Measured before a smallest size is set, since only that allows the text to shrink.
  const float full = text->GetLineHeight();
  text->SetSmallestSize(10);
  EXPECT_LT(text->GetLineHeight(), full / 2);
  // The lower edge is at -50, and the last caret stands at the bottom of the last line. The 0.1
  // allows for rounding.
  EXPECT_GE(text->GetCaret(text->GetText().size()).y, -50.1F);
}

TEST_F(TextTest, AllLettersOfATextStandOnOnePage) {
  const auto camera = SceneNode::Create("camera")->AddComponent<Camera>();
  camera->GetTransform().SetPosition({0, 0, -5});
  const auto canvas = SceneNode::Create("canvas")->AddComponent<Canvas>();
  canvas->SetCamera(camera);
  const auto text = SceneNode::Create("text", &canvas->GetTransform())->AddComponent<Text>();
  text->GetRectTransform().SetOwnSize({1000, 1000});
  text->SetFontSize(300);
  // Leaves too little room for all the large letters, so the page has to change while the text
  // grows.
  for (int i = 0; i < 8; ++i) GetAtlas().Add(Picture(500, 500));  // half a page
  std::string letters;
  std::shared_ptr<Texture> page;
  int pages = 0;
  // Runs through 58 characters, including the signs between Z and a. None is blank, so each one
  // adds two triangles.
  for (char letter = 'A'; letter <= 'z'; ++letter) {
    letters += letter;
    text->SetText(letters);
    host.RunFrame(0.1F);
    const auto& counts = GetDrawing().GetDevice().GetCounts();
    EXPECT_EQ(counts.triangles, 2 * int(letters.size())) << letters;
    // A single draw call can use only one page, so when a new page begins, the letters already
    // shown have to move there as well.
    EXPECT_EQ(counts.drawCalls, 1);
    // The exchange returns the old page, and the new one is compared by reference after it was
    // stored. The first page differs from the null at the start and counts, so 2 means a single
    // change.
    if (std::exchange(page, GetAtlas().GetPage()) != page) ++pages;
  }
  EXPECT_EQ(pages, 2);
}

TEST(MissingFont, CostsNoMoreThanItsTexts) {
  // The random number keeps test runs at the same time out of each other's folders.
  const auto folder =
      std::filesystem::temp_directory_path() / ("fonts-" + std::to_string(std::random_device{}()));
  std::filesystem::create_directories(folder / "Fonts");
  // The temporary stream closes at the end of the statement, so the file is complete before
  // anything loads it.
  std::ofstream(folder / "Fonts/Other.font") << R"({"files": ["NoSuchFont.ttf", "NotoSans-Bold.ttf"]})";
  Host host;
  std::vector<std::string> errors;
  // Subscribed before the resources are added, so errors at the start count, too. The list is
  // declared first because the callback writes to it by reference.
  const Subscription listening =
      GetLog().onMessage.Subscribe([&](LogLevel, const std::string& message) { errors.push_back(message); });
  AddUI(host);
  AddUIKinds(host.Add(std::make_unique<Resources>(folder)), 1920);
  AddDrawing(host, std::make_unique<NullGraphicsDevice>());

  const auto text = SceneNode::Create("text")->AddComponent<Text>();
  text->SetText("unseen");
  // Two frames, because the error may be reported once and not again with each frame.
  host.RunFrame(0.1F);
  host.RunFrame(0.1F);
  EXPECT_EQ(errors, std::vector<std::string>{"There is no font Fonts/Text: texts stay empty"});
  EXPECT_EQ(text->GetContentSize(Axis::Horizontal), 0);
  text->SetFont(GetResources().Load<Font>("Fonts/Other"));
  EXPECT_EQ(errors.back(), "Fonts/Other.font: there is no font file NoSuchFont.ttf");
  // The first file of the font is missing, so the width has to come from the second. That one is
  // not in the folder either and is found elsewhere.
  EXPECT_GT(text->GetContentSize(Axis::Horizontal), 50);

  // One that can be drawn, but holds no letters for texts, as web fonts do.
  std::ofstream(folder / "Fonts/Drawn.bdf")
      << "STARTFONT 2.1\nFONT drawn\nSIZE 8 75 75\nFONTBOUNDINGBOX 8 1 0 0\nCHARS 1\nSTARTCHAR A\n"
         "ENCODING 65\nSWIDTH 500 0\nDWIDTH 8 0\nBBX 8 1 0 0\nBITMAP\n80\nENDCHAR\nENDFONT\n";
  // The file does have a bitmap for code 65, which is A, but the answer must still be no.
  EXPECT_FALSE(FontFile(folder / "Fonts/Drawn.bdf", 0).Has('A'));
  EXPECT_EQ(errors.back(),
            (folder / "Fonts/Drawn.bdf").string() + " cannot be read as a TrueType or OpenType font");
  std::filesystem::remove_all(folder);
}

}  // namespace
