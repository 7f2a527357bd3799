#pragma once

// The fixture for tests of any floor: the whole engine on its null backends, the foundation, and the game's
// resources. No scene is loaded and no manager exists until the test makes it.
//
//   class ShopTest : public HeadlessTest {
//   protected:
//     ShopTest() : HeadlessTest({Game::RegisterModel, Game::RegisterServer}) { Place("Managers/Server"); }
//   };

#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <gtest/gtest.h>

#include "engine/StartEngine.h"
#include "engine/device/null/NullDevice.h"
#include "engine/math/Random.h"
#include "engine/preferences/Preferences.h"
#include "engine/resources/Instantiate.h"
#include "engine/scene/FrameClock.h"
#include "engine/scene/Host.h"
#include "engine/window/null/NullWindow.h"
#include "foundation/RegisterFoundation.h"
#include "foundation/startup/LaunchOptions.h"
#include "foundation/startup/TemporaryFolder.h"
#include "tests/engine/RegisterOnce.h"

using Lines = std::vector<std::string>;

class HeadlessTest : public testing::Test {
protected:
  /// Tag for a test that calls AddResources itself.
  struct WithoutResources {};

  /// `floors` are the Register functions above the foundation that the test needs.
  explicit HeadlessTest(std::initializer_list<GantryEngine::RegisterFunction> floors = {},
                        GantryEngine::Backends backends = GantryEngine::Backends::Headless())
      : HeadlessTest(WithoutResources(), floors, std::move(backends)) {
    GantryEngine::AddResources(host);
  }
  HeadlessTest(WithoutResources, std::initializer_list<GantryEngine::RegisterFunction> floors,
               GantryEngine::Backends backends)
      : window(dynamic_cast<GantryEngine::NullWindow&>(*backends.window)),
        device(dynamic_cast<GantryEngine::NullDevice&>(*backends.device)) {
    GantryEngine::RegisterOnce({GantryEngine::RegisterEngine, Solvane::RegisterFoundation});
    GantryEngine::RegisterOnce(floors);
    GantryEngine::Random::Seed(1);
    SetTimeZone("UTC0");
    AddEngine(host, std::move(backends));
    options.profilesFolder = folder;
    host.Add(std::make_unique<GantryEngine::Preferences>(options.GetProfileFolder()));
  }

  /// A copy of a template, woken at the top of the scene.
  static GantryEngine::Ref<GantryEngine::SceneNode> Place(const std::string& resource) {
    return Instantiate(GantryEngine::GetResources().Load<GantryEngine::SceneNode>(resource));
  }

  /// Runs frames of a sixtieth of a second.
  void Pass(double seconds) {
    for (long left = std::lround(seconds * 60); left > 0; --left) host.RunFrame(1 / 60.0F);
  }

  /// Sets the UTC clock, which from then on runs with the frames. Until then it is the real one.
  static void SetNow(GantryEngine::Time::Moment now) { GantryEngine::RunClockWithFrames(now); }
  /// Sets the zone of local times, written as for the variable TZ: "JST-9" is nine hours east of UTC.
  static void SetTimeZone(const char* zone) {
    setenv("TZ", zone, 1);
    tzset();
  }

  const Solvane::TemporaryFolder temporary;
  const std::filesystem::path folder = temporary.GetPath();  // empty when a test begins
  Lines logged;                                              // as "Error: text"
  GantryEngine::Host host;
  GantryEngine::NullWindow& window;
  GantryEngine::NullDevice& device;
  Solvane::LaunchOptions& options = host.Add(std::make_unique<Solvane::LaunchOptions>());

private:
  GantryEngine::Subscription listening = GantryEngine::GetLog().onMessage.Subscribe(
      [this](GantryEngine::LogLevel level, const std::string& message) {
        logged.push_back(Solvane::EnumText(level) + ": " + message);
      });
};
