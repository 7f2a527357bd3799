#pragma once

// Packs glyphs, small sprites and a white patch into large textures, so that graphics can share draw calls. A
// page lives as long as something uses a part of it.

#include <memory>
#include <optional>
#include <vector>

#include "engine/drawing/assets/Texture.h"
#include "engine/scene/Service.h"

namespace GantryEngine {

class Atlas {
public:
  static constexpr int PAGE_SIZE = 2048;
  /// More would need wider margins. Sprites are still smooth at an eighth of their size.
  static constexpr int MIP_LEVELS = 3;

  /// A region of a texture, in UV coordinates.
  struct Place {
    std::shared_ptr<Texture> texture;
    Rect area;
  };

  /// Packs a picture into the newest page, or a new one when that is full. Large pictures get a texture of
  /// their own.
  Place Add(const Picture& picture);

  const std::shared_ptr<Texture>& GetPage();
  /// The UV of a white texel on every page.
  static constexpr Vector2 WHITE_POINT{2.0F / PAGE_SIZE, 2.0F / PAGE_SIZE};

private:
  struct Shelf {
    int bottom, height, filled;
  };
  struct Corner {
    int x, y;
  };

  void StartPage();
  std::optional<Corner> FindRoom(int width, int height);

  std::shared_ptr<Texture> page;
  std::vector<Shelf> shelves;
};

inline Atlas& GetAtlas() { return GetService<Atlas>(); }

}  // namespace GantryEngine
