/*
 * Holds the text of one document between two steps: a load method fills it, and Deserialize then
 * builds the record of the root type from it. Another load replaces the text, and deserializing
 * leaves it in place.
 */
#include "tasks/triggers/BaseXmlParser.h"

#include <fstream>

#include "engine/resources/TextResource.h"
#include "foundation/startup/AssetsManager.h"
#include "foundation/xml/XmlSerializer.h"

namespace Solvane {

void BaseXmlParser::LoadFromResources(const std::string& path, const std::string& extension) {
  const auto resource = AssetsManager::Load<TextResource>(path + extension);
  if (!resource) throw Exception("Resource " + path + " not found");
  text = resource->GetText();
  // The parser has its own copy of the text by now, so the resource can go.
  GetResources().Release(resource);
}

void BaseXmlParser::LoadFromFileSystem(const std::filesystem::path& path) {
  if (!is_regular_file(path)) throw Exception("File " + path.string() + " not found");
  std::ifstream file(path, std::ios::binary);
  text.assign(std::istreambuf_iterator<char>(file), {});
}

Value BaseXmlParser::Deserialize(const Type& root) const {
  // An empty document counts as not loaded and raises the same error.
  if (text.empty()) throw InvalidOperationException(className + " must be loaded before deserialize");
  try {
    XmlReader reader(text);
    return XmlSerializer(root).Deserialize(reader);
  } catch (const XmlParseException& error) {
    throw FormatException(className + "error, " + error.what());
  }
}

}  // namespace Solvane
