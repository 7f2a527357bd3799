#include "simulation/world/WorldPathFinder.h"
#include "tests/simulation/WorldScene.h"

namespace DeterministicSimulation {
namespace {

/// Draws the path from S to G with the letters a, b, c … into a map on which # is a blocked cell.
std::vector<std::string> Walked(std::vector<std::string> map) {
  WorldScene scene({static_cast<int>(map[0].size()), static_cast<int>(map.size())});
  IntVector2 start, goal;
  for (int y = 0; y < scene.world->GetSize().y; y++) {
    for (int x = 0; x < scene.world->GetSize().x; x++) {
      if (map[y][x] == '#') scene.world->GetCell(x, y).Disconnect();
      if (map[y][x] == 'S') start = {x, y};
      if (map[y][x] == 'G') goal = {x, y};
    }
  }
  std::vector<WorldCell*> path;
  scene.pathFinder->FindPathTo(start, goal, WorldShape(fint::quarter), path, 1, {}, false);
  char letter = 'a';
  for (const WorldCell* cell : path) map[cell->GetPosition().y][cell->GetPosition().x] = letter++;
  return map;
}

TEST(WorldPathFinder, WalksAroundWhatIsBlocked) {
  using Map = std::vector<std::string>;
  EXPECT_EQ(Walked({"S.G", "...", "..."}), (Map{"Sab", "...", "..."}));
  EXPECT_EQ(Walked({"S..", ".G.", "..."}), (Map{"S..", ".a.", "..."}));
  EXPECT_EQ(Walked({"S#.", ".G.", "..."}), (Map{"S#.", "ab.", "..."}));  // not past a corner
  EXPECT_EQ(Walked({"S#.", "#G.", "..."}), (Map{"S#.", "#G.", "..."}));
  EXPECT_EQ(Walked({".....", ".S#G.", "..#..", "....."}), (Map{".abc.", ".S#d.", "..#..", "....."}));
}

}  // namespace
}  // namespace DeterministicSimulation
