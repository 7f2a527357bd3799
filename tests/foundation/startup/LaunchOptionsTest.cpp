#include <gtest/gtest.h>
#include <iterator>
#include <set>

#include "foundation/startup/Arguments.h"
#include "foundation/startup/LaunchOptions.h"

using namespace Solvane;

namespace {

LaunchOptions ReadLaunchKeys(const std::string& keys) {
  std::istringstream words("ringwake " + keys);
  Arguments arguments({std::istream_iterator<std::string>(words), {}});
  LaunchOptions options = LaunchOptions::Take(arguments);
  arguments.RefuseRest();
  return options;
}

TEST(LaunchOptions, ReadsEveryKey) {
  const auto all = ReadLaunchKeys(
      "-profile ada -server https://a.example -tutorial -listen -port 65535 -dev -scene Stress");
  EXPECT_EQ(std::tie(all.profile, all.server, all.tutorial, all.listen, all.port, all.dev, all.scene),
            std::tuple("ada", "https://a.example", true, "127.0.0.1", 65535, true, "Stress"));
  EXPECT_EQ(ReadLaunchKeys("-listen 0.0.0.0").listen, "0.0.0.0");
  EXPECT_EQ(ReadLaunchKeys("").listen, "");
}

TEST(LaunchOptions, RefusesWhatItCannotFollow) {
  for (const char* keys :
       {"-fly", "stray", "-dev yes", "-dev -dev", "-profile", "-profile ..", "-profile a/b", "-scene ../A",
        "-server", "-server example.com", "-server https://", "-listen all", "-port", "-port 65536",
        "-port -1", "-port 80 81", "-port 8x"})
    EXPECT_THROW(ReadLaunchKeys(keys), Exception) << keys;
}

TEST(LaunchOptions, EveryServerHasProfilesOfItsOwn) {
  std::set<std::filesystem::path> folders;
  for (const char* keys : {"", "-profile ada", "-server https://a.example", "-server https://b.example",
                           "-server https://b.example -profile ada"})
    EXPECT_TRUE(folders.insert(ReadLaunchKeys(keys).GetProfileFolder()).second) << keys;
}

}  // namespace
