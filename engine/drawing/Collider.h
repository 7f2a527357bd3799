#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/drawing/Camera.h"

namespace GantryEngine {

class Collider;

/// Where a ray met a collider.
struct RayHit {
  Ref<Collider> collider;
  Vector3 point;
  float distance = 0;
};

/// A shape that rays can hit. It follows its node.
class Collider : public Component {
public:
  /// Casts a ray and returns the nearest hit among the colliders whose layer is in the mask.
  static std::optional<RayHit> Cast(const Ray& ray, std::uint32_t layerMask = ~0U);

  /// Nothing collides by itself in this engine, so this is only remembered for whoever asks.
  void IgnoreCollisionsWith(Collider& other);
  bool IgnoresCollisionsWith(const Collider& other) const;

  void OnEnable() override;
  void OnDisable() override;
  static void Describe(Class<Collider>& c);

protected:
  /// The distance along a local-space ray at which it hits the shape.
  virtual std::optional<float> Hit(Vector3 origin, Vector3 direction) const = 0;

private:
  static std::vector<Collider*> active;

  std::vector<Ref<Collider>> ignored;
};

/// A flat floor at the node's height, hit from above and from below.
class PlaneCollider : public Collider {
public:
  static void Describe(Class<PlaneCollider>& c);

  Vector2 size{10, 10};  // along x and z, around the node

protected:
  std::optional<float> Hit(Vector3 origin, Vector3 direction) const override;
};

}  // namespace GantryEngine
