// A step in which nobody is born must not touch the heap: a phone would feel it.

#include "tests/simulation/HeapCounter.h"
#include "tests/simulation/WorldScene.h"

namespace DeterministicSimulation {
namespace {

TEST(World, AllocatesNothingInAQuietStep) {
  for (const int walkers : {20, 160}) {
    Crowd crowd(walkers);
    crowd.Step();
    const int before = allocations;
    for (int i = 0; i < 600; i++) crowd.Step();
    EXPECT_EQ(allocations - before, 0);
  }
}

}  // namespace
}  // namespace DeterministicSimulation
