#pragma once

// One checksum of everything that managers and components report, in a fixed order. Two phones that computed
// the same battle get the same eight digits. Names never enter the checksum; with the description on they are
// collected in a readable text, which shows where two states differ.

#include <array>
#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "simulation/math/IntVectors.h"

namespace DeterministicSimulation {

class ISimulationLog;

/// A CRC-32 that starts at 0 and is not inverted at the end.
class CRC32 {
public:
  static constexpr std::uint32_t Polynomial = 0xEDB88320;

  void Reset() { hash = 0; }
  void HashByte(std::uint8_t value) { hash = hash >> 8 ^ TABLE[(hash ^ value) & 0xFF]; }
  /// The checksum's bytes, most significant first, as in its eight hexadecimal digits.
  std::array<std::uint8_t, 4> HashFinal() const;
  std::string HashFinalHex() const;

private:
  static const std::array<std::uint32_t, 256> TABLE;
  std::uint32_t hash = 0;
};

/// Feeds the little-endian bytes of values into a checksum.
class CRC32Stream {
public:
  void Write(std::same_as<bool> auto value) { crc32.HashByte(value ? 1 : 0); }  // never a converted pointer
  void Write(char16_t value) { WriteBytes(value, 2); }
  void Write(std::int32_t value) { WriteBytes(static_cast<std::uint32_t>(value), 4); }
  void Write(std::int64_t value) { WriteBytes(static_cast<std::uint64_t>(value), 8); }
  void Write(std::u16string_view value) {
    for (const char16_t unit : value) Write(unit);
  }
  std::string HashFinalHex() const { return crc32.HashFinalHex(); }
  void Reset() { crc32.Reset(); }

private:
  void WriteBytes(std::uint64_t value, int count) {
    for (int i = 0; i < count; i++) crc32.HashByte(static_cast<std::uint8_t>(value >> 8 * i));
  }
  CRC32 crc32;
};

/// The stream that managers and components write their state into for the hash.
class ISimulationHashStream {
public:
  virtual ~ISimulationHashStream() = default;
  virtual void PushObject(std::string_view objectId) = 0;
  virtual void PopObject() = 0;
  virtual void SetFieldValue(std::string_view fieldName, std::int32_t value) = 0;
  virtual void SetFieldValue(std::string_view fieldName, bool value) = 0;
  virtual void SetFieldValue(std::string_view fieldName, fint value) = 0;
  virtual void SetFieldValue(std::string_view fieldName, FVector2 value) = 0;
  virtual void SetFieldValue(std::string_view fieldName, IntVector2 value) = 0;
};

class SimulationHashStream final : public ISimulationHashStream {
public:
  SimulationHashStream(ISimulationLog& simulationLog, bool descriptionToo)
      : log(simulationLog), includeDescription(descriptionToo) {}

  void PushObject(std::string_view objectId) override;
  void PopObject() override;
  void SetFieldValue(std::string_view fieldName, std::int32_t value) override { Set(fieldName, {}, value); }
  void SetFieldValue(std::string_view fieldName, bool value) override;
  void SetFieldValue(std::string_view fieldName, fint value) override { Set(fieldName, {}, value.raw); }
  void SetFieldValue(std::string_view fieldName, FVector2 value) override;
  void SetFieldValue(std::string_view fieldName, IntVector2 value) override;
  void SetFieldValue(std::string_view fieldName, std::int64_t value) { Set(fieldName, {}, value); }
  void SetFieldValue(std::string_view fieldName, std::string_view subName, std::int32_t value) {
    Set(fieldName, subName, value);
  }
  void SetFieldValue(std::string_view fieldName, std::string_view subName, std::int64_t value) {
    Set(fieldName, subName, value);
  }
  void SetFieldValue(std::string_view fieldName, std::string_view subName, fint value) {
    Set(fieldName, subName, value.raw);
  }

  /// Starts a new hash. Reports objects of the last one that were not popped.
  void Reset();
  std::string GetHashFinalHex() const { return stream.HashFinalHex(); }
  const std::string& GetObjectsDescription() const;

private:
  template <class T>
  void Set(std::string_view fieldName, std::string_view subName, T value) {
    if (includeDescription) Describe(fieldName, subName, std::to_string(value));
    stream.Write(value);
  }
  void Describe(std::string_view fieldName, std::string_view subName, std::string_view value);
  void LogUnbalanced() const;

  CRC32Stream stream;
  std::vector<std::string> objectsStack;
  std::string description;
  ISimulationLog& log;
  bool includeDescription;
};

}  // namespace DeterministicSimulation
