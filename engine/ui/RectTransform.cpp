/*
 * Derives the place and size of a rectangle from its anchors, pivot, offset and own size within
 * the rectangle above. Most setters store a value and call Update, which goes on to Reshaped if
 * the size has changed; that rebuilds the graphic, reports the layout as outdated and updates the
 * children. A change thus runs down the tree until sizes stay the same. GetPointAt goes the other
 * way, from a pixel to a point on the rectangle.
 */
#include "engine/ui/RectTransform.h"

#include "engine/drawing/Camera.h"
#include "engine/registry/Class.h"
#include "engine/scene/SceneNode.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Graphic.h"

namespace GantryEngine {

namespace {

constexpr Vector2 Scale(Vector2 a, Vector2 b) { return {a.x * b.x, a.y * b.y}; }

}  // namespace

RectTransform& RectTransform::Of(SceneNode& node) {
  if (RectTransform* present = From(&node.GetTransform())) return *present;
  return *node.AddComponent<RectTransform>();
}

RectTransform* RectTransform::From(Transform* place) {
  // Compares the exact type, which is what makes the static cast valid.
  return place != nullptr && typeid(*place) == typeid(RectTransform) ? static_cast<RectTransform*>(place)
                                                                     : nullptr;
}

// --- What others set ---

void RectTransform::SetAnchorMin(Vector2 value) {
  anchorMin = value;
  Update();
}

void RectTransform::SetAnchorMax(Vector2 value) {
  anchorMax = value;
  Update();
}

void RectTransform::SetPivot(Vector2 value) {
  if (pivot == value) return;
  pivot = value;
  Update();
  // Update stops when the size is unchanged, but a new pivot moves the rectangle's edges, and with
  // them the mesh and the children.
  Reshaped();
}

void RectTransform::SetOffset(Vector2 value) {
  offset = value;
  Update();
}

void RectTransform::SetOwnSize(Vector2 value) {
  ownSize = value;
  Update();
}

void RectTransform::SetSize(Axis axis, float value) {
  Vector2 changed = ownSize;
  // The own size comes on top of the span between the anchors, so only the difference is added.
  // With a span of 200 and an own size of -20, setting 150 gives -20 + (150 - 180) = -50.
  Along(axis, changed) += value - Along(axis, size);
  SetOwnSize(changed);
}

void RectTransform::SetLocalPosition(Vector3 value) {
  // The reverse of Update: without the new offset, the next Update would undo the move.
  offset = Vector2{value.x, value.y} - GetReference();
  Transform::SetLocalPosition(value);
}

void RectTransform::SetLocalScale(Vector3 value) {
  // A canvas gets its scale from FitToDisplay alone.
  if (!canvas) Transform::SetLocalScale(value);
}

void RectTransform::FitToDisplay(Vector2 canvasSize, float scale) {
  Place(GetLocalPosition(), GetLocalRotation(), Vector3::one * scale);
  canvas = true;
  if (size == canvasSize) return;
  size = canvasSize;
  Reshaped();
}

// --- What follows from it ---

Vector2 RectTransform::GetReference() const {
  const RectTransform* above = From(GetParent());
  if (above == nullptr) return {};
  // The point between the anchors that the pivot picks, measured from the pivot above. Both
  // anchors at 1 in a parent 200 wide with its pivot at 0.5 give (1 - 0.5) * 200 = 100, the right
  // edge.
  const Vector2 part = anchorMin + Scale(anchorMax - anchorMin, pivot) - above->pivot;
  return Scale(part, above->size);
}

void RectTransform::Update() {
  const Vector2 position = GetReference() + offset;
  Place({position.x, position.y, GetLocalPosition().z}, GetLocalRotation(), GetLocalScale());
  if (canvas) return;
  const RectTransform* above = From(GetParent());
  const Vector2 room = above == nullptr ? Vector2{} : Scale(anchorMax - anchorMin, above->size);
  // Children depend on size and pivot, not on position, so a mere move ends here.
  if (size == room + ownSize) return;
  size = room + ownSize;
  Reshaped();
}

void RectTransform::Reshaped() {
  if (parts.graphic) parts.graphic->Rebuild();
  InvalidateLayout();
  for (Transform* child : GetChildren())
    if (RectTransform* below = From(child)) below->Update();
}

void RectTransform::OnParentChanged() {
  // The first time, the position that the node already has becomes its offset. Later the offset is
  // kept, and the rectangle moves to suit its new parent.
  if (!std::exchange(placed, true)) SetLocalPosition(GetLocalPosition());
  Update();
  InvalidateLayout();
}

void RectTransform::InvalidateLayout() {
  if (layoutOutdated) return;
  const RectTransform* above = From(GetParent());
  if (!parts.layout && !parts.contentSize && (above == nullptr || !above->parts.layout)) return;
  Canvases& canvases = GetCanvases();
  // Returns before the flag is set, so that a change after the pass can still be queued.
  if (canvases.arranging) return;
  layoutOutdated = true;
  canvases.outdatedLayouts.emplace_back(this);
}

std::optional<Vector2> RectTransform::GetPointAt(Vector2 pixel, const Camera& camera) const {
  // The inverse of a collapsed rectangle would map every pixel to its pivot.
  for (const Vector3 axis : {Vector3::right, Vector3::up})
    if (GetMatrix().MultiplyDirection(axis).GetSqrMagnitude() == 0) return std::nullopt;
  const Ray ray = camera.GetRayAt(pixel);
  const Matrix toNode = GetMatrix().GetInverse();
  const Vector3 origin = toNode.MultiplyPoint(ray.origin);
  const Vector3 direction = toNode.MultiplyDirection(ray.direction);
  // In the node's space the rectangle lies at z = 0. From z = -10 with a direction of 0.5 in z,
  // the ray meets it at distance 20.
  const float distance = -origin.z / direction.z;
  // Written as a negation so that NaN, from a ray lying within the plane, is turned away too.
  if (!(distance >= 0 && distance <= camera.farClipPlane)) return std::nullopt;
  return Vector2{origin.x + direction.x * distance, origin.y + direction.y * distance};
}

void RectTransform::Describe(Class<RectTransform>& c) {
  c.Name("GantryEngine.RectTransform").Extends<Transform>();
  c.Property<&RectTransform::GetAnchorMin, &RectTransform::SetAnchorMin>("anchorMin").Authored();
  c.Property<&RectTransform::GetAnchorMax, &RectTransform::SetAnchorMax>("anchorMax").Authored();
  c.Property<&RectTransform::GetPivot, &RectTransform::SetPivot>("pivot").Authored();
  c.Property<&RectTransform::GetOffset, &RectTransform::SetOffset>("offset").Authored();
  c.Property<&RectTransform::GetOwnSize, &RectTransform::SetOwnSize>("ownSize").Authored();
  c.Property<&RectTransform::GetRect>("rect");
}

}  // namespace GantryEngine
