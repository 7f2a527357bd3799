#pragma once

#include <string>

#include "engine/drawing/Texture.h"

namespace GantryEngine {

/// A picture among many in one texture. Every picture of resources/ is also a sprite, by the same path, and a
/// folder of them is an atlas: GetResources().LoadAll<Sprite>("UI/Atlases/Stats").
class Sprite final : public Object {
public:
  Sprite(std::string name, Ref<Texture> texture, Rect area, Vector2 size, Vector4 border = {});

  Ref<Texture> GetTexture() const { return texture; }
  /// In the texture, as parts of its size.
  Rect GetArea() const { return area; }
  /// In canvas units.
  Vector2 GetSize() const { return size; }
  /// Widths of the edges that keep their size when the sprite is sliced: left, bottom, right, top, in canvas
  /// units. An SVG names them in data-border="16 16 16 16".
  Vector4 GetBorder() const { return border; }

  std::string ToString() const override { return name; }
  static void Describe(Class<Sprite>& c);

private:
  std::string name;
  Ref<Texture> texture;
  Rect area;
  Vector2 size;
  Vector4 border;
};

}  // namespace GantryEngine
