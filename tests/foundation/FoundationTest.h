#pragma once

#include <fstream>

#include "tests/foundation/HeadlessTest.h"

/// A headless host for tests that choose their resources: files of their own, or AddShippedResources.
class FoundationTest : public HeadlessTest {
protected:
  explicit FoundationTest(std::initializer_list<GantryEngine::RegisterFunction> floors = {})
      : HeadlessTest(WithoutResources(), floors, GantryEngine::Backends::Headless(1000, 1920)) {}

  /// The test's own resources, by the names of their files.
  void AddResources(const std::map<std::string, std::string>& files) {
    for (const auto& [name, text] : files) {
      create_directories((folder / "resources" / name).parent_path());
      std::ofstream(folder / "resources" / name) << text;
    }
    GantryEngine::AddResources(host, folder / "resources");
  }
  void AddShippedResources() { GantryEngine::AddResources(host); }
};
