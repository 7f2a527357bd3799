#pragma once

// Letters, small sprites and plain white stand together in large textures, so that graphics which show
// different ones can be drawn in one go. A page lives as long as something shows a part of it.

#include <memory>
#include <optional>
#include <vector>

#include "engine/drawing/assets/Texture.h"
#include "engine/scene/Service.h"

namespace GantryEngine {

class Atlas {
public:
  static constexpr int PAGE_SIZE = 2048;

  /// A part of a texture, measured in parts of its size.
  struct Place {
    std::shared_ptr<Texture> texture;
    Rect area;
  };

  /// On the newest page; when that is full, on another one. Large pictures get a texture of their own.
  Place Add(const Picture& picture);

  const std::shared_ptr<Texture>& GetPage();
  /// A point of every page that is plain white.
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
