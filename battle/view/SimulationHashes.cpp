/*
 * Pairs the two hashes of a step through two maps keyed by step. Both add methods end in the same
 * comparison, which stays silent until the second hash of the pair is there, so the order of
 * arrival does not matter.
 */
#include "battle/view/SimulationHashes.h"

#include <algorithm>

namespace Game {

std::optional<std::string> SimulationHashes::AddOwn(int step, const std::string& hash,
                                                    const std::string& description) {
  return own.try_emplace(step, Own{hash, description}).second ? Compare(step) : std::nullopt;
}

std::optional<std::string> SimulationHashes::AddReceived(int step, const std::string& hash) {
  if (step < 0 || !received.try_emplace(step, hash.substr(0, MAX_HASH_LENGTH)).second) return {};
  // The map is sorted by step, so its last entry may be the one just added; the comparison then
  // finds no pair.
  if (received.size() > MAX_RECEIVED) received.erase(std::prev(received.end()));  // the farthest step
  return Compare(step);
}

int SimulationHashes::CountEqual(int lastStep) const {
  return int(std::count_if(own.begin(), own.upper_bound(lastStep), [this](const auto& ours) {
    // Compare also returns nothing for a missing hash, so presence is tested first.
    return received.contains(ours.first) && !Compare(ours.first);
  }));
}

std::optional<std::string> SimulationHashes::Compare(int step) const {
  const auto ours = own.find(step);
  const auto theirs = received.find(step);
  if (ours == own.end() || theirs == received.end() || ours->second.hash == theirs->second) return {};
  const std::string at = " at step " + std::to_string(step);
  return "Simulation hash mismatch" + at + ", own hash: " + ours->second.hash +
         ", received hash: " + theirs->second + "\nSimulation objects description" + at + ":\n" +
         ours->second.description + "\n";
}

}  // namespace Game
