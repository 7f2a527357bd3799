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
  int collisionMask = 0;  // felt by movers that share a bit
  int uniqueId = -1;      // of the entity it belongs to
};

class FlowField {
public:
  static constexpr fint ObstaclesInfluenceRadius = fint::quarter;  // metres
  static constexpr fint MaxFlowInfluence = fint::CreateFromBase100(66);

  /// The world's size, whose edges push, too. Zero: no edges.
  void SetBounds(FVector2 newBounds) { bounds = newBounds; }
  void AddObstacle(const FlowFieldObstacle& obstacle) { obstacles.push_back(obstacle); }
  void RemoveAllObstacles() { obstacles.clear(); }
  void RemoveObstacleByUniqueId(int uniqueId);
  const std::vector<FlowFieldObstacle>& GetObstacles() const { return obstacles; }

  /// The push of one obstacle: 1 at its edge, 0 from the end of its influence on.
  static FVector2 GetFlowAt(FVector2 position, fint radius, int collisionMask,
                            const FlowFieldObstacle& obstacle);
  /// The sum of all pushes.
  FVector2 GetFlowAt(FVector2 position, fint radius, int collisionMask) const;
  /// The direction to move in; zero when there is nowhere to go.
  FVector2 GetNavigationFlowAt(FVector2 fromPosition, FVector2 toPosition, fint radius,
                               int collisionMask) const;

private:
  std::vector<FlowFieldObstacle> obstacles;
  FVector2 bounds;
};

/// Keeps the obstacles in step with the battle's solid bodies that cannot be pushed.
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
