/*
 * Computes the state checksum and, when asked to, the readable text beside it. Each SetFieldValue
 * feeds the value's bytes to the CRC as it is called, so the order of calls decides the result.
 * PushObject and PopObject must come in pairs; they name the object for the text and leave the
 * checksum alone.
 */
#include "simulation/kernel/SimulationHash.h"

#include <array>

#include "base/NumberText.h"
#include "simulation/kernel/Interfaces.h"

namespace DeterministicSimulation {

namespace {

// Each entry is its index after eight shifts, with the polynomial mixed in whenever a 1 drops out.
// For 128, seven shifts leave 1 and the eighth gives the polynomial itself.
constexpr std::array<std::uint32_t, 256> BuildCRC32Table(std::uint32_t polynomial) {
  std::array<std::uint32_t, 256> table{};
  for (std::uint32_t i = 0; i < table.size(); i++) {
    std::uint32_t entry = i;
    for (int bit = 0; bit < 8; bit++) entry = (entry & 1) != 0 ? entry >> 1 ^ polynomial : entry >> 1;
    table[i] = entry;
  }
  return table;
}

}  // namespace

const std::array<std::uint32_t, 256> CRC32::TABLE = BuildCRC32Table(Polynomial);

std::array<std::uint8_t, 4> CRC32::HashFinal() const {
  const auto byte = [this](int shift) { return static_cast<std::uint8_t>(hash >> shift); };
  return {byte(24), byte(16), byte(8), byte(0)};
}

std::string CRC32::HashFinalHex() const {
  constexpr std::string_view digits = "0123456789abcdef";
  std::string text;
  // High half first, so 0x0f gives 0f and leading zeros stay.
  for (const std::uint8_t byte : HashFinal()) (text += digits[byte >> 4]) += digits[byte & 15];
  return text;
}

void SimulationHashStream::LogUnbalanced() const {
  log.Error("SimulationHashStream() : Unbalanced calls to PushObject() / PopObject()");
}

void SimulationHashStream::Reset() {
  if (!objectsStack.empty()) LogUnbalanced();
  objectsStack.clear();
  description.clear();
  stream.Reset();
}

void SimulationHashStream::PushObject(std::string_view objectId) {
  // An empty name is pushed too, so that unbalanced calls are noticed without the description.
  objectsStack.emplace_back(includeDescription ? objectId : std::string_view());
}

void SimulationHashStream::PopObject() {
  if (objectsStack.empty()) return LogUnbalanced();
  objectsStack.pop_back();
}

void SimulationHashStream::SetFieldValue(std::string_view fieldName, bool value) {
  if (includeDescription) Describe(fieldName, {}, Solvane::BoolText(value));
  stream.Write(value);
}

void SimulationHashStream::SetFieldValue(std::string_view fieldName, FVector2 value) {
  Set(fieldName, "x", value.x.raw);
  Set(fieldName, "y", value.y.raw);
}

void SimulationHashStream::SetFieldValue(std::string_view fieldName, IntVector2 value) {
  Set(fieldName, "x", value.x);
  Set(fieldName, "y", value.y);
}

void SimulationHashStream::Describe(std::string_view fieldName, std::string_view subName,
                                    std::string_view value) {
  // Only the innermost object is named, as in Simulation.stepsPerSecond = 30.
  if (!objectsStack.empty()) description += objectsStack.back();
  description.append(".").append(fieldName);
  if (!subName.empty()) description.append(".").append(subName);
  description.append(" = ").append(value).append("\n");
}

const std::string& SimulationHashStream::GetObjectsDescription() const {
  static const std::string disabled = "Objects Description Generation Disabled";
  return includeDescription ? description : disabled;
}

}  // namespace DeterministicSimulation
