// ./play runs the robot's scripts. Here they are only held against what is shipped.

#include <fstream>
#include <iterator>
#include <set>

#include "engine/resources/Resources.h"
#include "tests/app/ClientTest.h"
#include "ui/framework/UIBase.h"

namespace {

using Tour = ClientTest;

/// The words of all steps, with the paths taken apart.
std::set<std::string> ReadWordsOfTour() {
  std::set<std::string> words;
  for (const auto& file : std::filesystem::directory_iterator(SOURCE_FOLDER "/tools/robot")) {
    if (file.path().extension() != ".txt") continue;
    std::ifstream script(file.path());
    for (std::string line; std::getline(script, line);) {
      std::ranges::replace(line, '/', ' ');
      std::istringstream step(line.starts_with('#') ? "" : line);
      words.insert(std::istream_iterator<std::string>(step), {});
    }
  }
  return words;
}

TEST_F(Tour, VisitsEveryScreenPopupTooltipAndMessage) {
  std::set<std::string> words = ReadWordsOfTour();
  words.insert({"Empty", "AnimationsTestScreen"});  // mere backdrops, which no step can wait for
  for (const std::string folder : {"UI/Screens/", "UI/Popups/", "UI/Tooltips/", "UI/Messages/"}) {
    for (const auto& file : std::filesystem::directory_iterator(SOURCE_FOLDER "/resources/" + folder)) {
      const std::string name = file.path().stem();
      if (file.path().extension() != ".template" || words.contains(name)) continue;
      const auto root = GantryEngine::GetResources().Load<GantryEngine::SceneNode>(folder + name);
      EXPECT_FALSE(root->GetComponent<Solvane::UIBase>()) << "No script in tools/robot/ shows " << name;
    }
  }
}

}  // namespace
