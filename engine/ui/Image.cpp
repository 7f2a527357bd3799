/*
 * Turns a sprite, or plain white, into the triangles of a user interface picture. BuildMesh finds
 * the texture and the area in it, then adds one quad, up to nine for a sliced image, or a fan for
 * a partial radial fill. Setters only store their value and call Rebuild, so several changes in a
 * row cost one build.
 */
#include "engine/ui/Image.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "engine/registry/Class.h"
#include "engine/ui/MeshEffect.h"

namespace GantryEngine {

void Image::SetSprite(Ref<Sprite> value) {
  if (sprite == value) return;
  sprite = value;
  Rebuild();
}

void Image::SetType(Type value) {
  type = value;
  Rebuild();
}

void Image::SetFillMethod(FillMethod value) {
  fillMethod = value;
  Rebuild();
}

void Image::SetFillAmount(float value) {
  // Clamped before the comparison, so that setting 1.5 on a full image rebuilds nothing.
  value = std::clamp(value, 0.0F, 1.0F);
  if (fillAmount == value) return;
  fillAmount = value;
  Rebuild();
}

void Image::SetNativeSize() {
  if (!sprite) return;
  GetRectTransform().SetSize(Axis::Horizontal, sprite->GetSize().x);
  GetRectTransform().SetSize(Axis::Vertical, sprite->GetSize().y);
}

void Image::BuildMesh(CanvasMesh& built) {
  texture = sprite ? sprite->GetPlace().texture : GetAtlas().GetPage();
  // Without a sprite the area has no size, so every vertex reads the same white point and only the
  // colour shows.
  Rect area = sprite ? sprite->GetPlace().area : Rect{Atlas::WHITE_POINT.x, Atlas::WHITE_POINT.y, 0, 0};
  if (type == Type::Sliced) return BuildSliced(built, area);
  Rect place = GetRectTransform().GetRect();
  if (type == Type::Filled) {
    if (fillAmount == 0) return;
    // A full radial fill goes on to the plain quad. Otherwise rectangle and texture area shrink by
    // the same factor, which cuts the picture off instead of squeezing it: at 0.25, a rectangle
    // 200 wide shows a quarter of the sprite on 50 units.
    if (fillMethod == FillMethod::Radial && fillAmount < 1) return BuildRadial(built, area);
    (fillMethod == FillMethod::Vertical ? place.height : place.width) *= fillAmount;
    (fillMethod == FillMethod::Vertical ? area.height : area.width) *= fillAmount;
  }
  AddQuad(built, place, area, Color32::From(GetColor()));
}

namespace {

/// Where the slices begin and end along one axis, in the rectangle and in the texture.
struct Cuts {
  std::array<float, 4> place, area;

  // Edges of 30 and 30 in a rectangle 40 wide shrink by 40 / 60 to 20 each, which leaves the
  // middle no width. The cuts in the texture do not shrink, so the edges are drawn smaller, not
  // cropped.
  Cuts(float placeStart, float placeSize, float areaStart, float areaSize, float spriteSize, float low,
       float high) {
    // In a rectangle that is too small for its edges, they share it.
    const float shrink = low + high > placeSize && low + high > 0 ? placeSize / (low + high) : 1;
    // Texture units per sprite unit: an area 0.25 wide for a sprite of 100 gives 0.0025, so an
    // edge of 20 takes 0.05.
    const float unit = spriteSize > 0 ? areaSize / spriteSize : 0;
    place = {placeStart, placeStart + low * shrink, placeStart + placeSize - high * shrink,
             placeStart + placeSize};
    area = {areaStart, areaStart + low * unit, areaStart + areaSize - high * unit, areaStart + areaSize};
  }
};

}  // namespace

void Image::BuildSliced(CanvasMesh& built, Rect area) const {
  const Rect place = GetRectTransform().GetRect();
  const Vector4 border = sprite ? sprite->GetBorder() : Vector4{};
  const Vector2 size = sprite ? sprite->GetSize() : Vector2{};
  const Cuts columns(place.x, place.width, area.x, area.width, size.x, border.x, border.z);
  const Cuts rows(place.y, place.height, area.y, area.height, size.y, border.y, border.w);
  const Color32 color = Color32::From(GetColor());
  for (int y = 0; y < 3; ++y) {
    for (int x = 0; x < 3; ++x) {
      const Rect part{columns.place[x], rows.place[y], columns.place[x + 1] - columns.place[x],
                      rows.place[y + 1] - rows.place[y]};
      // Drops slices without extent. With no border only the middle one is left, and it fills the
      // rectangle.
      if (part.width <= 0 || part.height <= 0) continue;
      AddQuad(built, part,
              {columns.area[x], rows.area[y], columns.area[x + 1] - columns.area[x],
               rows.area[y + 1] - rows.area[y]},
              color);
    }
  }
}

// Adds a fan around the centre. Its indices count from 0, so the mesh must be empty on entry, as
// Build leaves it.
void Image::BuildRadial(CanvasMesh& built, Rect area) const {
  const Rect place = GetRectTransform().GetRect();
  const Color32 color = Color32::From(GetColor());
  const auto add = [&](float x, float y) {
    built.vertices.push_back({{place.x + x * place.width, place.y + y * place.height, 0},
                              {area.x + x * area.width, area.y + y * area.height},
                              color});
  };
  // The edge of the rectangle at a part of the turn.
  const auto addEdge = [&](float turn) {
    const float angle = turn * 2 * std::numbers::pi_v<float>;
    const float x = std::sin(angle);
    const float y = std::cos(angle);
    // Stretches the direction until its longer part is 0.5, which is the edge of the unit square.
    // At an eighth of a turn both parts are 0.707, and the point is the corner (1, 1).
    const float reach = 0.5F / std::max(std::abs(x), std::abs(y));
    add(0.5F + x * reach, 0.5F + y * reach);
  };
  add(0.5F, 0.5F);
  addEdge(0);
  // Each corner passed needs its own vertex, or the fan would cut straight across it. A fill of
  // 0.25 gives the centre, the top, one corner and the right edge: triangles 0-1-2 and 0-2-3.
  for (const float corner : {0.125F, 0.375F, 0.625F, 0.875F})
    if (corner < fillAmount) addEdge(corner);
  addEdge(fillAmount);
  for (std::uint32_t i = 1; i + 1 < built.vertices.size(); ++i)
    built.indices.insert(built.indices.end(), {0, i, i + 1});
}

void Image::Describe(Class<Image>& c) {
  c.Name("GantryEngine.Image").Extends<Graphic>();
  c.Property<&Image::GetSprite, &Image::SetSprite>("sprite").Authored();
  c.Property<&Image::GetType, &Image::SetType>("type").Authored();
  c.Property<&Image::GetFillMethod, &Image::SetFillMethod>("fillMethod").Authored();
  c.Property<&Image::GetFillAmount, &Image::SetFillAmount>("fillAmount").Authored();
}

}  // namespace GantryEngine
