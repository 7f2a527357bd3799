#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Sprite.h"

namespace GantryEngine {

/// A sprite, or a plain rectangle without one.
class Image : public Graphic {
public:
  /// Sliced: the edges keep their size. Filled: only the part that `fillAmount` says.
  enum class Type { Simple, Sliced, Filled };
  friend constexpr auto EnumTable(Type) {
    return Solvane::EnumMembers<Type>(
        {{"Simple", Type::Simple}, {"Sliced", Type::Sliced}, {"Filled", Type::Filled}});
  }
  /// The direction of a fill: from the left, from the bottom, or clockwise from the top.
  enum class FillMethod { Horizontal, Vertical, Radial };
  friend constexpr auto EnumTable(FillMethod) {
    return Solvane::EnumMembers<FillMethod>({{"Horizontal", FillMethod::Horizontal},
                                             {"Vertical", FillMethod::Vertical},
                                             {"Radial", FillMethod::Radial}});
  }

  Ref<Sprite> GetSprite() const { return sprite; }
  void SetSprite(Ref<Sprite> value);
  Type GetType() const { return type; }
  void SetType(Type value);
  FillMethod GetFillMethod() const { return fillMethod; }
  void SetFillMethod(FillMethod value);
  float GetFillAmount() const { return fillAmount; }
  /// Sets the filled fraction, clamped to 0…1.
  void SetFillAmount(float value);

  /// Resizes the rectangle to the sprite's size.
  void SetNativeSize();

  static void Describe(Class<Image>& c);

protected:
  void BuildMesh(CanvasMesh& built) override;
  Ref<Texture> GetTexture() const override { return texture.get(); }

private:
  void BuildSliced(CanvasMesh& built, Rect area) const;
  void BuildRadial(CanvasMesh& built, Rect area) const;

  Ref<Sprite> sprite;
  Type type = Type::Simple;
  FillMethod fillMethod = FillMethod::Horizontal;
  float fillAmount = 1;
  std::shared_ptr<Texture> texture;  // what the mesh was built for
};

}  // namespace GantryEngine
