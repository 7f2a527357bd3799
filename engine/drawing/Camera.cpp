/*
 * Turns a camera's pose and lens settings into the matrix for drawing and into conversions between
 * world points and window pixels. HalfHeightAt is the common measure of the perspective: matrix,
 * points and rays all rest on it, so what is drawn and what is picked agree. While enabled, a
 * camera stands in the drawing service's list, where GetMain looks for it.
 */
#include "engine/drawing/Camera.h"

#include <cmath>
#include <numbers>

#include "engine/drawing/Drawing.h"
#include "engine/registry/Class.h"
#include "engine/scene/SceneNode.h"

namespace GantryEngine {

Ref<Camera> Camera::GetMain() {
  for (Camera* camera : GetDrawing().cameras)
    if (camera->GetNode().GetTag() == "MainCamera") return camera;
  return nullptr;
}

// Without a drawing service there is no list to join, and OnDisable has none to leave.
void Camera::OnEnable() {
  if (currentService<Drawing> != nullptr) GetDrawing().cameras.push_back(this);
}

void Camera::OnDisable() {
  if (currentService<Drawing> != nullptr) std::erase(GetDrawing().cameras, this);
}

Rect Camera::GetPixelRect() const {
  const Rect whole = GetDrawing().GetScreenRect();
  // In a window of 800 × 600 at the origin, a viewport of {0.5, 0, 0.5, 1} gives {400, 0, 400,
  // 600}.
  return {whole.x + viewport.x * whole.width, whole.y + viewport.y * whole.height,
          viewport.width * whole.width, viewport.height * whole.height};
}

View Camera::GetView(float aspect) const {
  const Transform& place = GetTransform();
  // The height factor widens the tangent, not the angle, so the angle has to be worked out again:
  // 60 degrees at a factor of 1.2 become about 69.4.
  const float degrees = std::atan(HalfHeightAt(1)) * 360 / std::numbers::pi_v<float>;
  const Matrix projection = orthographic
                                ? Matrix::Orthographic(halfHeight, aspect, nearClipPlane, farClipPlane)
                                : Matrix::Perspective(degrees, aspect, nearClipPlane, farClipPlane);
  // Without scale: a camera below a canvas, whose units are small, sees as far as any other.
  const Matrix toCamera = Matrix::Place(place.GetPosition(), place.GetRotation(), Vector3::one).GetInverse();
  return {place.GetPosition(), place.GetRotation(), projection * toCamera};
}

Vector3 Camera::WorldToScreen(Vector3 point) const {
  const Rect area = GetPixelRect();
  const Vector3 seen = GetTransform().GetRotation().GetInverse() * (point - GetTransform().GetPosition());
  const float half = orthographic ? halfHeight : HalfHeightAt(seen.z);
  // Pixels per unit: an area 1000 high with a half height of 5 gives 100. In perspective, a point
  // level with the camera has a half height of 0 and lands in the centre; one behind it comes out
  // mirrored.
  const float pixels = half == 0 ? 0 : area.height / 2 / half;
  return {area.GetCenter().x + seen.x * pixels, area.GetCenter().y + seen.y * pixels, seen.z};
}

Vector3 Camera::ScreenToWorld(Vector3 pixel) const {
  const Rect area = GetPixelRect();
  const float half = orthographic ? halfHeight : HalfHeightAt(pixel.z);
  const float units = area.height == 0 ? 0 : half / (area.height / 2);
  const Vector3 seen{(pixel.x - area.GetCenter().x) * units, (pixel.y - area.GetCenter().y) * units, pixel.z};
  return GetTransform().GetPosition() + GetTransform().GetRotation() * seen;
}

// Takes the direction from two points at the same pixel, which suits parallel and spreading rays
// alike. The two planes must lie apart, or there is no direction.
Ray Camera::GetRayAt(Vector2 pixel) const {
  const Vector3 near = ScreenToWorld({pixel.x, pixel.y, nearClipPlane});
  const Vector3 far = ScreenToWorld({pixel.x, pixel.y, farClipPlane});
  return {near, (far - near).GetNormalized()};
}

float Camera::HalfHeightAt(float distance) const {
  return std::tan(fieldOfView * std::numbers::pi_v<float> / 360) * GetDrawing().GetHeightFactor() * distance;
}

Picture Camera::Capture(int width, int height) {
  Drawing& drawing = GetDrawing();
  GraphicsDevice& device = drawing.GetDevice();
  const unsigned target = device.CreateTarget(width, height);
  drawing.Draw(*this, target, {0, 0, float(width), float(height)});
  Picture picture = device.Read(target, width, height);
  // Only after Read, which takes the pixels from the target.
  device.DeleteTexture(target);
  return picture;
}

void Camera::Describe(Class<Camera>& c) {
  c.Name("GantryEngine.Camera").Extends<Component>();
  c.Field<&Camera::clear>("clear");
  c.Field<&Camera::backgroundColor>("backgroundColor");
  c.Field<&Camera::orthographic>("orthographic");
  c.Field<&Camera::halfHeight>("halfHeight");
  c.Field<&Camera::fieldOfView>("fieldOfView");
  c.Field<&Camera::nearClipPlane>("nearClipPlane");
  c.Field<&Camera::farClipPlane>("farClipPlane");
  c.Field<&Camera::depth>("depth");
  c.Field<&Camera::drawnLayers>("drawnLayers");
  c.Field<&Camera::viewport>("viewport");
}

}  // namespace GantryEngine
