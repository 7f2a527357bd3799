#pragma once

#include "battle/rules/units/FlowField.h"
#include "battle/view/Gizmos.h"
#include "battle/view/Namespaces.h"
#include "simulation/math/IntVectors.h"
#include "simulation/world/CollisionMaskType.h"

namespace Game {

/// For developers: draws, every half cell, the direction in which a unit would fly towards this node. The
/// obstacles are those of the running battle, or else the round decorations of the node "Map".
class DebugFlowView final : public Component, public GizmoOwner {
public:
  static void Describe(Class<DebugFlowView>& c);

  void OnDebugDraw(Gizmos& gizmos) override;

private:
  /// Fills a flow field with the bounds and the obstacles of the map, and returns the map's size in cells.
  static IntVector2 InitDebugFlowField(FlowField& field);

  int radiusBase100 = 25;  // of the unit
  CollisionMaskType collisionMask = CollisionMaskType::Ground;
};

}  // namespace Game
