#pragma once

#include "engine/registry/Value.h"

namespace GantryEngine {

/// The contents of a text file: localised texts, settings, catalogs or scripts.
class TextResource final : public Object {
public:
  TextResource(std::string resourceName, std::string content)
      : name(std::move(resourceName)), text(std::move(content)) {}

  static void Describe(Class<TextResource>& c) { c.Name("GantryEngine.TextResource"); }

  const std::string& GetText() const { return text; }
  std::string ToString() const override { return name; }

private:
  std::string name;
  std::string text;
};

}  // namespace GantryEngine
