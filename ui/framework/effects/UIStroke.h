#pragma once

#include "base/Enumeration.h"
#include "engine/ui/MeshEffect.h"
#include "foundation/Engine.h"

namespace Solvane {

/// Outlines a graphic, usually a text, with copies of its triangles on a circle around it.
class UIStroke final : public MeshEffect {
public:
  static constexpr float MaxDistance = 600;

  /// The number of outline copies.
  enum class SmoothnessPrecision { x4 = 4, x8 = 8, x16 = 16, x24 = 24 };
  friend constexpr auto EnumTable(SmoothnessPrecision) {
    using enum SmoothnessPrecision;
    return EnumMembers<SmoothnessPrecision>({{"x4", x4}, {"x8", x8}, {"x16", x16}, {"x24", x24}});
  }

  static void Describe(Class<UIStroke>& c);

  Color GetEffectColor() const { return effectColor; }
  void SetEffectColor(Color value);
  /// The width of the outline in canvas units, from 0 to MaxDistance.
  float GetEffectDistance() const { return effectDistance; }
  void SetEffectDistance(float value);
  /// Whether the outline fades with the graphic's own colour.
  bool UseGraphicAlpha() const { return useGraphicAlpha; }
  void SetUseGraphicAlpha(bool value);
  /// How round the outline is; wide outlines need more copies.
  SmoothnessPrecision GetSmoothness() const { return smoothness; }
  void SetSmoothness(SmoothnessPrecision value);

  void ModifyMesh(CanvasMesh& mesh) override;

private:
  Color effectColor{0, 0, 0, 0.5F};
  float effectDistance = 0;
  bool useGraphicAlpha = true;
  SmoothnessPrecision smoothness = SmoothnessPrecision::x8;
};

}  // namespace Solvane
