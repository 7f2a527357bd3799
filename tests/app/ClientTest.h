#pragma once

#include <gtest/gtest.h>
#include <sstream>

#include "tools/robot/Robot.h"
#include "tools/robot/Steps.h"

/// The whole client under the robot's finger. An error in its log fails the test, also one while it ends.
class ClientTest : public testing::Test {
protected:
  explicit ClientTest(Robots::RobotOptions options = {}) : robot(std::move(options)) {}
  void TearDown() override { robot.End(); }

  /// Follows steps as the program `robot` does, and returns what they print.
  std::string Play(const std::string& steps) {
    std::istringstream lines(steps);
    std::ostringstream output;
    RunSteps(robot, lines, output);
    return output.str();
  }

  Robots::Robot robot;
};
