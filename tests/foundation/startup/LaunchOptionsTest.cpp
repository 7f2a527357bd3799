/*
 * Checks how the words of a command line become launch options, which lines are refused, and that
 * profiles of different servers are kept in different folders.
 */
#include <gtest/gtest.h>
#include <iterator>
#include <set>

#include "foundation/startup/Arguments.h"
#include "foundation/startup/LaunchOptions.h"

using namespace Solvane;

namespace {

// Splits the line at white space behind a program name. Take removes the options it knows, so
// RefuseRest must come after it and throws for whatever is left.
LaunchOptions ReadLaunchOptions(const std::string& line) {
  std::istringstream words("ringwake " + line);
  Arguments arguments({std::istream_iterator<std::string>(words), {}});
  LaunchOptions options = LaunchOptions::Take(arguments);
  arguments.RefuseRest();
  return options;
}

TEST(LaunchOptions, ReadsEveryOption) {
  // Here -listen has no value, because another option follows, and so gets the local address.
  // Without the option it stays empty.
  const auto all = ReadLaunchOptions(
      "-profile ada -server https://a.example -tutorial -listen -port 65535 -dev -scene Stress");
  EXPECT_EQ(std::tie(all.profile, all.server, all.tutorial, all.listen, all.port, all.dev, all.scene),
            std::tuple("ada", "https://a.example", true, "127.0.0.1", 65535, true, "Stress"));
  EXPECT_EQ(ReadLaunchOptions("-listen 0.0.0.0").listen, "0.0.0.0");
  EXPECT_EQ(ReadLaunchOptions("").listen, "");
}

TEST(LaunchOptions, RefusesWhatItCannotFollow) {
  // Covers unknown words, a value for a plain switch, repeated and missing values, names that
  // would leave their folder, and a port just past 65535.
  for (const char* line :
       {"-fly", "stray", "-dev yes", "-dev -dev", "-profile", "-profile ..", "-profile a/b", "-scene ../A",
        "-server", "-server example.com", "-server https://", "-listen all", "-port", "-port 65536",
        "-port -1", "-port 80 81", "-port 8x"})
    EXPECT_THROW(ReadLaunchOptions(line), Exception) << line;
}

TEST(LaunchOptions, EveryServerHasProfilesOfItsOwn) {
  std::set<std::filesystem::path> folders;
  for (const char* line : {"", "-profile ada", "-server https://a.example", "-server https://b.example",
                           "-server https://b.example -profile ada"})
    EXPECT_TRUE(folders.insert(ReadLaunchOptions(line).GetProfileFolder()).second) << line;
}

}  // namespace
