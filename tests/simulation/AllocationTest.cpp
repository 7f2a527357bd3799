// A step in which nobody is born must not touch the heap: a phone would feel it.

#include <atomic>
#include <cstdlib>
#include <new>

#include "tests/simulation/WorldScene.h"

namespace {
std::atomic<int> allocations = 0;
}

[[gnu::noinline]] void* operator new(std::size_t size) {
  allocations++;
  if (void* memory = std::malloc(size)) return memory;
  throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept { std::free(memory); }
[[gnu::noinline]] void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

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
