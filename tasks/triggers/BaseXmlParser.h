#pragma once

#include <filesystem>

#include "engine/registry/Value.h"
#include "foundation/Engine.h"

namespace Solvane {

/// The base of parsers for settings in XML: it loads a document and turns it into described records.
class BaseXmlParser {
public:
  /// Takes the text of a packaged resource; a missing one throws.
  void LoadFromResources(const std::string& path, const std::string& extension);
  /// Takes the text of a file; a missing one throws.
  void LoadFromFileSystem(const std::filesystem::path& path);
  void Dispose() { text.clear(); }

  /// The record of the root element. Throws without a text, and when the text is malformed.
  template <class T>
  std::shared_ptr<T> Deserialize() const {
    return Deserialize(TypeOf<T>()).template Get<std::shared_ptr<T>>();
  }

protected:
  /// The name of the parser's class opens its error messages.
  explicit BaseXmlParser(std::string parserName) : className(std::move(parserName)) {}

private:
  Value Deserialize(const Type& root) const;

  std::string className;
  std::string text;
};

}  // namespace Solvane
