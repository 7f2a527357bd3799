// Whatever stands in a text, its readers give a result or an error, never a crash or a hang. One run takes a
// second and is always the same; other texts, for a minute, come with
//
//   foundation_tests --gtest_filter='ArbitraryText.*' --gtest_shuffle --gtest_repeat=60

#include <random>

#include "foundation/collections/CsvHelper.h"
#include "foundation/localization/CsvLocalizationParser.h"
#include "foundation/xml/XmlSerializer.h"
#include "tests/foundation/FoundationTest.h"

using namespace Solvane;

namespace {

// Contains itself twice, in a list and alone, so random tags can nest to any depth. The pointers
// are needed because the type isn't complete inside its own definition.
struct Element {
  // The names x, a, b, c and d are those of the tags in Make. Change them only together, or the
  // random texts no longer reach these fields.
  static void Describe(Class<Element>& c) {
    c.Field<&Element::number>("number").With(XmlAttributeAttribute("x"));
    c.Field<&Element::others>("others").With(XmlAnyAttributeAttribute());
    c.Field<&Element::children>("children").With(XmlElementAttribute("a"));
    c.Field<&Element::words>("words").With(XmlArrayAttribute("b")).With(XmlArrayItemAttribute("c"));
    c.Field<&Element::one>("one").With(XmlElementAttribute("d"));
  }
  Optional<int> number;
  std::vector<XmlAttribute> others;
  std::vector<std::shared_ptr<Element>> children;
  std::vector<std::string> words;
  std::shared_ptr<Element> one;
};

class ArbitraryText : public FoundationTest {
protected:
  /// Random pieces that mean something to one of the readers, and random bytes.
  std::string Make() {
    // Many pieces are only half of something, such as an open quote or comment, and the numbers
    // include both ends of a 32-bit int. The last one is built from a count because a literal
    // would end at its zero byte.
    static const std::vector<std::string> pieces{"<a>",
                                                 "</a>",
                                                 "<a x=\"1\"/>",
                                                 "<b>",
                                                 "</b>",
                                                 "<c>",
                                                 "</c>",
                                                 "<d",
                                                 "/>",
                                                 ">",
                                                 " x=\"",
                                                 "\"",
                                                 "=",
                                                 "<!--",
                                                 "-->",
                                                 "<?",
                                                 "?>",
                                                 "TID_a;",
                                                 "\nTID",
                                                 "\n\"TID_b\";\"",
                                                 "\nTTID;",
                                                 "\r\n",
                                                 ";",
                                                 ",",
                                                 "-",
                                                 "3-5",
                                                 "1",
                                                 "2147483647",
                                                 "-2147483648",
                                                 "1e999",
                                                 "nan",
                                                 "\t",
                                                 "\u00e9",
                                                 "\U0001F680",
                                                 "text",
                                                 std::string(1, '\0')};
    std::string text;
    // Takes 0 to 59 pieces, so an empty text occurs too. About one in eight is a single random
    // byte, which is often not valid UTF-8.
    for (auto count = random() % 60; count > 0; --count)
      text +=
          random() % 8 == 0 ? std::string(1, static_cast<char>(random())) : pieces[random() % pieces.size()];
    return text;
  }

  // Only an Exception counts as a refusal. Whatever else is thrown goes on to the test framework
  // and fails the test.
  template <class F>
  void Try(F&& read) {
    try {
      read();
      ++readable;
    } catch (const Exception&) {
    }
  }

  // The seed is 0 unless tests are shuffled, which makes a plain run repeatable.
  std::mt19937 random{unsigned(testing::UnitTest::GetInstance()->random_seed())};
  int readable = 0;
};

TEST_F(ArbitraryText, IsReadOrRefused) {
  // Each text goes to seven readers, each in a Try of its own, so that a refusal by one doesn't
  // keep the text from the next. That makes 14000 reads, and their results are thrown away.
  for (int texts = 0; texts < 2000; ++texts) {
    const std::string text = Make();
    Try([&] {
      // Reads the text into the object tree, while the next Try walks the same text with the bare
      // reader. Each needs a new reader, since reading uses it up.
      XmlReader reader(text);
      XmlSerializer(TypeOf<Element>()).Deserialize(reader);
    });
    Try([&] {
      XmlReader reader(text);
      while (reader.GetNext()) ASSERT_LE(reader.GetColNumber(), 10'000);
    });
    Try([&] { CsvLocalizationParser::Parse(text); });
    Try([&] { CsvHelper::GetRangeSet(text); });
    Try([&] { CsvHelper::GetVector3(text); });
    Try([&] { CsvHelper::GetLowerStringsSet(text); });
    Try([&] { CsvHelper::GetIntegers(text); });
  }
  // Guards the test itself: if the readers refused nearly everything, the loop would pass without
  // having tested much.
  EXPECT_GT(readable, 100);
}

}  // namespace
