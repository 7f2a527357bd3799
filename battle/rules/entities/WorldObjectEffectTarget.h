#pragma once

#include <algorithm>
#include <vector>

#include "battle/rules/effects/EffectRoles.h"
#include "battle/rules/entities/WorldObject.h"

namespace GameBattle {

struct WorldObjectEffectTargetParameters : SimulationParameters {
  PlayerTeam playerTeam = PlayerTeam::None;
};

/// A world object of one team that carries timed effects. By itself it marks a position that area effects
/// work around.
class WorldObjectEffectTarget : public WorldObject, public EffectTarget {
public:
  static constexpr std::string_view NAME = "GameBattle.Simulation.WorldObjectEffectTarget";

  /// A marker at a position.
  static WorldObjectEffectTarget* BuildWorldPositionTarget(Simulation& simulation, PlayerTeam team,
                                                           FVector2 position);

  void AddEffect(Effect& effect) override;
  void RemoveEffect(Effect& effect) override;
  void RemoveAllEffects();
  void RemoveNegativeEffects();

protected:
  void OnInitDependencies() override;
  void OnInit(const SimulationParameters* parameters) override;
  void OnUpdateSimulationHash(ISimulationHashStream& hashStream) override;
  void OnUpdate() override;

  virtual void OnEffectAdded(Effect&) {}
  virtual void OnEffectRemoved(Effect&) {}

  /// Iterates backwards over effects; safe when one or all of them end during the loop.
  template <class Use>
  static void ForEachFromLast(const std::vector<Effect*>& effects, Use&& use) {
    for (std::size_t i = effects.size(); i > 0; i = std::min(i - 1, effects.size())) use(*effects[i - 1]);
  }

  std::vector<Effect*> activeEffects;  // in the order they were added
  BattleManager* battleManager = nullptr;
  BattleContext* battleContext = nullptr;

private:
  std::vector<Effect*> activeEffectsCopy;  // scratch
};

}  // namespace GameBattle
