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

  // Relative to the parent.
  Vector3 GetLocalPosition() const { return localPosition; }
  Quaternion GetLocalRotation() const { return localRotation; }
  Vector3 GetLocalScale() const { return localScale; }
  virtual void SetLocalPosition(Vector3 value);
  virtual void SetLocalRotation(Quaternion value);
  virtual void SetLocalScale(Vector3 value);
  Vector3 GetLocalEulerAngles() const { return localRotation.GetEulerAngles(); }
  void SetLocalEulerAngles(Vector3 degrees) { SetLocalRotation(Quaternion::Euler(degrees)); }

  // In the world. The scale is exact as long as no parent is both turned and scaled unevenly.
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
  /// Turns forward to a direction of the world; a zero direction changes nothing.
  void SetForward(Vector3 direction);
  void LookAt(Vector3 worldPoint, Vector3 up = Vector3::up);

  /// From here to the world.
  const Matrix& GetMatrix() const;
  Vector3 TransformPoint(Vector3 localPoint) const;
  Vector3 InverseTransformPoint(Vector3 worldPoint) const;

  Transform* GetParent() const { return parent; }
  /// None moves it to the top of its scene. Keeps either the placement in the world or the local one.
  void SetParent(Transform* newParent, bool keepWorldPlacement = true);
  /// Also true for itself.
  bool IsChildOf(const Transform& other) const;

  const std::vector<Transform*>& GetChildren() const { return children; }
  int GetSiblingIndex() const;
  /// Clamped to the siblings there are.
  void SetSiblingIndex(int index);
  void SetAsFirstSibling() { SetSiblingIndex(0); }
  void SetAsLastSibling();

  /// The child at a path of names: "Body/Engine". None when there is no such child.
  Transform* Find(std::string_view path) const;

protected:
  /// For derived classes that decide the placement themselves.
  void Place(Vector3 position, Quaternion rotation, Vector3 scale);
  /// After it has come below another parent, or to the top.
  virtual void OnParentChanged() {}
  /// After a child has come, gone or changed its place among the others.
  virtual void OnChildrenChanged() {}

private:
  friend class Lifecycle;
  friend class Scenes;
  friend class SceneNode;

  /// Those below the same parent or at the top of the same scene; null at the top of a template.
  std::vector<Transform*>* GetSiblings() const;
  void PutIn(Transform* newParent, Scene* scene);
  void TakeOut();
  /// Takes over the place of another one on the same node.
  void Follow(Transform& former);
  void InvalidateMatrix();

  Vector3 localPosition;
  Quaternion localRotation;
  Vector3 localScale = Vector3::one;
  Transform* parent = nullptr;
  std::vector<Transform*> children;  // whose nodes this one's node owns
  mutable Matrix matrix;
  mutable bool matrixOutdated = true;  // then it is so for all below, too
};

}  // namespace GantryEngine
