/*
 * Turns the values of a simulation into one CRC-32 checksum and, on request, into a readable list.
 * Callers name an object with PushObject, write its fields and end it with PopObject; Reset starts
 * the next round. Object names reach only the description, not the checksum.
 */
#include "simulation/SimulationHash.h"

#include <array>

#include "base/NumberText.h"
#include "simulation/Interfaces.h"

namespace DeterministicSimulation {

namespace {

// Each entry is one byte value after eight shifts, lowest bit first. Entry 128 reaches 1 after
// seven shifts, and the eighth turns it into the polynomial itself.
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

const std::array<std::uint32_t, 256> CRC32::TABLE = BuildCRC32Table(0xEDB88320);

std::string CRC32::HashFinalHex() const {
  std::string text;
  // Eight digits from the highest down, with leading zeros: 0x1a becomes 0000001a.
  for (int shift = 28; shift >= 0; shift -= 4) text += "0123456789abcdef"[hash >> shift & 15];
  return text;
}

void SimulationHashStream::LogUnbalanced() const {
  log.Error("SimulationHashStream() : Unbalanced calls to PushObject() / PopObject()");
}

void SimulationHashStream::Reset() {
  if (depth != 0) LogUnbalanced();
  depth = 0;
  objectsStack.clear();
  description.clear();
  stream.Reset();
}

void SimulationHashStream::PushObject(std::string_view objectId) {
  depth++;
  if (includeDescription) objectsStack.emplace_back(objectId);
}

void SimulationHashStream::PopObject() {
  // The depth is counted even without descriptions, when objectsStack stays empty and could not
  // show a surplus call.
  if (depth == 0) return LogUnbalanced();
  depth--;
  if (includeDescription) objectsStack.pop_back();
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
  // Only the innermost object is named, as in Simulation.nextEntityId = 3.
  if (!objectsStack.empty()) description += objectsStack.back();
  description.append(".").append(fieldName);
  if (!subName.empty()) description.append(".").append(subName);
  description.append(" = ").append(value).append("\n");
}

std::string SimulationHashStream::GetObjectsDescription() const {
  return includeDescription ? description : "Objects Description Generation Disabled";
}

}  // namespace DeterministicSimulation
