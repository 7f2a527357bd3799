// Last result on one core of a 2.1 GHz EPYC, release build: 35 ms, of which
//
//   50 %  units and their brains; a third of that moves the ships along the track
//   11 %  the state hash, every 20 steps
//   22 %  other behaviours: projectiles, area effects and the markers that these leave behind
//    6 %  cards in use, above all the laser
//    3 %  bodies that push each other apart
//
// More than 100 ms is too slow for phones.

#include <benchmark/benchmark.h>

#include "battle/sample/SampleBattle.h"

namespace GameBattle::Sample {
namespace {

/// Two computer players, to the last of 4,819 steps: nobody can win while the main ships are immune.
void WholeBattle(benchmark::State& state) {
  for (auto _ : state) {
    SampleBattle battle;
    battle.configuration.cheatsEnabled = battle.configuration.immuneMainShips = true;
    battle.SetComputerPlayers();
    battle.Start();
    battle.RunToEnd();
  }
}
BENCHMARK(WholeBattle)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace GameBattle::Sample
