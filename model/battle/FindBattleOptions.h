#pragma once

#include "engine/registry/Value.h"

namespace GameBattle {

/// The battle that a client asks for.
class FindBattleOptions {
public:
  FindBattleOptions() = default;
  FindBattleOptions(std::string map, std::string battle)
      : mapId(Solvane::Just(std::move(map))), battleId(std::move(battle)) {}
  static void Describe(GantryEngine::Class<FindBattleOptions>& c);

  /// The map's id; empty when it is absent.
  std::string GetMapId() const { return mapId.ValueOrDefault(); }

  bool operator==(const FindBattleOptions&) const = default;

  Solvane::Optional<std::string> mapId;  // a command without one is invalid; an empty one is valid
  std::string battleId;                  // empty until matchmaking has named one
};

}  // namespace GameBattle
