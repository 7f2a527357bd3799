#pragma once

#include "tasks/triggers/BaseXmlParser.h"

namespace Solvane {

/// Reads a packaged XML file of settings over several frames. T is the record of its root element.
template <class T>
class BaseSettingsParser : public BaseXmlParser {
public:
  virtual ~BaseSettingsParser() = default;

  /// Loads, deserialises and maps the file, with a frame between the steps. Every fault throws.
  Routine Parse() {
    Load();
    co_yield Frame{};
    const std::shared_ptr<T> root = Deserialize<T>();
    co_yield Frame{};
    for (Routine mapping = Map(root); mapping.Advance();) co_yield Frame{};
  }

  /// How many entries have been mapped.
  int GetNumObjects() const { return numObjects; }
  /// How many entries the file has; 0 until that is known.
  int GetTotalObjects() const { return totalObjects; }

protected:
  /// `resource` is the file's path without its extension.
  BaseSettingsParser(std::string parserName, std::string resource)
      : BaseXmlParser(std::move(parserName)), path(std::move(resource)) {}

  virtual void Load() { LoadFromResources(path, ".xml"); }
  /// Turns the records into settings and installs them. Each pause lasts a frame.
  virtual Routine Map(std::shared_ptr<T> root) = 0;

  int numObjects = 0;
  int totalObjects = 0;

private:
  std::string path;
};

}  // namespace Solvane
