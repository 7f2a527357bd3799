/*
 * Checks how Resources finds files by type and path, which file wins when names collide, and how
 * text is read. The first test uses the game's own Data folder, the others write temporary files
 * whose names contain the process id, so that parallel runs do not meet.
 */
#include <algorithm>
#include <fstream>

#include "engine/resources/LoadRequest.h"
#include "engine/resources/Resources.h"
#include "engine/resources/TextResource.h"
#include "engine/scene/Host.h"

using namespace GantryEngine;

namespace {

TEST(Resources, LoadByTypeAndPath) {
  Host host;
  auto& resources = host.Add(std::make_unique<Resources>());
  const auto text = resources.Load<TextResource>("Data/local.properties");
  ASSERT_TRUE(text);
  EXPECT_EQ(text->GetText()[0], '#');
  EXPECT_EQ(text->ToString(), "local.properties");
  EXPECT_EQ(resources.Load<Object>("Data/local.properties"), text);
  EXPECT_EQ(std::ranges::count(resources.LoadAll<TextResource>("Data"), text), 1);
  // "Dat" is only the beginning of a folder's name and must not match as a prefix.
  EXPECT_TRUE(resources.LoadAll<TextResource>("Dat").empty());
  for (const char* none : {"Data", "Data/local", "../README", "Data/local.properties.txt"})
    EXPECT_FALSE(resources.Load<Object>(none)) << none;

  // Releasing empties the reference held here as well, so the request below cannot rely on it and
  // needs a frame to finish.
  resources.Release(text);
  EXPECT_FALSE(text);
  const LoadRequest<TextResource> request("Data/local.properties");
  EXPECT_FALSE(request.Done());
  host.RunFrame(0.01F);
  EXPECT_TRUE(request.Done() && request.GetResource());
}

TEST(Resources, TellWhichOfTwoFilesWithOneNameIsRead) {
  const auto folder = std::filesystem::path(testing::TempDir()) / ("twins-" + std::to_string(getpid()));
  create_directories(folder);
  for (const char* file : {"Both.json", "Both.template", "Both.txt"}) std::ofstream(folder / file) << "{}";
  Host host;
  std::vector<std::string> logged;
  const Subscription listening =
      GetLog().onMessage.Subscribe([&](LogLevel, const std::string& message) { logged.push_back(message); });
  auto& resources = host.Add(std::make_unique<Resources>(folder));
  // The second round shows that the warning is logged once, not at each load. The template is not
  // part of the clash, since it is loaded as a SceneNode.
  for (int time = 0; time < 2; ++time) {
    EXPECT_TRUE(resources.Load<TextResource>("Both"));
    EXPECT_TRUE(resources.Load<SceneNode>("Both"));
  }
  EXPECT_EQ(logged, std::vector<std::string>{"Both.txt hides Both.json"});
  remove_all(folder);
}

TEST(Resources, TextsLoseTheirByteOrderMark) {
  const auto file = std::filesystem::path(testing::TempDir()) / ("marked-" + std::to_string(getpid()));
  // The escape \xBF ends only because "k" is no hexadecimal digit; a key starting with a to f
  // would be swallowed by it.
  std::ofstream(file) << "\xEF\xBB\xBFkey=value";
  EXPECT_EQ((ResourceFile{"marked", file}.ReadText()), "key=value");
  remove(file);
}

}  // namespace
