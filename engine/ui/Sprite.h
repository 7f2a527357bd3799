#pragma once

#include <memory>
#include <string>

#include "engine/drawing/assets/Texture.h"
#include "engine/ui/Atlas.h"

namespace GantryEngine {

struct ResourceFile;

/// A picture for images. Every picture of resources/ is also a sprite, by the same path, and a folder of them
/// is what others call an atlas: GetResources().LoadAll<Sprite>("UI/Atlases/Stats").
class Sprite final : public Object {
public:
  /// `density` is the picture's pixels per canvas unit.
  Sprite(std::string name, const Picture& picture, float density = 1, Vector4 border = {});
  static std::unique_ptr<Sprite> Read(const ResourceFile& file, float density);

  const Atlas::Place& GetPlace() const { return place; }
  /// The sprite's size in canvas units.
  Vector2 GetSize() const { return size; }
  /// Widths of the edges that keep their size when the sprite is sliced: left, bottom, right, top, in canvas
  /// units. An SVG names them in data-border="16 16 16 16".
  Vector4 GetBorder() const { return border; }

  std::string ToString() const override { return name; }
  static void Describe(Class<Sprite>& c);

private:
  std::string name;
  Atlas::Place place;
  Vector2 size;
  Vector4 border;
};

}  // namespace GantryEngine
