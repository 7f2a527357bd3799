#pragma once

#include <gtest/gtest.h>

#include "engine/scene/Host.h"

/// A host, and what was logged as "Error: text".
class FoundationTest : public testing::Test {
protected:
  GantryEngine::Host host;
  std::vector<std::string> logged;
  GantryEngine::Subscription listening = GantryEngine::GetLog().onMessage.Subscribe(
      [this](GantryEngine::LogLevel level, const std::string& message) {
        logged.push_back(Solvane::EnumText(level) + ": " + message);
      });
};

using Lines = std::vector<std::string>;
