#pragma once

#include <iosfwd>
#include <string>

namespace Robots {

class Robot;

/// Lets a robot follow steps, one a line (see docs/robot.md); `list` prints to `output`. The first one that
/// fails throws a StepFailure with the line's number and what could be tapped instead.
void RunSteps(Robot& robot, std::istream& lines, std::ostream& output);

/// The steps with their arguments, one a line, as -help lists them.
std::string DescribeSteps();

}  // namespace Robots
