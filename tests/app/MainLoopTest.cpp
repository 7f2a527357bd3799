// The program `ringwake` itself, in a window that nobody sees.

#include <csignal>
#include <cstdio>
#include <gtest/gtest.h>

#include "foundation/startup/TemporaryFolder.h"

namespace {

/// Reads a log up to the first line that holds a text, or else to its end.
std::string ReadLogUntil(std::FILE* log, std::string_view text) {
  std::string lines;
  for (char line[1000]; lines.find(text) == std::string::npos && std::fgets(line, sizeof line, log);)
    lines += line;
  return lines;
}

TEST(MainLoop, RunsFramesUntilASignalEndsTheGameInOrder) {
  const Solvane::TemporaryFolder profiles;
  const auto game = std::filesystem::canonical("/proc/self/exe").replace_filename("ringwake");
  // The shell tells its process id, which `timeout` takes over. That passes our signal on, once.
  const std::string command = "echo $$; SDL_VIDEODRIVER=offscreen ALSOFT_DRIVERS=null XDG_CONFIG_HOME='" +
                              profiles.GetPath().string() + "' exec timeout --foreground -s KILL 120 '" +
                              game.string() + "' 2>&1";
  std::FILE* output = popen(command.c_str(), "r");
  const pid_t process = std::stoi(ReadLogUntil(output, "\n"));

  const std::string start = ReadLogUntil(output, "Action OK");  // the login, which follows the splash
  kill(process, SIGTERM);
  const std::string log = start + ReadLogUntil(output, "the log's end");
  EXPECT_EQ(pclose(output), 0) << log;
  EXPECT_NE(start.find("Action OK"), std::string::npos) << log;
  for (const char* fault : {"Error: ", "Exception: "}) EXPECT_EQ(log.find(fault), std::string::npos) << log;
}

}  // namespace
