/*
 * Runs the XML reader over small documents and compares what it reports with one line of text.
 * Read pulls entities until the reader ends or throws, and writes each in a short notation, so a
 * table row can state a whole document or the events before an error and then its message.
 */
#include <gtest/gtest.h>

#include "foundation/xml/XmlReader.h"

using namespace Solvane;

namespace {

/// All that a document holds, in one line.
std::string Read(const std::string& document) {
  XmlReader reader(document);
  std::string events;
  try {
    while (reader.GetNext()) {
      // The bar marks where the reader split the name: n:p:item divides at its last colon into n:p
      // and item, while attribute names keep their prefix.
      const std::string space = reader.GetNamespace().empty() ? "" : reader.GetNamespace() + "|";
      switch (reader.GetEntityType()) {
        case XmlEntityType::Element:
          events += "<" + space + reader.GetName();
          for (const auto& [name, value] : reader.GetAttributes()) events += " " + name + "=" + value;
          events += ">";
          break;
        case XmlEntityType::EndElement: events += "</" + space + reader.GetName() + ">"; break;
        default: events += "'" + reader.GetText() + "'";
      }
    }
    // A reader that has reached its end must go on answering false.
    if (reader.GetNext()) events += "goes on after its end";
  } catch (const XmlParseException& error) {
    return events + error.what();
  }
  return events;
}

TEST(XmlReader, ReadsItsPartOfXml) {
  const std::pair<const char*, const char*> cases[] = {
      {"", ""},
      {" <?xml version=\"1.0\"?> <!-- a > b --> <!---->\n", ""},
      {"<a x=\"1\"/>", "<a x=1></a>"},
      {"<a></a>", "<a></a>"},
      {"<a> hi &amp; </a>", "<a>' hi &amp; '</a>"},
      {"< a x=\"1\"y=\"'<>\n\" >\n\t<b-2/> </ c >", "<a x=1 y='<>\n><b-2></b-2></c>"},
      {"<n:p:item q:key=\"v\"/>", "<n:p|item q:key=v></n:p|item>"},
      {"<a><!-- x ?><b/></a>", "<a><b></b></a>"},
      {"<a/>tail", "<a></a>'tail'"},
      {"<a>\u00e9</a>", "<a>'\u00e9'</a>"},
  };
  for (const auto& [document, events] : cases) EXPECT_EQ(Read(document), events) << document;
  // The explicit length of 9 carries the zero byte into the string, where a plain literal would
  // stop. The reader takes that byte as the end, so the second element is not reported.
  EXPECT_EQ(Read(std::string("<a/>\0<b/>", 9)), "<a></a>");
}

TEST(XmlReader, SaysWhatIsWrongAndWhere) {
  // Columns count from 1. In the second case the tag takes 3, the comment 8 and the blank 1, so
  // the stray text starts at 13. A repeated attribute is reported where its value starts, not its
  // name.
  const std::pair<const char*, const char*> cases[] = {
      {"hi", "Parse error at (1,1): Bad simbol Identifier."},
      {"<a><!-- --> hi</a>", "<a>Parse error at (1,13): Bad simbol Identifier."},
      {"\n\t <!DOCTYPE a>", "Parse error at (2,6): Bad simbol Error."},
      {"<a><![CDATA[x]]></a>", "<a>Parse error at (1,4): Bad simbol Error."},
      {"<a x='1'>", "Parse error at (1,6): a string value was expected."},
      {"<a x=1>", "Parse error at (1,6): a string value was expected."},
      {"<a x=\"1", "Parse error at (1,6): a string value was expected."},
      {"<a x>", "Parse error at (1,5): operator '=' was expected."},
      {"<a x=\"\n\" x=\"2\">", "Parse error at (2,5): attribute with name 'x' already exists."},
      {"<a =", "Parse error at (1,4): '>' or '/>' was expected."},
      {"<a / >", "Parse error at (1,4): '>' or '/>' was expected."},
      {"<1>", "Parse error at (1,2): element identifier was expected."},
      {"</a", "Parse error at (1,4): '>' was expected."},
      // é is one column, an emoji two.
      {"<a x=\"\u00e9\U0001F680\" =>", "Parse error at (1,12): '>' or '/>' was expected."},
  };
  for (const auto& [document, error] : cases) EXPECT_EQ(Read(document), error) << document;
}

}  // namespace
