#pragma once

#include "battle/rules/entities/WorldObject.h"

namespace GameBattle {

struct DecorationParameters : SimulationParameters {};

/// A static map object. It blocks the cells below it when its transform says so.
class Decoration final : public WorldObject {
public:
  static constexpr std::string_view NAME = "GameBattle.Simulation.Decoration";

protected:
  void OnInit(const SimulationParameters* parameters) override;
};

}  // namespace GameBattle
