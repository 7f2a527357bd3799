/*
 * Turns the tokenizer's tokens into entities. It works one token ahead: the constructor fetches
 * the first token, GetNext decides by the token that is waiting, and the methods that read a tag
 * finish by fetching the one after it. The name, text and attributes are kept in the reader until
 * a later entity replaces them.
 */
#include "foundation/xml/XmlReader.h"

#include "base/Strings.h"

namespace Solvane {

XmlParseException::XmlParseException(int line, int col, const std::string& message)
    : Exception("Parse error at (" + std::to_string(line) + "," + std::to_string(col) + "): " + message +
                ".") {}

bool XmlReader::GetNext() {
  if (hasError) return false;
  // "<a/>" is reported as a start and then an end. The second consumes no token, and the name is
  // still that of the start tag.
  if (std::exchange(wasEmptyElement, false)) {
    entityType = XmlEntityType::EndElement;
    return true;
  }
  // This refers to the tokenizer's own last token, so it changes with each tokenizer.GetNext() and
  // the loop sees the new one.
  const XmlToken& token = tokenizer.GetLastToken();
  while (token.type == XmlTokenType::Text && Trim(token.value).empty()) tokenizer.GetNext();
  switch (token.type) {
    case XmlTokenType::OpenTag:
      entityType = XmlEntityType::Element;
      ReadStartTag();
      return true;
    case XmlTokenType::OpenCloseTag:
      entityType = XmlEntityType::EndElement;
      ReadEndTag();
      return true;
    case XmlTokenType::Text:
      entityType = XmlEntityType::Text;
      text = token.value;
      tokenizer.GetNext();
      return true;
    case XmlTokenType::EndOfFile: entityType = XmlEntityType::EndOfFile; return false;
    // The flag is set before the throw, so that a further call returns false instead of meeting
    // the same token again.
    default: hasError = true; Fail("Bad simbol " + EnumText(token.type));
  }
}

void XmlReader::ReadStartTag() {
  attributes = {};
  ReadName();
  const XmlToken& token = tokenizer.GetNext();
  while (token.type == XmlTokenType::Identifier) {
    // Copied, because reading on overwrites the token that holds the key.
    const std::string key = token.value;
    Expect(XmlTokenType::Assign, "operator '=' was expected");
    std::string value = Expect(XmlTokenType::String, "a string value was expected");
    if (attributes.Find(key) != nullptr) Fail("attribute with name '" + key + "' already exists");
    attributes[key] = std::move(value);
    tokenizer.GetNext();
  }
  // Must be decided before the GetNext below, which replaces the token.
  wasEmptyElement = token.type == XmlTokenType::CloseEntity;
  if (!wasEmptyElement && token.type != XmlTokenType::CloseTag) Fail("'>' or '/>' was expected");
  tokenizer.GetNext();
}

void XmlReader::ReadEndTag() {
  ReadName();
  Expect(XmlTokenType::CloseTag, "'>' was expected");
  tokenizer.GetNext();
}

void XmlReader::ReadName() {
  const std::string whole = Expect(XmlTokenType::Identifier, "element identifier was expected");
  const std::size_t colon = whole.rfind(':');
  // Without a colon, npos + 1 wraps to 0 and the whole text is the name. "a:b:c" gives the name
  // "c" and the namespace "a:b".
  name = whole.substr(colon + 1);
  nameSpace = colon == std::string::npos ? "" : whole.substr(0, colon);
}

std::string XmlReader::Expect(XmlTokenType type, const std::string& error) {
  const XmlToken& token = tokenizer.GetNext();
  // The error carries the position of the token found, not of the place where the expected one was
  // missing.
  if (token.type != type) Fail(error);
  return token.value;
}

void XmlReader::Fail(const std::string& message) const {
  throw XmlParseException(GetLineNumber(), GetColNumber(), message);
}

}  // namespace Solvane
