/*
 * Enabled colliders enter one shared list, and a cast walks that list, takes the ray into each
 * node's space and lets the shape's own Hit answer there. The nearest answer wins. Ignored pairs
 * are only recorded, and a cast does not look at them.
 */
#include "engine/drawing/Collider.h"

#include <algorithm>

#include "engine/registry/Class.h"
#include "engine/scene/SceneNode.h"

namespace GantryEngine {

std::vector<Collider*> Collider::active;

void Collider::OnEnable() { active.push_back(this); }
void Collider::OnDisable() { std::erase(active, this); }

std::optional<RayHit> Collider::Cast(const Ray& ray, std::uint32_t layerMask) {
  std::optional<RayHit> nearest;
  for (Collider* collider : active) {
    if ((layerMask >> collider->GetNode().GetLayer() & 1) == 0) continue;
    const Vector3 scale = collider->GetTransform().GetScale();
    // One zero factor leaves the matrix without an inverse, so this test has to stand before
    // GetInverse.
    if (scale.x * scale.y * scale.z == 0) continue;  // shrunk to nothing
    // Places keep the measure of a ray: what is half-way in the node's space is half-way in the world.
    const Matrix toNode = collider->GetTransform().GetMatrix().GetInverse();
    const auto distance =
        collider->Hit(toNode.MultiplyPoint(ray.origin), toNode.MultiplyDirection(ray.direction));
    // At equal distances the collider that was enabled earlier stays the nearest.
    if (distance && (!nearest || *distance < nearest->distance))
      nearest = {collider, ray.GetPoint(*distance), *distance};
  }
  return nearest;
}

void Collider::IgnoreCollisionsWith(Collider& other) {
  // Both lists get their entries together, so looking at one side is enough to keep repeats out.
  if (IgnoresCollisionsWith(other)) return;
  ignored.emplace_back(&other);
  other.ignored.emplace_back(this);
}

bool Collider::IgnoresCollisionsWith(const Collider& other) const {
  return std::ranges::find(ignored, &other, &Ref<Collider>::Get) != ignored.end();
}

std::optional<float> PlaneCollider::Hit(Vector3 origin, Vector3 direction) const {
  // A ray parallel to the plane would divide by zero below.
  if (direction.y == 0) return std::nullopt;
  // Counted in lengths of the direction: from y = 6 with direction.y = -2 the distance is 3.
  const float distance = -origin.y / direction.y;
  const Vector3 point = origin + direction * distance;
  if (distance < 0 || std::abs(point.x) > size.x / 2 || std::abs(point.z) > size.y / 2) return std::nullopt;
  return distance;
}

void Collider::Describe(Class<Collider>& c) { c.Name("GantryEngine.Collider").Extends<Component>(); }

void PlaneCollider::Describe(Class<PlaneCollider>& c) {
  c.Name("GantryEngine.PlaneCollider").Extends<Collider>();
  c.Field<&PlaneCollider::size>("size");
}

}  // namespace GantryEngine
