#pragma once

#include <string>
#include <vector>

#include "engine/drawing/assets/Picture.h"
#include "engine/scene/Object.h"

namespace GantryEngine {

template <class T>
class Class;

/// A texture for surfaces and graphics. Code that creates one owns it; everybody else holds a Ref.
class Texture final : public Object {
public:
  static constexpr int ALL_LEVELS = 16;

  /// An atlas limits its mipmap levels: in the smallest ones, neighbours run into each other.
  Texture(std::string name, Picture picture, int mipLevels = ALL_LEVELS);
  ~Texture() override;

  int GetWidth() const { return picture.width; }
  int GetHeight() const { return picture.height; }
  std::string ToString() const override { return name; }
  static void Describe(Class<Texture>& c);

  /// Overwrites a region whose lower left corner is (x, y), as the glyph atlas does.
  void Write(int x, int y, const Picture& part);

private:
  friend class Uploads;

  std::string name;
  Picture picture;
  int mipLevels;
  std::vector<bool> changedRows;  // not uploaded yet; empty when there are none
};

}  // namespace GantryEngine
