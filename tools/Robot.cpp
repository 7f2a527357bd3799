// The program `robot`: the client with a finger, which follows steps from a file or the standard input.

#include "tools/robot/Robot.h"

#include <cstdio>
#include <fstream>
#include <iostream>
#include <poll.h>
#include <unistd.h>

#include "foundation/startup/Arguments.h"
#include "tools/robot/Rival.h"
#include "tools/robot/Steps.h"

using namespace Robots;
using Solvane::Arguments;

namespace {

constexpr const char* OWN_OPTIONS =
    "  -steps FILE        read the steps from a file instead of the standard input\n"
    "  -size 1080x1920    the window's pixels\n"
    "  -seed N            seeds all chance; two robots that meet need different ones\n"
    "  -now N             start the calendar clock at this Unix time\n"
    "  -realtime          keep the pace of the real clock\n"
    "  -partner           `meet` the robot whose pipes are the file descriptors 3 (from) and 4 (to)\n"
    "  -rival             follow no steps, but play whoever comes until the standard input is closed\n"
    "  -idle              the same without playing, to host the battle server for others\n";

bool ReadSize(const std::string& text, RobotOptions& options) {
  char more = 0;
  // The third field catches leftovers: "1080x1920" fills two fields and passes, "1080x1920p" fills
  // three and fails. Four digits at most are read, so in "10800x1920" the x is not found. The
  // fields may be overwritten even when the text is refused.
  return std::sscanf(text.c_str(), "%4dx%4d%c", &options.width, &options.height, &more) == 2 &&
         std::min(options.width, options.height) >= 16 && std::max(options.width, options.height) <= 4096;
}

RobotOptions TakeOptions(Arguments& arguments) {
  // Asked before Take removes the launch options from the arguments.
  const bool keepsProfile = arguments.GetBool("profile");
  RobotOptions options{.client = Solvane::LaunchOptions::Take(arguments)};
  // Without -profile the robot runs with no profiles folder, whatever the launch options gave.
  if (!keepsProfile) options.client.profilesFolder.clear();
  arguments.TakeText(
      "size", [&options](const std::string& text) { return ReadSize(text, options); },
      "a size like 1080x1920, from 16 to 4096 pixels each");
  // Without the option the default in RobotOptions stands.
  options.seed = arguments.TakeInt("seed", 0, std::numeric_limits<int>::max()).value_or(options.seed);
  if (const auto now = arguments.TakeInt("now", 0, std::numeric_limits<int>::max()))
    options.start = std::chrono::sys_seconds(std::chrono::seconds(*now));
  options.realTime = arguments.TakeFlag("realtime");
  // Made only on request, since the descriptors 3 and 4 exist only if the launching process opened
  // them.
  if (arguments.TakeFlag("partner")) options.partner = Partner(3, 4);
  return options;
}

bool StandardInputIsOpen() {
  pollfd input{STDIN_FILENO, 0, 0};  // a hang-up is reported without being asked for
  // A timeout of 0 makes this return at once, so it can be asked during play. No events are
  // requested, so waiting input does not count, only a hang-up or an error on the descriptor. A
  // failed poll returns -1 and counts as open.
  return poll(&input, 1, 0) <= 0;
}

}  // namespace

int main(int count, char** words) try {
  Arguments arguments({words, words + count});
  if (arguments.GetBool("help")) {
    std::cout << "Options:\n"
              << OWN_OPTIONS << Solvane::LaunchOptions::GetHelp() << "Steps:\n"
              << DescribeSteps();
    return 0;
  }
  RobotOptions options = TakeOptions(arguments);
  const bool rival = arguments.TakeFlag("rival");
  const bool idle = arguments.TakeFlag("idle");
  // Other players keep to the real clock, so both modes force its pace, with or without -realtime.
  options.realTime |= rival || idle;
  options.pictures = !rival && !idle;
  std::ifstream file;
  arguments.TakeText(
      "steps",
      [&file](const std::string& name) {
        // The check itself opens the file, which stays open for RunSteps. Opening a directory can
        // succeed on Linux, hence the second test.
        return (file = std::ifstream(name)).good() && !std::filesystem::is_directory(name);
      },
      "a file that can be read");
  arguments.RefuseRest();

  Robot robot(options);
  // With both flags given, -rival wins. Both modes get the function itself, to ask again and again
  // whether to go on.
  if (rival)
    PlayAsRival(robot, StandardInputIsOpen);
  else if (idle)
    StandBy(robot, StandardInputIsOpen);
  else
    RunSteps(robot, file.is_open() ? file : std::cin, std::cout);
  robot.End();
  return 0;
} catch (const std::exception& error) {
  std::cerr << "robot: " << error.what() << '\n';
  // 1 tells that a step failed, 2 that something else went wrong, such as a bad option.
  return dynamic_cast<const StepFailure*>(&error) != nullptr ? 1 : 2;
}
