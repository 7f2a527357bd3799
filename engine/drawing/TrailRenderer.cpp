/*
 * Records where the node has been and draws it as a ribbon that faces the camera. Advance ages the
 * points, drops the expired ones and adds the current position; Draw walks from the node back to
 * the oldest point and makes two vertices for each.
 */
#include "engine/drawing/TrailRenderer.h"

#include <algorithm>

#include "engine/drawing/DrawList.h"
#include "engine/registry/Class.h"
#include "engine/scene/Transform.h"

namespace GantryEngine {

void TrailRenderer::OnDisable() {
  Renderer::OnDisable();
  Clear();
}

void TrailRenderer::Advance(float seconds) {
  for (Point& point : points) point.age += seconds;
  // Points are added at the back and age together, so the first young one ends the expired run. If
  // none is young, all go. This happens even when nothing is emitted, so a stopped trail fades
  // out.
  const auto young = std::ranges::find_if(points, [this](const Point& point) { return point.age < time; });
  points.erase(points.begin(), young);
  if (!emitting) return;
  const Vector3 position = GetTransform().GetPosition();
  if (points.empty() || Vector3::Distance(points.back().position, position) >= pointSpacing)
    points.push_back({position});
}

void TrailRenderer::Draw(DrawList& list) {
  const Material* material = GetDrawn(0);
  if (material == nullptr || points.empty() || time <= 0) return;
  const Vector3 eye = list.GetView().position;
  const Vector3 head = emitting ? GetTransform().GetPosition() : points.back().position;

  // The youngest point may lie so close to the node that it gives no direction.
  std::size_t left = points.size();
  // With a spacing of 0.1, a point nearer than 0.01 is skipped; the head stands in for it.
  if (emitting && Vector3::Distance(head, points.back().position) < pointSpacing / 10) --left;
  if (left == 0) return;

  vertices.clear();
  const auto add = [&](Vector3 position, Vector3 towardsEnd, float age) {
    // At right angles to both the trail and the line of sight, so the ribbon shows its full width
    // to the camera.
    const Vector3 side = Vector3::Cross(towardsEnd, position - eye).GetNormalized() *
                         (width * widthOverTrail.Evaluate(age) / 2);
    const Color32 color = Color32::From(colorGradient.Evaluate(age));
    vertices.push_back({position - side, {0, 0.5F}, color});
    vertices.push_back({position + side, {1, 0.5F}, color});
  };
  Vector3 previous = head;
  if (emitting) add(head, points[left - 1].position - head, 0);
  // Each inner point takes its direction from its two neighbours, which smooths the corners; the
  // oldest, with no next point, uses itself.
  for (std::size_t i = left; i-- > 0;) {
    const Vector3 next = points[i > 0 ? i - 1 : i].position;
    add(points[i].position, next - previous, std::min(1.0F, points[i].age / time));
    previous = points[i].position;
  }
  list.AddQuads(vertices, DrawList::Quads::Strip, *material, head);
}

void TrailRenderer::Describe(Class<TrailRenderer>& c) {
  c.Name("GantryEngine.TrailRenderer").Extends<Renderer>();
  c.Field<&TrailRenderer::time>("time");
  c.Field<&TrailRenderer::width>("width");
  c.Field<&TrailRenderer::widthOverTrail>("widthOverTrail");
  c.Field<&TrailRenderer::colorGradient>("colorGradient");
  c.Field<&TrailRenderer::pointSpacing>("pointSpacing");
  c.Field<&TrailRenderer::emitting>("emitting");
}

}  // namespace GantryEngine
