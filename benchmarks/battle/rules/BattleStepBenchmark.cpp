// Last results on one core of a 2.1 GHz EPYC, release build:
//
//   a step without units, six ships flying     1.3 µs
//   a step for each of n units, in µs          n = 20    40    80   160
//     that fight                                 0.32  0.29  0.30  0.43
//     on their way to distant ships              0.68  0.70  0.82  1.15
//
// Of a fight, the world's separation of bodies takes an eighth (a quarter among 160), births and deaths of
// projectiles a fifth, and the angles to look at another eighth. On the way, a third goes into the next point
// of the inner track and the push of obstacles. More than 1 µs for a fighting unit is too slow for phones.

#include <benchmark/benchmark.h>

#include "battle/rules/units/Unit.h"
#include "battle/sample/SampleBattle.h"

namespace GameBattle {
namespace {

enum class Task { Fight, SeekShips };

/// Units of both sides whose weapons hardly hurt, so that all of them live on. They either fight each other,
/// or creep along the inner track towards ships that they do not reach.
struct EndlessBattle : Sample::SampleBattle {
  EndlessBattle(int unitCount, Task task) {
    configuration.durationInSteps = 1'000'000;
    configuration.stepsBetweenHashes = 0;
    for (Sample::UnitRecord& unit : catalog.units) {
      Sample::UnitLevelRecord& level = unit.levels.front();
      level.health = fint::CreateFromInt(9999);
      level.attackDamage = level.mainShipsAttackDamage = fint::step;
      if (task == Task::Fight || unit.unitType != UnitType::Default) continue;
      level.moveSpeed = fint::CreateFromFraction(1, 10);
      unit.attackTargets = {UnitType::Mothership, UnitType::CompanionShip};
    }
    Start();
    const char* const kinds[] = {"Melee", "Ranged", "Flying"};
    for (int i = 0; i < unitCount / 2; i++) {
      const fint x = fint::CreateFromFraction(4 + i % 13, 2);
      const fint y = fint::CreateFromFraction(15 + i / 13 * 2, 5);
      AddUnit(kinds[i % 3], PlayerTeam::Team1, {x, y});
      AddUnit(kinds[i % 3], PlayerTeam::Team2, {x, y + fint::CreateFromInt(8)});
    }
    Run(400);  // until they have met, or found the track
  }
};

template <Task TASK>
void Step(benchmark::State& state) {
  EndlessBattle battle(static_cast<int>(state.range(0)), TASK);
  for (auto _ : state) battle.Run(1);
  if (state.range(0) == 0) return;
  state.counters["per unit"] =
      benchmark::Counter(static_cast<double>(state.range(0)),
                         benchmark::Counter::kIsIterationInvariantRate | benchmark::Counter::kInvert);
}
// No longer than a battle: its dead and its projectiles stay in memory until the end.
BENCHMARK(Step<Task::Fight>)->Arg(0)->Arg(20)->Arg(40)->Arg(80)->Arg(160)->Iterations(4000);
BENCHMARK(Step<Task::SeekShips>)->Arg(20)->Arg(40)->Arg(80)->Arg(160)->Iterations(4000);

}  // namespace
}  // namespace GameBattle
