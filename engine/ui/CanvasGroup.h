#pragma once

#include "engine/ui/RectTransform.h"

namespace GantryEngine {

/// Opacity and input settings for a node and its descendants, combined with those of the groups above. A node
/// has one group at most: adding another returns the existing one.
class CanvasGroup final : public RectComponent {
public:
  float alpha = 1;
  /// When false, nothing below reacts to the pointer, though graphics still block it.
  bool interactable = true;
  /// When false, the pointer passes through to what lies behind.
  bool blocksPointer = true;

  /// Whether every group at and above a node is interactable.
  static bool Interactable(const SceneNode& node);

  bool UniquePerNode() const override { return true; }
  void OnEnable() override;
  void OnDisable() override;
  static void Describe(Class<CanvasGroup>& c);
};

}  // namespace GantryEngine
