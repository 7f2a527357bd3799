#pragma once

#include <string>
#include <string_view>

#include "base/Enumeration.h"

namespace Solvane {

enum class XmlTokenType {
  OpenTag,       // <
  OpenCloseTag,  // </
  CloseTag,      // >
  CloseEntity,   // />
  OpenComment,   // <!-- or <?
  CloseComment,  // --> or ?>
  String,
  Identifier,
  Assign,
  Text,  // what stands between a tag and the next one
  EndOfFile,
  Error
};
constexpr auto EnumTable(XmlTokenType) {
  return EnumMembers<XmlTokenType>({{"OpenTag", XmlTokenType::OpenTag},
                                    {"OpenCloseTag", XmlTokenType::OpenCloseTag},
                                    {"CloseTag", XmlTokenType::CloseTag},
                                    {"CloseEntity", XmlTokenType::CloseEntity},
                                    {"OpenComment", XmlTokenType::OpenComment},
                                    {"CloseComment", XmlTokenType::CloseComment},
                                    {"String", XmlTokenType::String},
                                    {"Identifier", XmlTokenType::Identifier},
                                    {"Assign", XmlTokenType::Assign},
                                    {"Text", XmlTokenType::Text},
                                    {"EOF", XmlTokenType::EndOfFile},
                                    {"Error", XmlTokenType::Error}});
}

struct XmlToken {
  XmlTokenType type = XmlTokenType::Error;
  std::string value;  // of a String, Identifier or Text
};

/// Splits a document into tokens, dropping comments. It stops at the first NUL.
class XmlTokenizer {
public:
  explicit XmlTokenizer(std::string_view text) : buffer(text.substr(0, text.find('\0'))) {}

  const XmlToken& GetNext();
  const XmlToken& GetLastToken() const { return lastToken; }
  // Where the last token begins, from 1. A tab counts four columns, a character above U+FFFF two.
  int GetLastTokenLine() const { return lastTokenLine; }
  int GetLastTokenCol() const { return lastTokenCol; }

private:
  XmlToken Read();
  XmlTokenType ReadOperator();
  void SkipComment();

  /// The next character, or NUL at the end.
  char Peek() const { return cursor < buffer.size() ? buffer[cursor] : '\0'; }
  char Take();
  /// Consumes the next character if it is the expected one.
  bool Accept(char expected);
  /// Consumes and returns everything up to this character or the end.
  std::string TakeUntil(char end);

  std::string buffer;
  std::size_t cursor = 0;
  int lineNumber = 1;
  int colNumber = 1;
  XmlToken lastToken;
  int lastTokenLine = 1;
  int lastTokenCol = 1;
  bool wasCloseTag = false;
};

}  // namespace Solvane
