#pragma once

#include "battle/view/map/WorldMapObjectView.h"

namespace Game {

/// The root of a map scene, on the node "Map": its size, its light and the objects below it.
class WorldMapView final : public Component, public GizmoOwner, public IWorldMap {
public:
  static void Describe(Class<WorldMapView>& c);

  IntVector2 GetSize() override { return size; }
  /// The active objects by row, column, size and name, so that every device gives their entities the same
  /// ids.
  std::vector<WorldMapObject*> GetWorldMapObjects() override;

  /// Outlines the map and, during a battle, the cells that are blocked on the ground and in the air.
  void OnDebugDraw(Gizmos& gizmos) override;

  Color ambientColor = WHITE;

private:
  IntVector2 size{20, 32};  // in cells
};

/// Marks a camera that only serves to look at a map while it is authored: it destroys its own node.
class WorldMapViewCamera final : public Component {
public:
  static void Describe(Class<WorldMapViewCamera>& c);

  void OnCreate() override;
};

}  // namespace Game
