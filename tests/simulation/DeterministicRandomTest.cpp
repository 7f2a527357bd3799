#include <numeric>

#include "simulation/kernel/DeterministicRandom.h"

namespace DeterministicSimulation {
namespace {

TEST(DeterministicRandom, DrawsTheSameEverywhere) {
  RandomGeneratorXorShift one(1);
  for (const std::uint32_t expected : {270369U, 67634689U, 2647435461U}) EXPECT_EQ(one.Next(), expected);

  for (const int seed : {0, 31415}) {
    DeterministicRandom random = DeterministicRandom::CreateStandAloneRandom(seed);
    for (const int expected : {1957, 402, 1795}) EXPECT_EQ(random.Value().raw, expected);
  }
  EXPECT_EQ(DeterministicRandom::CreateStandAloneRandom(0).Range(0, 10), 4);
}

TEST(DeterministicRandom, TakesAsManyDrawsAsAgreed) {
  // What was done with the first generator takes as many draws as are then taken from the second.
  const struct {
    const char* name;
    int draws;
    std::function<void(DeterministicRandom&)> call;
  } cases[] = {
      {"an empty range", 1, [](auto& random) { EXPECT_EQ(random.Range(5, 5), 5); }},
      {"a range of one", 1, [](auto& random) { EXPECT_EQ(random.Range(0, 1), 0); }},
      {"a new generator", 1, [](auto& random) { random.GetNewRandomGenerator(); }},
      {"an empty list", 1,
       [](auto& random) {
         std::vector<int> none;
         random.Shuffle(none);
       }},
      {"a list of one", 5,
       [](auto& random) {
         std::vector<int> one(1);
         random.Shuffle(one);
       }},
  };
  for (const auto& row : cases) {
    DeterministicRandom used = DeterministicRandom::CreateStandAloneRandom(3);
    DeterministicRandom counted = DeterministicRandom::CreateStandAloneRandom(3);
    row.call(used);
    for (int i = 0; i < row.draws; i++) counted.Value();
    EXPECT_EQ(used.Value(), counted.Value()) << row.name;
  }
}

TEST(DeterministicRandom, ShufflesInOneWay) {
  std::vector<int> cards(10);
  std::iota(cards.begin(), cards.end(), 0);
  DeterministicRandom::CreateStandAloneRandom(2).GetNewRandomGenerator().Shuffle(cards);
  EXPECT_EQ(cards, (std::vector<int>{3, 4, 1, 9, 0, 8, 6, 5, 2, 7}));
}

}  // namespace
}  // namespace DeterministicSimulation
