#pragma once

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

#include "engine/device/null/NullDevice.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/null/NullGraphicsDevice.h"
#include "engine/preferences/Preferences.h"
#include "foundation/RegisterFoundation.h"
#include "tests/engine/resources/ShippedResources.h"

using Lines = std::vector<std::string>;

/// A host that nobody sees or hears, what was logged as "Error: text", and a folder that is empty when a test
/// begins.
class FoundationTest : public testing::Test {
protected:
  FoundationTest() {
    static const bool registered = (Solvane::RegisterFoundation(GantryEngine::Registry::Instance()), true);
    EXPECT_TRUE(registered);
    remove_all(folder);
    create_directories(folder);
    host.Add(std::make_unique<GantryEngine::Preferences>(folder));
    AddDrawing(host, std::make_unique<GantryEngine::NullGraphicsDevice>(1000, 1920));
  }
  ~FoundationTest() override { remove_all(folder); }

  /// The test's own ones, by the names of their files; AddShippedResources adds those of the game.
  void AddResources(const std::map<std::string, std::string>& files) {
    for (const auto& [name, text] : files) {
      create_directories((folder / "resources" / name).parent_path());
      std::ofstream(folder / "resources" / name) << text;
    }
    AddShippedResources(host, folder / "resources");
  }

  const std::filesystem::path folder =
      std::filesystem::temp_directory_path() / ("foundation_tests_" + std::to_string(getpid()));
  GantryEngine::Host host;
  GantryEngine::NullDevice& device = static_cast<GantryEngine::NullDevice&>(
      host.Add<GantryEngine::Device>(std::make_unique<GantryEngine::NullDevice>()));
  Lines logged;
  GantryEngine::Subscription listening = GantryEngine::GetLog().onMessage.Subscribe(
      [this](GantryEngine::LogLevel level, const std::string& message) {
        logged.push_back(Solvane::EnumText(level) + ": " + message);
      });
};
