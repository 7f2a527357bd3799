/*
 * Gathers debug shapes from registered owners and submits them as a single batch of quads in each
 * draw. Owners enter and leave a shared list through their constructor and destructor. Draw stores
 * the eye position and empties the vertices before it calls them, since lines need the eye to face
 * the viewer. The shapes all end in AddBand.
 */
#include "battle/view/Gizmos.h"

#include "engine/drawing/DrawList.h"
#include "engine/registry/Class.h"
#include "engine/scene/Log.h"
#include "foundation/startup/LaunchOptions.h"

namespace Game {

namespace {

constexpr float GIZMO_LINE_WIDTH = 0.03F;  // metres
constexpr int GIZMO_CIRCLE_SIDES = 36;

std::vector<GizmoOwner*> gizmoOwners;

}  // namespace

GizmoOwner::GizmoOwner() { gizmoOwners.push_back(this); }

GizmoOwner::~GizmoOwner() { std::erase(gizmoOwners, this); }

void Gizmos::Describe(Class<Gizmos>& c) { c.Name("Game.View.Gizmos").Extends<Renderer>(); }

void Gizmos::OnStart() { SetEnabled(GetLaunchOptions().dev); }

void Gizmos::Draw(DrawList& list) {
  eye = list.GetView().position;
  vertices.clear();
  // The loop runs over a copy, so an owner created during a callback cannot invalidate it. Owners
  // that are not components are skipped.
  for (GizmoOwner* owner : std::vector(gizmoOwners))
    if (const auto* component = dynamic_cast<Component*>(owner); component && component->ActiveAndEnabled())
      GetLog().Guard(component, [&] { owner->OnDebugDraw(*this); });
  list.AddQuads(vertices, DrawList::Quads::Separate, *GetSharedMaterial(), eye);
}

void Gizmos::AddBand(Vector3 from, Vector3 to, Vector3 side, Color color) {
  for (const Vector3 corner : {from - side, from + side, to - side, to + side})
    vertices.push_back({corner, {}, Color32::From(color)});
}

void Gizmos::DrawLine(Vector3 from, Vector3 to, Color color) {
  // The cross product is perpendicular to both the line and the line of sight, which turns the
  // band's flat side to the eye. It reaches 0.015 to each side.
  AddBand(from, to, Vector3::Cross(to - from, from - eye).GetNormalized() * (GIZMO_LINE_WIDTH / 2), color);
}

void Gizmos::DrawCircle(Vector3 center, float radius, Color color) {
  // 36 sides make steps of 10 degrees.
  const Quaternion step = Quaternion::AngleAxis(360.0F / GIZMO_CIRCLE_SIDES, Vector3::up);
  Vector3 spoke = Vector3::forward * radius;
  for (int side = 0; side < GIZMO_CIRCLE_SIDES; ++side, spoke = step * spoke)
    DrawLine(center + spoke, center + step * spoke, color);
}

void Gizmos::DrawWireCube(Vector3 center, Vector3 size, Color color) {
  const Vector3 edges[] = {{size.x, 0, 0}, {0, size.y, 0}, {0, 0, size.z}};
  const Vector3 corner = center - size / 2;
  for (int axis = 0; axis < 3; ++axis) {
    // The other two axes span the four parallel edges along this one: for x, they start at the
    // corner, plus y, plus z, and plus both. Three axes give 12 lines.
    const Vector3 a = edges[(axis + 1) % 3], b = edges[(axis + 2) % 3];
    for (const Vector3 from : {corner, corner + a, corner + b, corner + a + b})
      DrawLine(from, from + edges[axis], color);
  }
}

void Gizmos::DrawTile(Vector3 center, Vector2 size, Color color) {
  // The band runs along z and is widened along x, so it stays level. Size 4 by 2 covers x from -2
  // to 2 and z from -1 to 1 around the center.
  const Vector3 half{0, 0, size.y / 2};
  AddBand(center - half, center + half, {size.x / 2, 0, 0}, color);
}

}  // namespace Game
