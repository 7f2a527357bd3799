#pragma once

// Steers units around fixed obstacles. There is no grid: every obstacle near enough pushes a position away,
// and the sum of the pushes bends the straight way to the goal.

#include <vector>

#include "battle/rules/Forward.h"
#include "simulation/kernel/SimulationManager.h"

namespace GameBattle {

struct FlowFieldObstacle {
  FVector2 position;
  fint radius;
  int collisionMask = 0;  // repels movers whose mask shares a bit
  int uniqueId = -1;      // of the entity it belongs to
};

class FlowField {
public:
  static constexpr fint ObstaclesInfluenceRadius = fint::quarter;  // metres
  static constexpr fint MaxFlowInfluence = fint::CreateFromBase100(66);

  /// Sets the world's size, whose edges repel like obstacles; zero turns that off.
  void SetBounds(FVector2 newBounds) { bounds = newBounds; }
  void AddObstacle(const FlowFieldObstacle& obstacle) { obstacles.push_back(obstacle); }
  void RemoveAllObstacles() { obstacles.clear(); }
  void RemoveObstacleByUniqueId(int uniqueId);
  const std::vector<FlowFieldObstacle>& GetObstacles() const { return obstacles; }

  /// The repulsion of one obstacle: 1 at its edge, falling to 0 at the end of its influence.
  static FVector2 GetFlowAt(FVector2 position, fint radius, int collisionMask,
                            const FlowFieldObstacle& obstacle);
  /// The summed repulsion of all obstacles.
  FVector2 GetFlowAt(FVector2 position, fint radius, int collisionMask) const;
  /// The direction to move in; zero when there is nowhere to go.
  FVector2 GetNavigationFlowAt(FVector2 fromPosition, FVector2 toPosition, fint radius,
                               int collisionMask) const;

private:
  std::vector<FlowFieldObstacle> obstacles;
  FVector2 bounds;
};

/// Keeps the flow field's obstacles in sync with the battle's solid, immovable bodies.
class FlowFieldManager final : public SimulationComponentManager {
public:
  static constexpr std::string_view NAME = "GameBattle.Simulation.FlowFieldManager";

  const std::vector<FlowFieldObstacle>& GetObstacles() const { return flowField.GetObstacles(); }
  FVector2 GetNavigationFlowAt(FVector2 fromPosition, FVector2 toPosition, fint radius,
                               int collisionMask) const {
    return flowField.GetNavigationFlowAt(fromPosition, toPosition, radius, collisionMask);
  }

protected:
  void OnInit(const SimulationParameters* parameters) override;
  void OnComponentAdded(SimulationComponent& component) override;
  void OnComponentRemoved(SimulationComponent& component) override;

private:
  FlowField flowField;
};

}  // namespace GameBattle
