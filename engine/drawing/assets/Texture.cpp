/*
 * Keeps a texture's pixels in memory and notes which rows have changed since they were uploaded.
 * Write alters the picture and marks its rows without touching the graphics card; the marks are
 * for Uploads, which has access to them as a friend.
 */
#include "engine/drawing/assets/Texture.h"

#include <algorithm>

#include "base/Exceptions.h"
#include "engine/drawing/Drawing.h"
#include "engine/registry/Class.h"

namespace GantryEngine {

Texture::Texture(std::string name, Picture source, int mipLevels)
    : name(std::move(name)), picture(std::move(source)), mipLevels(mipLevels) {}

Texture::~Texture() {
  // At the end of the program the drawing service can be gone before the last texture.
  if (currentService<Drawing> != nullptr) GetDrawing().GetUploads().Forget(*this);
}

void Texture::Write(int x, int y, const Picture& part) {
  if (x < 0 || y < 0 || x + part.width > picture.width || y + part.height > picture.height)
    throw Solvane::ArgumentException("The part does not fit into the texture " + name);
  for (int row = 0; row < part.height; ++row)
    std::copy_n(&part.pixels[std::size_t(row) * part.width], part.width, &picture.At(x, y + row));
  // Fills an empty list with false and leaves marks from earlier writes as they are, so several
  // writes add up.
  changedRows.resize(picture.height);
  std::fill_n(changedRows.begin() + y, part.height, true);
}

void Texture::Describe(Class<Texture>& c) { c.Name("GantryEngine.Texture").Extends<Object>(); }

}  // namespace GantryEngine
