/*
 * Applies an animation's difference to one property of a node without losing what other code
 * writes there. Each time, it reads the property, takes a value that it did not leave there itself
 * as the new rest, writes rest and difference combined, and remembers the result. Each kind of
 * value travels as four numbers, so that reading, comparing and writing share one path.
 */
#include "engine/animation/AnimatedNode.h"

#include "engine/scene/SceneNode.h"

namespace GantryEngine {

namespace {

Vector4 Pack(Vector3 v) { return {v.x, v.y, v.z, 0}; }
Vector4 Pack(Quaternion q) { return {q.x, q.y, q.z, q.w}; }
Vector3 GetVector(Vector4 v) { return {v.x, v.y, v.z}; }
Quaternion GetRotation(Vector4 v) { return {v.x, v.y, v.z, v.w}; }

Vector4 Combine(AnimatedValue value, Vector4 resting, Vector3 difference) {
  if (value == AnimatedValue::Position) return Pack(GetVector(resting) + difference);
  if (value == AnimatedValue::Rotation) return Pack(GetRotation(resting) * Quaternion::Euler(difference));
  return Pack(Vector3::Scale(GetVector(resting), difference));
}

}  // namespace

// An empty path is the top node itself. If no node is found the object stays idle: Read gives none
// and Show returns.
AnimatedNode::AnimatedNode(Transform& top, const AnimatorController::Target& target)
    : value(target.value), node(target.node.empty() ? &top : top.Find(target.node)) {
  if (!node || (value != AnimatedValue::Color && value != AnimatedValue::Alpha)) return;
  // Only alpha looks for a group, since a group has no colour to animate. Where there is one, Read
  // and Write prefer it to the graphic and the material.
  if (value == AnimatedValue::Alpha) group = node->GetNode().GetComponent<CanvasGroup>();
  graphic = node->GetNode().GetComponent<Graphic>();
  renderer = node->GetNode().GetComponent<Renderer>();
}

// Zero for what Combine adds or turns by, one for what it multiplies.
Vector3 AnimatedNode::Nothing(AnimatedValue value) {
  return value == AnimatedValue::Position || value == AnimatedValue::Rotation ? Vector3::zero : Vector3::one;
}

// With a resting scale of 2 and a difference of 1.5 it writes 3 and keeps that in shown. If it
// finds 3 next time, nobody else wrote and the rest stays 2; if it finds 5, the rest becomes 5. On
// the first call shown is empty, so whatever is found is the rest.
void AnimatedNode::Show(Vector3 difference) {
  const auto found = Read();
  if (!found) return;
  if (found != shown) resting = *found;
  if (const Vector4 wanted = Combine(value, resting, difference); wanted != *found) Write(wanted);
  // Read back rather than copied from wanted: a setter may store a slightly different number,
  // which would pass for somebody else's change next time.
  shown = Read();
}

std::optional<Vector4> AnimatedNode::Read() const {
  if (!node) return {};
  if (value == AnimatedValue::Position) {
    const Vector3 place = node->GetLocalPosition();
    // The place of a rectangle also changes when its parent grows, which is nobody's wish to put it there.
    const RectTransform* rect = RectTransform::From(node.Get());
    if (rect == nullptr) return Pack(place);
    return Pack(Vector3{rect->GetOffset().x, rect->GetOffset().y, place.z});
  }
  if (value == AnimatedValue::Scale) return Pack(node->GetLocalScale());
  if (value == AnimatedValue::Rotation) return Pack(node->GetLocalRotation());
  if (group) return Pack(Vector3{group->alpha, 0, 0});
  const auto color = ReadColor();
  if (!color) return {};
  return Pack(value == AnimatedValue::Alpha ? Vector3{color->a, 0, 0}
                                            : Vector3{color->r, color->g, color->b});
}

void AnimatedNode::Write(Vector4 numbers) {
  if (value == AnimatedValue::Position) {
    // For a rectangle, x and y are an offset, as Read packed them, so SetOffset has to follow.
    node->SetLocalPosition(GetVector(numbers));
    if (RectTransform* rect = RectTransform::From(node.Get())) rect->SetOffset({numbers.x, numbers.y});
    return;
  }
  if (value == AnimatedValue::Scale) return node->SetLocalScale(GetVector(numbers));
  if (value == AnimatedValue::Rotation) return node->SetLocalRotation(GetRotation(numbers));
  if (group) {
    group->alpha = numbers.x;
    return;
  }
  // Show writes only after Read found a value, so there is a colour here. The parts that are not
  // animated are kept from it, which lets one object animate the colour and another the alpha of
  // the same graphic.
  const Color color = *ReadColor();
  WriteColor(value == AnimatedValue::Alpha ? Color{color.r, color.g, color.b, numbers.x}
                                           : Color{numbers.x, numbers.y, numbers.z, color.a});
}

std::optional<Color> AnimatedNode::ReadColor() const {
  if (graphic) return graphic->GetColor();
  const auto material = renderer ? renderer->GetMaterial() : nullptr;
  return material ? std::optional(material->GetColor()) : std::nullopt;
}

void AnimatedNode::WriteColor(Color color) {
  if (graphic)
    graphic->SetColor(color);
  else
    renderer->GetMaterial()->SetColor(color);
}

}  // namespace GantryEngine
