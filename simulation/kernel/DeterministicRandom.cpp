/*
 * Supplies repeatable random numbers: equal seeds and equal calls in the same order give equal
 * results. Each number takes one draw from the xorshift state, which is also what the hash
 * records.
 */
#include "simulation/kernel/DeterministicRandom.h"

#include "simulation/kernel/SimulationHash.h"

namespace DeterministicSimulation {

namespace {
/// `max` - `min` on 32 bits, as everything that both phones compute from integers.
std::int64_t Width(int min, int max) { return static_cast<std::int32_t>(std::int64_t{max} - min); }
}  // namespace

std::uint32_t RandomGeneratorXorShift::Next() {
  // From state 1 the three lines give 8193, 8193 and 270369. A state of 0 would stay 0, which is
  // why the constructor replaces a zero seed.
  state ^= state << 13;
  state ^= state >> 17;
  state ^= state << 5;
  return state;
}

int RandomGeneratorXorShift::Range(int min, int max) {
  // For 5 to 8 the width is 3, and a draw of 10 gives 5 + 10 % 3 = 6.
  return static_cast<int>(min + Next() % Width(min, max));
}

void RandomGeneratorXorShift::UpdateSimulationHash(ISimulationHashStream& hashStream) const {
  hashStream.SetFieldValue("state", static_cast<std::int32_t>(state));
}

void DeterministicRandom::OnInit(const SimulationParameters* parameters) {
  rnd = RandomGeneratorXorShift(ParametersAs<DeterministicRandomParameters>(parameters).seed);
}

fint DeterministicRandom::Value() {
  return fint::CreateFromFraction(static_cast<int>(rnd.Next() % MaxValue), MaxValue);
}

fint DeterministicRandom::Range(fint min, fint max) { return min + (max - min) * Value(); }

int DeterministicRandom::Range(int min, int max) {
  return static_cast<int>(min + (Width(min, max) * Value().raw >> fint::SHIFT_AMOUNT));
}

}  // namespace DeterministicSimulation
