#pragma once

#include "engine/ui/Graphic.h"

namespace GantryEngine {

/// A whole texture, or a part of it: portraits, backgrounds, what a camera draws.
class RawImage final : public Graphic {
public:
  Ref<Texture> GetTexture() const override { return texture; }
  void SetTexture(Ref<Texture> value) { texture = value; }
  /// The region of the texture that is shown; (0, 0, 1, 1) is all of it.
  Rect GetUVRect() const { return uvRect; }
  void SetUVRect(Rect value);

  static void Describe(Class<RawImage>& c);

protected:
  void BuildMesh(CanvasMesh& built) override;

private:
  Ref<Texture> texture;
  Rect uvRect{0, 0, 1, 1};
};

}  // namespace GantryEngine
