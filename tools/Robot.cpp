// The program `robot`: the client with a finger, which follows steps from a file or the standard input.

#include "tools/robot/Robot.h"

#include <cstdio>
#include <fstream>
#include <iostream>

#include "foundation/startup/Arguments.h"
#include "tools/robot/Steps.h"

using namespace Robots;
using Solvane::Arguments;

namespace {

constexpr const char* OWN_KEYS =
    "  -steps FILE        read the steps from a file instead of the standard input\n"
    "  -size 1080x1920    the window's pixels\n"
    "  -seed N            seeds all chance; two robots that meet need different ones\n";

bool ReadSize(const std::string& text, RobotOptions& options) {
  char more = 0;
  return std::sscanf(text.c_str(), "%4dx%4d%c", &options.width, &options.height, &more) == 2 &&
         std::min(options.width, options.height) >= 16 && std::max(options.width, options.height) <= 4096;
}

RobotOptions TakeOptions(Arguments& arguments) {
  const bool keepsProfile = arguments.GetBool("profile");
  RobotOptions options{.client = Solvane::LaunchOptions::Take(arguments), .pictures = true};
  if (!keepsProfile) options.client.profilesFolder.clear();
  arguments.TakeText(
      "size", [&options](const std::string& text) { return ReadSize(text, options); },
      "a size like 1080x1920, from 16 to 4096 pixels each");
  options.seed = arguments.TakeInt("seed", 0, std::numeric_limits<int>::max()).value_or(options.seed);
  return options;
}

}  // namespace

int main(int count, char** words) try {
  Arguments arguments({words, words + count});
  if (arguments.GetBool("help")) {
    std::cout << "Keys:\n" << OWN_KEYS << Solvane::LaunchOptions::GetHelp() << "Steps:\n" << DescribeSteps();
    return 0;
  }
  const RobotOptions options = TakeOptions(arguments);
  std::ifstream file;
  arguments.TakeText(
      "steps",
      [&file](const std::string& name) {
        return (file = std::ifstream(name)).good() && !std::filesystem::is_directory(name);
      },
      "a file that can be read");
  arguments.RefuseRest();

  Robot robot(options);
  RunSteps(robot, file.is_open() ? file : std::cin, std::cout);
  robot.End();
  return 0;
} catch (const std::exception& error) {
  std::cerr << "robot: " << error.what() << '\n';
  return dynamic_cast<const StepFailure*>(&error) != nullptr ? 1 : 2;
}
