#pragma once

#include "engine/ui/RectTransform.h"

namespace GantryEngine {

/// Three switches for everything at and below a node, each combined with those of the groups above. A node
/// has one group at most: adding another gives the one that is there.
class CanvasGroup final : public RectComponent {
public:
  float alpha = 1;
  /// Without it nothing below reacts to the pointer, though graphics still stop it.
  bool interactable = true;
  /// Without it the pointer reaches what lies behind.
  bool blocksPointer = true;

  /// Whether every group at and above a node is interactable.
  static bool Interactable(const SceneNode& node);

  bool UniquePerNode() const override { return true; }
  void OnEnable() override;
  void OnDisable() override;
  static void Describe(Class<CanvasGroup>& c);
};

}  // namespace GantryEngine
