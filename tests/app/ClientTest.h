#pragma once

#include <gtest/gtest.h>
#include <sstream>

#include "tests/engine/drawing/PictureFile.h"
#include "tools/robot/Robot.h"
#include "tools/robot/Sight.h"
#include "tools/robot/Steps.h"

/// The whole client under the robot's finger. An error in its log fails the test, also one while it ends.
/// With PICTURES set to a folder, tests save pictures there.
class ClientTest : public testing::Test {
protected:
  explicit ClientTest(Robots::RobotOptions options = {}) : robot(WithPictures(std::move(options))) {}
  void TearDown() override { robot.End(); }

  /// Follows steps as the program `robot` does, and returns what they print.
  std::string Play(const std::string& steps) {
    std::istringstream lines(steps);
    std::ostringstream output;
    RunSteps(robot, lines, output);
    return output.str();
  }

  static bool Shown(const std::string& name) { return !Robots::FindShown(name).empty(); }
  /// Saves what the window shows, if pictures are wanted. A frame passes either way.
  void TakePicture(const std::string& name) {
    if (!WantsPictures()) return robot.Pass(Robots::Robot::FRAME);
    robot.TakePicture(GetPictureFile(name));
  }

  Robots::Robot robot;

private:
  static Robots::RobotOptions WithPictures(Robots::RobotOptions options) {
    options.pictures |= WantsPictures();
    return options;
  }
};
