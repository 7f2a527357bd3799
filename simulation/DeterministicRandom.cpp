/*
 * Draws random numbers from one xorshift state, which OnInit seeds. Each number advances that
 * state once, so the order of calls decides the results, and the state goes into the simulation
 * hash.
 */
#include "simulation/DeterministicRandom.h"

#include "simulation/SimulationHash.h"

namespace DeterministicSimulation {

std::uint32_t RandomGeneratorXorShift::Next() {
  state ^= state << 13;
  state ^= state >> 17;
  state ^= state << 5;
  return state;
}

int RandomGeneratorXorShift::Range(int min, int max) {
  // Taken in 64 bits, since a range from -2000000000 to 2000000000 has a width that int cannot
  // hold.
  const std::int64_t width = static_cast<std::int64_t>(max) - min;
  return static_cast<int>(min + Next() % width);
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
  const std::int64_t width = static_cast<std::int64_t>(max) - min;
  // With a width of 10, a Value of one half gives min + 5.
  return static_cast<int>(min + (width * Value().raw >> fint::SHIFT_AMOUNT));
}

}  // namespace DeterministicSimulation
