// A step in which nobody is born must not touch the heap, hashes included: a phone would feel it.

#include "tests/battle/rules/Arena.h"
#include "tests/simulation/HeapCounter.h"

namespace GameBattle {
namespace {

struct QuietArena : Arena {
  void SimulationHashStored(int, const std::string&, const std::string&) override {}  // keeps none
};

TEST(Battle, AllocatesNothingInAQuietStep) {
  QuietArena arena;
  arena.configuration.dummyUnits = false;
  arena.configuration.stepsBetweenHashes = 1;
  arena.catalog.GetUnit("Melee").levels.front().attackDamage = fint::step;
  arena.Start();
  for (int i = 0; i < 40; i++)
    arena.AddUnit("Melee", i % 2 == 0 ? Arena::TEAM1 : Arena::TEAM2,
                  At(200 + i % 10 * 60, 300 + i / 10 * 60));
  arena.Run(200);
  const int before = allocations;
  arena.Run(600);
  EXPECT_EQ(allocations - before, 0);
}

}  // namespace
}  // namespace GameBattle
