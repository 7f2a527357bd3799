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

  /// False at the end, and after what is no XML.
  bool GetNext();

  XmlEntityType GetEntityType() const { return entityType; }
  /// Of the element that starts or ends: "item" and "p" for <p:item>.
  const std::string& GetName() const { return name; }
  const std::string& GetNamespace() const { return nameSpace; }
  /// Of the element that started last, by their whole names.
  const Attributes& GetAttributes() const { return attributes; }
  /// With its blanks.
  const std::string& GetText() const { return text; }
  bool HasError() const { return hasError; }

  // Where the last token begins.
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
