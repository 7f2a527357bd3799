#include "engine/ui/Atlas.h"

#include <algorithm>

namespace GantryEngine {

namespace {

/// Around each picture its edge is repeated, so that smoothing finds no neighbours there, not even in the
/// smallest mipmap: one of its texels is as wide as the margin, and all places are multiples of that.
constexpr int MARGIN = 1 << (Atlas::MIP_LEVELS - 1);
/// Larger ones would waste too much of a page.
constexpr int LARGEST = Atlas::PAGE_SIZE / 4;

Picture WithMargin(const Picture& picture) {
  const auto widen = [](int size) { return (size + MARGIN - 1) / MARGIN * MARGIN + 2 * MARGIN; };
  Picture wide(widen(picture.width), widen(picture.height));
  for (int y = 0; y < wide.height; ++y) {
    const std::uint32_t* row = &picture.At(0, std::clamp(y - MARGIN, 0, picture.height - 1));
    std::uint32_t* next = std::fill_n(&wide.At(0, y), MARGIN, row[0]);
    next = std::copy_n(row, picture.width, next);
    std::fill_n(next, wide.width - MARGIN - picture.width, row[picture.width - 1]);
  }
  return wide;
}

}  // namespace

const std::shared_ptr<Texture>& Atlas::GetPage() {
  if (page == nullptr) StartPage();
  return page;
}

void Atlas::StartPage() {
  page = std::make_shared<Texture>("Atlas", Picture(PAGE_SIZE, PAGE_SIZE), MIP_LEVELS);
  shelves.clear();
  Picture white(MARGIN, MARGIN);
  std::ranges::fill(white.pixels, 0xFFFFFFFFU);
  const Corner corner = *FindRoom(white.width, white.height);
  page->Write(corner.x, corner.y, white);
}

Atlas::Place Atlas::Add(const Picture& picture) {
  if (picture.width > LARGEST || picture.height > LARGEST)
    return {std::make_shared<Texture>("Sprite", picture), {0, 0, 1, 1}};
  const Picture wide = WithMargin(picture);
  GetPage();
  std::optional<Corner> corner = FindRoom(wide.width, wide.height);
  if (!corner) {
    StartPage();
    corner = FindRoom(wide.width, wide.height);
  }
  page->Write(corner->x, corner->y, wide);
  constexpr float part = 1.0F / PAGE_SIZE;
  return {page,
          {float(corner->x + MARGIN) * part, float(corner->y + MARGIN) * part, float(picture.width) * part,
           float(picture.height) * part}};
}

std::optional<Atlas::Corner> Atlas::FindRoom(int width, int height) {
  // The lowest shelf that is high enough, unless it would waste more than a third of itself.
  Shelf* best = nullptr;
  for (Shelf& shelf : shelves) {
    if (shelf.height < height || shelf.height > height * 3 / 2 || shelf.filled + width > PAGE_SIZE) continue;
    if (best == nullptr || shelf.height < best->height) best = &shelf;
  }
  if (best == nullptr) {
    const int bottom = shelves.empty() ? 0 : shelves.back().bottom + shelves.back().height;
    if (bottom + height > PAGE_SIZE) return std::nullopt;
    best = &shelves.emplace_back(Shelf{bottom, height, 0});
  }
  const Corner corner{best->filled, best->bottom};
  best->filled += width;
  return corner;
}

}  // namespace GantryEngine
