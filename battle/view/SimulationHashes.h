#pragma once

#include <map>
#include <optional>
#include <string>

namespace Game {

/// Compares the state hashes of both players, step by step, when the second of the two arrives. A step's
/// first hash counts and repetitions are ignored.
class SimulationHashes {
public:
  // The peer is not trusted: these bound what it can make us keep and show.
  static constexpr std::size_t MAX_RECEIVED = 16384;  // nine minutes at a battle's most, 30 a second
  static constexpr std::size_t MAX_HASH_LENGTH = 128;

  /// Stores our own hash. Returns the report of a mismatch, if this reveals one.
  std::optional<std::string> AddOwn(int step, const std::string& hash, const std::string& description);
  /// Stores the peer's hash. Returns the report of a mismatch, if this reveals one.
  std::optional<std::string> AddReceived(int step, const std::string& hash);
  /// For how many steps up to `lastStep` both hashes are there and equal.
  int CountEqual(int lastStep) const;

private:
  struct Own {
    std::string hash, description;
  };

  std::optional<std::string> Compare(int step) const;

  std::map<int, Own> own;
  std::map<int, std::string> received;
};

}  // namespace Game
