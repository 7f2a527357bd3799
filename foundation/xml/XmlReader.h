#pragma once

// Reads a small part of XML, one element start, element end or text at a time: elements, attributes in double
// quotes, texts; comments and <?…?> are skipped. Nothing is decoded ("&amp;" stays as it is), there are no
// CDATA sections, document types or namespaces, and the names of end tags are not compared.
//
//   XmlReader reader(text);
//   while (reader.GetNext()) …
//
// What it cannot read raises an XmlParseException; the reader is of no use after that.

#include "engine/registry/OrderedMap.h"
#include "foundation/Engine.h"
#include "foundation/xml/XmlTokenizer.h"

namespace Solvane {

class XmlParseException : public Exception {
public:
  XmlParseException(int line, int col, const std::string& message);
};

enum class XmlEntityType { Element, EndElement, Text, EndOfFile };

class XmlReader {
public:
  using Attributes = OrderedMap<std::string>;

  explicit XmlReader(std::string_view text) : tokenizer(text) { tokenizer.GetNext(); }

  /// Advances to the next entity; false at the end, and after malformed XML.
  bool GetNext();

  XmlEntityType GetEntityType() const { return entityType; }
  /// The name and namespace of the current element: "item" and "p" for <p:item>.
  const std::string& GetName() const { return name; }
  const std::string& GetNamespace() const { return nameSpace; }
  /// The attributes of the element that started last, by their qualified names.
  const Attributes& GetAttributes() const { return attributes; }
  /// The current text, with its white space.
  const std::string& GetText() const { return text; }
  bool HasError() const { return hasError; }

  // The line and column where the last token begins.
  int GetLineNumber() const { return tokenizer.GetLastTokenLine(); }
  int GetColNumber() const { return tokenizer.GetLastTokenCol(); }

private:
  void ReadStartTag();
  void ReadEndTag();
  void ReadName();
  /// The value of the next token, which must be of that type.
  std::string Expect(XmlTokenType type, const std::string& error);
  [[noreturn]] void Fail(const std::string& message) const;

  XmlTokenizer tokenizer;
  std::string name;
  std::string nameSpace;
  std::string text;
  Attributes attributes;
  XmlEntityType entityType = XmlEntityType::EndOfFile;
  bool hasError = false;
  bool wasEmptyElement = false;
};

}  // namespace Solvane
