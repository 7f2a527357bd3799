/*
 * Keeps each node's local placement and its links in the scene tree, and derives the world
 * placement from both. The local setters end in Place, which marks the cached matrices of the
 * whole subtree as outdated; GetMatrix rebuilds them on demand, ancestors first. The world setters
 * convert into the parent's space and then go through the virtual local setters. A move in the
 * tree is a TakeOut followed by a PutIn, both working on the list that GetSiblings picks: the
 * parent's children or the scene's roots.
 */
#include "engine/scene/Transform.h"

#include <algorithm>
#include <limits>

#include "engine/scene/Lifecycle.h"
#include "engine/scene/Scenes.h"

namespace GantryEngine {

// --- Placement ---

void Transform::Place(Vector3 position, Quaternion rotation, Vector3 scale) {
  if (position == localPosition && rotation == localRotation && scale == localScale) return;
  localPosition = position;
  localRotation = rotation;
  localScale = scale;
  InvalidateMatrix();
}

void Transform::InvalidateMatrix() {
  // Below an outdated transform all are outdated already, so the walk can stop. GetMatrix keeps
  // this true by refreshing the ancestors before it clears a flag.
  if (std::exchange(matrixOutdated, true)) return;
  for (Transform* child : children) child->InvalidateMatrix();
}

void Transform::SetLocalPosition(Vector3 value) { Place(value, localRotation, localScale); }

void Transform::SetLocalRotation(Quaternion value) { Place(localPosition, value, localScale); }

void Transform::SetLocalScale(Vector3 value) { Place(localPosition, localRotation, value); }

const Matrix& Transform::GetMatrix() const {
  if (matrixOutdated) {
    matrix = Matrix::Place(localPosition, localRotation, localScale);
    // The parent's matrix stands on the left, so that a point goes through the local placement
    // first.
    if (parent != nullptr) matrix = parent->GetMatrix() * matrix;
    matrixOutdated = false;
  }
  return matrix;
}

Vector3 Transform::PointToWorld(Vector3 localPoint) const { return GetMatrix().MultiplyPoint(localPoint); }

Vector3 Transform::PointToLocal(Vector3 worldPoint) const {
  return GetMatrix().GetInverse().MultiplyPoint(worldPoint);
}

Vector3 Transform::GetPosition() const { return PointToWorld(Vector3::zero); }

Quaternion Transform::GetRotation() const {
  return parent == nullptr ? localRotation : parent->GetRotation() * localRotation;
}

Vector3 Transform::GetScale() const {
  return parent == nullptr ? localScale : Vector3::Scale(parent->GetScale(), localScale);
}

void Transform::SetPosition(Vector3 value) {
  // Below an unrotated, unscaled parent at (10, 0, 0), the world position (12, 0, 0) becomes the
  // local (2, 0, 0).
  SetLocalPosition(parent == nullptr ? value : parent->PointToLocal(value));
}

void Transform::SetRotation(Quaternion value) {
  // World rotation is parent * local, so the parent's inverse has to be applied from the left.
  SetLocalRotation(parent == nullptr ? value : parent->GetRotation().GetInverse() * value);
}

void Transform::SetForward(Vector3 direction) {
  if (direction != Vector3::zero) SetRotation(Quaternion::LookRotation(direction));
}

void Transform::LookAt(Vector3 worldPoint, Vector3 up) {
  const Vector3 direction = worldPoint - GetPosition();
  if (direction != Vector3::zero) SetRotation(Quaternion::LookRotation(direction, up));
}

// --- The tree ---

std::vector<Transform*>* Transform::GetSiblings() const {
  if (parent != nullptr) return &parent->children;
  Scene* scene = GetNode().GetScene();
  return scene == nullptr ? nullptr : &scene->roots;
}

void Transform::PutIn(Transform* newParent, Scene* scene) {
  // Parent and scene must be set before GetSiblings, which chooses the list by them. One of the
  // two must exist, since its result is used unchecked.
  parent = newParent;
  GetNode().SetScene(scene);
  GetSiblings()->push_back(this);
  InvalidateMatrix();
  if (parent != nullptr) parent->OnChildrenChanged();
}

void Transform::TakeOut() {
  // The list is found through the parent, so the entry goes before the link is cleared.
  std::erase(*GetSiblings(), this);
  if (Transform* former = std::exchange(parent, nullptr)) former->OnChildrenChanged();
}

void Transform::Follow(Transform& former) {
  localPosition = former.localPosition;
  localRotation = former.localRotation;
  localScale = former.localScale;
  parent = former.parent;
  children = std::exchange(former.children, {});
  for (Transform* child : children) {
    child->parent = this;
    child->InvalidateMatrix();
  }
  // Replacing the entry in place keeps the order of the siblings. It needs the parent copied
  // above, through which the list is found.
  if (auto* siblings = GetSiblings()) std::ranges::replace(*siblings, &former, this);
  OnParentChanged();
}

void Transform::SetParent(Transform* newParent, bool keepWorldPlacement) {
  if (newParent == parent) return;
  if (!Alive() || (newParent != nullptr && !newParent->Alive()))
    throw Solvane::NullReferenceException("A destroyed node has no place in the scene");
  // IsChildOf also holds for the transform itself, so this rejects the node as its own parent too.
  // A cycle would make every walk up the parents endless.
  if (newParent != nullptr && newParent->IsChildOf(*this))
    throw Solvane::InvalidOperationException(ToString() + " cannot be moved below itself");
  Scene* scene = newParent == nullptr ? GetNode().GetScene() : newParent->GetNode().GetScene();
  // A move needs a list to leave and one to enter. All checks come before TakeOut, so a refused
  // move leaves the tree as it was.
  if (GetSiblings() == nullptr || (newParent == nullptr && scene == nullptr))
    throw Solvane::InvalidOperationException("The top of a template cannot change");

  // Read before the move, because afterwards these would be computed from the new parent.
  const Vector3 position = GetPosition();
  const Quaternion rotation = GetRotation();
  const Vector3 scale = GetScale();
  TakeOut();
  PutIn(newParent, scene);
  if (keepWorldPlacement) {
    const Vector3 whole = parent == nullptr ? Vector3::one : parent->GetScale();
    // A world scale of 6 below a parent scale of 2 becomes a local 3. On an axis where the
    // parent's scale is 0 no local value can restore it, so the world value is taken as it is.
    const auto part = [](float value, float of) { return of == 0 ? value : value / of; };
    SetPosition(position);
    SetRotation(rotation);
    SetLocalScale({part(scale.x, whole.x), part(scale.y, whole.y), part(scale.z, whole.z)});
  }
  OnParentChanged();
  GetService<Lifecycle>().Refresh({&GetNode()});
}

bool Transform::IsChildOf(const Transform& other) const {
  for (const Transform* place = this; place != nullptr; place = place->parent)
    if (place == &other) return true;
  return false;
}

int Transform::GetSiblingIndex() const {
  const auto* siblings = GetSiblings();
  return siblings == nullptr ? 0 : static_cast<int>(std::ranges::find(*siblings, this) - siblings->begin());
}

void Transform::SetSiblingIndex(int index) {
  auto* siblings = GetSiblings();
  if (siblings == nullptr) return;
  const int last = static_cast<int>(siblings->size()) - 1;
  const int from = GetSiblingIndex();
  const int to = std::clamp(index, 0, last);
  if (from == to) return;
  siblings->erase(siblings->begin() + from);
  // The index counts in the finished list: moving A to 2 in A, B, C first leaves B, C and then
  // gives B, C, A.
  siblings->insert(siblings->begin() + to, this);
  if (parent != nullptr) parent->OnChildrenChanged();
}

void Transform::SetAsLastSibling() { SetSiblingIndex(std::numeric_limits<int>::max()); }

Transform* Transform::Find(std::string_view path) const {
  const auto end = path.find('/');
  const std::string_view name = path.substr(0, end);
  for (Transform* child : children) {
    if (child->GetNode().GetName() != name) continue;
    if (end == std::string_view::npos) return child;
    // Siblings may share a name, so when the rest of the path is not below this child, the search
    // goes on with the next one.
    if (Transform* found = child->Find(path.substr(end + 1))) return found;
  }
  return nullptr;
}

}  // namespace GantryEngine
