/*
 * Cuts the text into tokens, with a single flag as context: after ">" or "/>" the next token is
 * text, elsewhere it is markup. GetNext stores the token that Read returns and drops comments.
 * Characters are consumed through Take, which keeps line and column in step with the cursor.
 */
#include "foundation/xml/XmlTokenizer.h"

namespace Solvane {

namespace {

constexpr bool IsBlank(char c) { return c == ' ' || c == '\t' || c == '\r' || c == '\n'; }
constexpr bool IsLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }
// What may follow the first character of a name, which must be a letter.
constexpr bool IsNamePart(char c) {
  return IsLetter(c) || (c >= '0' && c <= '9') || c == '-' || c == '.' || c == ':' || c == '_';
}

}  // namespace

const XmlToken& XmlTokenizer::GetNext() {
  // The opening of a comment is met as a token, and SkipComment must then move past its end before
  // the next Read.
  for (lastToken = Read(); lastToken.type == XmlTokenType::OpenComment; lastToken = Read()) SkipComment();
  return lastToken;
}

XmlToken XmlTokenizer::Read() {
  // The flag holds for one token. Blanks are not skipped in text, so it keeps its white space;
  // between the tags of "<a><b>" the text is empty.
  const bool isText = std::exchange(wasCloseTag, false);
  while (!isText && IsBlank(Peek())) Take();
  // Noted after the blanks, so that the position is that of the token itself.
  lastTokenLine = lineNumber;
  lastTokenCol = colNumber;
  if (isText) return {XmlTokenType::Text, TakeUntil('<')};
  if (cursor == buffer.size()) return {XmlTokenType::EndOfFile, {}};
  if (IsLetter(Peek())) {
    std::string name;
    while (IsNamePart(Peek())) name += Take();
    return {XmlTokenType::Identifier, name};
  }
  if (Accept('"')) {
    std::string value = TakeUntil('"');
    // TakeUntil stops at the quote or at the end of the buffer, so a missing quote means that the
    // document ended inside the string.
    if (!Accept('"')) return {XmlTokenType::EndOfFile, {}};
    return {XmlTokenType::String, value};
  }
  return {ReadOperator(), {}};
}

XmlTokenType XmlTokenizer::ReadOperator() {
  using enum XmlTokenType;
  if (Accept('<')) {
    if (Accept('!')) return Accept('-') && Accept('-') ? OpenComment : Error;
    return Accept('/') ? OpenCloseTag : Accept('?') ? OpenComment : OpenTag;
  }
  // The assignment is intended: "/>" closes a tag as ">" does, so text follows it as well.
  if (Accept('/')) return (wasCloseTag = Accept('>')) ? CloseEntity : Error;
  if (Accept('>')) {
    wasCloseTag = true;
    return CloseTag;
  }
  if (Accept('-')) return Accept('-') && Accept('>') ? CloseComment : Error;
  if (Accept('?')) return Accept('>') ? CloseComment : Error;
  return Accept('=') ? Assign : Error;
}

/// Both "-->" and "?>" close either kind of comment.
void XmlTokenizer::SkipComment() {
  const auto isNext = [this](std::string_view end) { return buffer.compare(cursor, end.size(), end) == 0; };
  while (cursor < buffer.size() && !isNext("-->") && !isNext("?>")) Take();
  // The cursor stands on "-->" or "?>", and this consumes it up to and including its ">".
  while (cursor < buffer.size() && Take() != '>') {
  }
}

char XmlTokenizer::Take() {
  // There must be a character left. Loops that test Peek alone stop at the end, because its NUL is
  // neither a blank nor part of a name.
  const char taken = buffer[cursor++];
  const auto byte = static_cast<unsigned char>(taken);
  if (taken == '\n') {
    ++lineNumber;
    colNumber = 1;
  } else if (taken == '\t') {
    colNumber += 4;
  } else if (byte >= 0xF0) {
    // Counts by the first byte of a UTF-8 character: one from 0xF0 up adds two columns, other
    // first bytes add one, and the bytes that follow, 0x80 to 0xBF, add none.
    colNumber += 2;
  } else if (byte < 0x80 || byte >= 0xC0) {
    ++colNumber;
  }
  return taken;
}

bool XmlTokenizer::Accept(char expected) {
  if (cursor == buffer.size() || Peek() != expected) return false;
  Take();
  return true;
}

std::string XmlTokenizer::TakeUntil(char end) {
  const std::size_t start = cursor;
  while (cursor < buffer.size() && Peek() != end) Take();
  return buffer.substr(start, cursor - start);
}

}  // namespace Solvane
