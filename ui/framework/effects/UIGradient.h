#pragma once

#include "base/Enumeration.h"
#include "engine/math/Gradient.h"
#include "engine/ui/MeshEffect.h"
#include "foundation/Engine.h"

namespace Solvane {

/// Colours the vertices of a graphic with a gradient, from left to right or from bottom to top. A change
/// shows when the graphic is next rebuilt.
class UIGradient final : public MeshEffect {
public:
  enum class Type { Horizontal, Vertical };
  friend constexpr auto EnumTable(Type) {
    return EnumMembers<Type>({{"Horizontal", Type::Horizontal}, {"Vertical", Type::Vertical}});
  }
  enum class Blend { Override, Add, Multiply };
  friend constexpr auto EnumTable(Blend) {
    return EnumMembers<Blend>(
        {{"Override", Blend::Override}, {"Add", Blend::Add}, {"Multiply", Blend::Multiply}});
  }

  static void Describe(Class<UIGradient>& c);

  /// The direction of the gradient.
  Type GetGradientType() const { return gradientType; }
  void SetGradientType(Type value) { gradientType = value; }
  /// How the gradient combines with the graphic's colour.
  Blend GetBlendMode() const { return blendMode; }
  void SetBlendMode(Blend value) { blendMode = value; }
  /// How far the gradient is shifted along its direction, from -1 to 1.
  float GetOffset() const { return offset; }
  void SetOffset(float value) { offset = value; }
  const Gradient& GetEffectGradient() const { return effectGradient; }
  void SetEffectGradient(Gradient value) { effectGradient = std::move(value); }

  /// Combines a vertex colour with a gradient colour by the blend mode.
  Color BlendColor(Color vertex, Color gradient) const;
  void ModifyMesh(CanvasMesh& mesh) override;

private:
  Type gradientType = Type::Horizontal;
  Blend blendMode = Blend::Multiply;
  float offset = 0;
  Gradient effectGradient{{{0, Color{0, 0, 0, 1}}, {1, WHITE}}};
};

}  // namespace Solvane
