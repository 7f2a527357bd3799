#pragma once

#include <string_view>
#include <vector>

#include "engine/math/Matrix.h"
#include "engine/scene/Component.h"

namespace GantryEngine {

class Scene;

/// A node's place in the tree and in space. Every node has exactly one; adding a class derived from this one
/// puts it in the place of the plain one.
class Transform : public Component {
public:
  static void Describe(Class<Transform>& c);

  // Local position, rotation and scale, relative to the parent.
  Vector3 GetLocalPosition() const { return localPosition; }
  Quaternion GetLocalRotation() const { return localRotation; }
  Vector3 GetLocalScale() const { return localScale; }
  virtual void SetLocalPosition(Vector3 value);
  virtual void SetLocalRotation(Quaternion value);
  virtual void SetLocalScale(Vector3 value);
  Vector3 GetLocalEulerAngles() const { return localRotation.GetEulerAngles(); }
  void SetLocalEulerAngles(Vector3 degrees) { SetLocalRotation(Quaternion::Euler(degrees)); }

  // World position, rotation and scale. The scale is exact unless an ancestor is both rotated and scaled
  // unevenly.
  Vector3 GetPosition() const;
  Quaternion GetRotation() const;
  Vector3 GetScale() const;
  void SetPosition(Vector3 value);
  void SetRotation(Quaternion value);
  Vector3 GetEulerAngles() const { return GetRotation().GetEulerAngles(); }
  void SetEulerAngles(Vector3 degrees) { SetRotation(Quaternion::Euler(degrees)); }
  Vector3 GetForward() const { return GetRotation() * Vector3::forward; }
  Vector3 GetRight() const { return GetRotation() * Vector3::right; }
  Vector3 GetUp() const { return GetRotation() * Vector3::up; }
  /// Rotates the node to face a world direction; a zero direction changes nothing.
  void SetForward(Vector3 direction);
  void LookAt(Vector3 worldPoint, Vector3 up = Vector3::up);

  /// The local-to-world matrix.
  const Matrix& GetMatrix() const;
  Vector3 PointToWorld(Vector3 localPoint) const;
  Vector3 PointToLocal(Vector3 worldPoint) const;

  Transform* GetParent() const { return parent; }
  /// Reparents the node; null makes it a root of its scene. Keeps either its world or its local placement.
  void SetParent(Transform* newParent, bool keepWorldPlacement = true);
  /// Whether this transform is `other` or one of its descendants.
  bool IsChildOf(const Transform& other) const;

  const std::vector<Transform*>& GetChildren() const { return children; }
  int GetSiblingIndex() const;
  /// Moves the node among its siblings; the index is clamped.
  void SetSiblingIndex(int index);
  void SetAsLastSibling();

  /// The child at a path of names: "Body/Engine". None when there is no such child.
  Transform* Find(std::string_view path) const;

protected:
  /// Sets the local placement without the virtual setters, for derived classes that compute it.
  void Place(Vector3 position, Quaternion rotation, Vector3 scale);
  virtual void OnParentChanged() {}
  /// Called after a child was added, removed or reordered.
  virtual void OnChildrenChanged() {}

private:
  friend class Lifecycle;
  friend class Scenes;
  friend class SceneNode;

  /// The list that holds this transform and its siblings; null for the root of a template.
  std::vector<Transform*>* GetSiblings() const;
  void PutIn(Transform* newParent, Scene* scene);
  void TakeOut();
  /// Takes over the placement, parent and children of the transform that this one replaces.
  void Follow(Transform& former);
  void InvalidateMatrix();

  Vector3 localPosition;
  Quaternion localRotation;
  Vector3 localScale = Vector3::one;
  Transform* parent = nullptr;
  std::vector<Transform*> children;  // whose nodes this one's node owns
  mutable Matrix matrix;
  mutable bool matrixOutdated = true;  // implies the same for all descendants
};

}  // namespace GantryEngine
