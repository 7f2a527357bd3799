/*
 * Collects the controls of a pass as a tree of indices, then computes sizes from the leaves up and
 * places from the roots down. Add and Open answer with places from the previous pass, which Finish
 * replaces. Each Open needs its Close before Finish.
 */
#include "engine/panels/imgui/PanelLayout.h"

namespace GantryEngine {

std::optional<Rect> PanelLayout::Add(Kind kind, PanelSize fixed, Vector2 natural) {
  const std::size_t number = items.size();
  items.push_back({kind, fixed, natural, {}, {}});
  if (!open.empty()) items[open.back()].children.push_back(number);
  // Controls are recognized only by their position in the pass and their kind, so inserting one
  // can hand later controls a neighbour's old place for one pass.
  if (number >= previous.size() || previous[number].kind != kind) return {};
  return previous[number].place;
}

std::optional<Rect> PanelLayout::Open(Kind kind, PanelSize fixed) {
  const auto place = Add(kind, fixed);
  open.push_back(items.size() - 1);
  return place;
}

void PanelLayout::Close() { open.pop_back(); }

void PanelLayout::Finish() {
  // Children come after their parents.
  for (std::size_t i = items.size(); i-- > 0;) Measure(items[i]);
  // Going forwards, a parent has its own place before its children are placed inside it.
  for (const Item& item : items) PlaceChildren(item);
  previous = std::exchange(items, {});
  open.clear();
}

void PanelLayout::Measure(Item& item) const {
  for (const std::size_t number : item.children) {
    const Vector2 child = items[number].natural;
    // A row adds widths and takes the greatest height: 50x20 and 30x40 give 80x40. Other
    // containers do the reverse.
    if (item.kind == Kind::Row)
      item.natural = {item.natural.x + child.x, std::max(item.natural.y, child.y)};
    else
      item.natural = {std::max(item.natural.x, child.x), item.natural.y + child.y};
  }
  if (item.fixed.width > 0) item.natural.x = item.fixed.width;
  if (item.fixed.height > 0) item.natural.y = item.fixed.height;
}

void PanelLayout::PlaceChildren(const Item& parent) {
  const bool row = parent.kind == Kind::Row;
  Rect space = parent.place;
  if (parent.kind == Kind::Area) space = {0, 0, parent.fixed.width, parent.fixed.height};
  if (parent.kind == Kind::Scroll) space = {0, 0, space.width - scrollbarWidth, parent.natural.y};

  const auto isFlexible = [this](std::size_t child) { return items[child].kind == Kind::Flexible; };
  const bool flexible = std::ranges::any_of(parent.children, isFlexible);
  // In a row, controls without a fixed width share the spare room, unless a flexible space is
  // there to take it all. In other containers only flexible spaces and scroll views stretch.
  const auto stretches = [&](const Item& child) {
    if (child.kind == Kind::Flexible) return true;
    if (row) return !flexible && child.kind != Kind::Space && child.fixed.width == 0;
    return child.kind == Kind::Scroll;
  };
  const auto length = [row](const Item& child) { return row ? child.natural.x : child.natural.y; };

  float left = row ? space.width : space.height;
  int sharing = 0;
  for (const std::size_t child : parent.children) {
    if (stretches(items[child]))
      ++sharing;
    else
      left -= length(items[child]);
  }
  float at = row ? space.x : space.y;
  for (const std::size_t number : parent.children) {
    Item& child = items[number];
    // With 300 wide and one fixed control of 100, two stretching ones get 100 each. If the others
    // already overflow, they get 0.
    const float size = stretches(child) ? std::max(0.0F, left) / float(sharing) : length(child);
    const auto [width, height] = child.fixed;
    if (row)
      child.place = {at, space.y, size, height > 0 ? height : space.height};
    else
      child.place = {space.x, at, width > 0 ? width : space.width, size};
    at += size;
  }
}

}  // namespace GantryEngine
