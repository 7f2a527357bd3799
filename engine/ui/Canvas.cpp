/*
 * Sizes a canvas to the screen, walks its nodes to fill a CanvasPicture, and walks them again to
 * find the graphic under a pixel. Painting carries a state from parent to child, which each node
 * may tint, scale or clip further before its graphic and renderers are added. Both walks read the
 * parts that hang on a RectTransform, and a node without one just passes them on to its children.
 * Masks and the search need a camera, through which they convert between pixels and the world.
 */
#include "engine/ui/Canvas.h"

#include <algorithm>
#include <cmath>

#include "engine/drawing/Drawing.h"
#include "engine/drawing/Renderer.h"
#include "engine/registry/Class.h"
#include "engine/scene/SceneNode.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Graphic.h"

namespace GantryEngine {

float Canvas::GetHeight() { return HEIGHT * GetDrawing().GetHeightFactor(); }

void Canvas::SetCamera(Ref<Camera> value) {
  camera = value;
  // The new camera gets its view height at once, not only when the display changes next.
  Fit();
}

void Canvas::OnCreate() {
  Fit();
  GetCanvases().canvases.emplace_back(this);
  GetDrawing().AddCanvas(*this);
}

void Canvas::OnDestroy() {
  // Each service is checked first, as it may already be gone when the canvas is destroyed.
  if (currentService<Canvases> != nullptr) std::erase(GetCanvases().canvases, Ref<Canvas>(this));
  if (currentService<Drawing> != nullptr) GetDrawing().RemoveCanvas(*this);
}

void Canvas::Fit() {
  if (currentService<Drawing> == nullptr) return;
  const Rect screen = GetDrawing().GetScreenRect();
  const float height = GetHeight();
  // On a screen of 1080 by 1920 with a height of 1920 units, this is 1920 * 1080 / 1920 = 1080.
  // The lower bound of 1 avoids a division by zero.
  const float width = height * screen.width / std::max(screen.height, 1.0F);
  RectTransform::Of(GetNode()).FitToDisplay({width, height}, SCALE);
  if (camera && camera->orthographic) camera->halfHeight = height / 2 * SCALE;
}

// --- What it shows ---

namespace {

/// The smallest upright rectangle around a rectangle of a node, in the world.
Rect GetBounds(const Matrix& place, Rect rect) {
  Vector3 low = place.MultiplyPoint({rect.x, rect.y, 0});
  Vector3 high = low;
  // In a rotated rectangle any corner may be the outermost, so all four are compared.
  for (const Vector3 corner : {Vector3{rect.GetXMax(), rect.y, 0}, Vector3{rect.x, rect.GetYMax(), 0},
                               Vector3{rect.GetXMax(), rect.GetYMax(), 0}}) {
    const Vector3 point = place.MultiplyPoint(corner);
    low = {std::min(low.x, point.x), std::min(low.y, point.y), low.z};
    high = {std::max(high.x, point.x), std::max(high.y, point.y), high.z};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Rect GetCommon(Rect a, Rect b) {
  const float x = std::max(a.x, b.x);
  const float y = std::max(a.y, b.y);
  // Rectangles that do not meet get a size of zero: 0 to 2 and 3 to 5 give max(0, 2 - 3) = 0.
  return {x, y, std::max(0.0F, std::min(a.GetXMax(), b.GetXMax()) - x),
          std::max(0.0F, std::min(a.GetYMax(), b.GetYMax()) - y)};
}

}  // namespace

void Canvas::Paint(CanvasPicture& picture) { Paint(picture, GetTransform(), {}); }

// The state is passed by value, so what a node changes reaches its descendants but not its
// siblings.
void Canvas::Paint(CanvasPicture& picture, Transform& place, Inherited inherited) const {
  const SceneNode& node = place.GetNode();
  if (!node.Active()) return;
  if (const RectTransform* rect = RectTransform::From(&place)) {
    const auto& look = rect->parts.look;
    inherited.tint = inherited.tint * look.tint;
    inherited.grey = inherited.grey || look.grey;
    if (look.scale != 1) {
      const Vector2 center = rect->GetRect().GetCenter();
      const Vector3 fixed = rect->PointToWorld({center.x, center.y, 0});
      // Scaling alone would move the centre, and the offset brings it back: with a scale of 0.9
      // and the centre at 10, 10 * 0.1 + 10 * 0.9 = 10.
      inherited.shift = Matrix::Place(fixed * (1 - look.scale), {}, Vector3::one * look.scale);
    }
    if (const CanvasGroup* group = rect->parts.group.Get())
      inherited.tint.a *= std::clamp(group->alpha, 0.0F, 1.0F);
    // Tints are only multiplied on the way down, so a fully transparent node ends its whole
    // branch, renderers included.
    if (inherited.tint.a <= 0) return;
    if (rect->parts.mask) Narrow(inherited, *rect);
    if (const Graphic* graphic = rect->parts.graphic.Get()) Paint(picture, *graphic, inherited);
  }
  for (const auto& component : node.GetComponents())
    if (auto* model = dynamic_cast<Renderer*>(component.get()); model != nullptr && model->ActiveAndEnabled())
      picture.Add(*model, inherited.pixels);
  for (Transform* child : place.GetChildren()) Paint(picture, *child, inherited);
}

void Canvas::Paint(CanvasPicture& picture, const Graphic& graphic, const Inherited& inherited) const {
  const Matrix& place = graphic.GetTransform().GetMatrix();
  if (inherited.world) {
    const Rect common = GetCommon(*inherited.world, GetBounds(place, graphic.bounds));
    // Only a graphic wholly outside the masks is left out. One that is partly covered is added
    // whole, with the clip in pixels.
    if (common.width <= 0 || common.height <= 0) return;
  }
  picture.Add(graphic.mesh, inherited.shift ? *inherited.shift * place : place,
              {.texture = graphic.GetTexture(),
               .material = graphic.material,
               .clip = inherited.pixels,
               .grey = inherited.grey},
              inherited.tint);
}

void Canvas::Narrow(Inherited& inherited, const RectTransform& mask) const {
  Rect world = GetBounds(mask.GetMatrix(), mask.GetRect());
  if (inherited.world) world = GetCommon(*inherited.world, world);
  const float depth = mask.GetPosition().z;
  const Vector3 low = camera->WorldToScreen({world.x, world.y, depth});
  const Vector3 high = camera->WorldToScreen({world.GetXMax(), world.GetYMax(), depth});
  // Both edges are rounded and the size is taken from the results, so that masks with a common
  // edge also meet at the same pixel: 10.4 and 20.6 give 10 and a width of 11.
  const float x = std::round(low.x);
  const float y = std::round(low.y);
  inherited.world = world;
  inherited.pixels = Rect{x, y, std::round(high.x) - x, std::round(high.y) - y};
}

// --- What the pointer finds ---

Graphic* Canvas::GetGraphicAt(Vector2 pixel) const { return FindGraphic(GetTransform(), pixel); }

Graphic* Canvas::FindGraphic(Transform& place, Vector2 pixel) const {
  if (!place.GetNode().Active()) return nullptr;
  const RectTransform* rect = RectTransform::From(&place);
  if (rect != nullptr) {
    // This passes over the whole branch, whatever groups further down say.
    if (rect->parts.group && !rect->parts.group->blocksPointer) return nullptr;
    if (rect->parts.mask) {
      const auto point = rect->GetPointAt(pixel, *camera);
      if (!point || !rect->GetRect().Contains(*point)) return nullptr;
    }
  }
  const auto& children = place.GetChildren();
  // Children are painted after their parent's graphic and the last one on top, so they are asked
  // first, from the end.
  for (auto child = children.rbegin(); child != children.rend(); ++child)
    if (Graphic* found = FindGraphic(**child, pixel)) return found;

  Graphic* graphic = rect == nullptr ? nullptr : rect->parts.graphic.Get();
  if (graphic == nullptr || !graphic->takesPointer) return nullptr;
  const auto point = rect->GetPointAt(pixel, *camera);
  return point && graphic->Contains(*point) ? graphic : nullptr;
}

void Canvas::Describe(Class<Canvas>& c) {
  c.Name("GantryEngine.Canvas").Extends<Component>();
  c.Property<&Canvas::GetCamera, &Canvas::SetCamera>("camera").Authored();
}

}  // namespace GantryEngine
