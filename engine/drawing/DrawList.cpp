/*
 * Each added surface becomes an item with its draw call and a small sort key that points back to
 * it by index. Finish sorts only the keys, walks the items in that order, lets neighbours that
 * match grow one call, and sends everything to the device at once. Start has to come before
 * surfaces are added, since both culling and the sorting by distance use its view. The clip is not
 * reset by Start or Finish and holds until SetClip changes it.
 */
#include "engine/drawing/DrawList.h"

#include <algorithm>
#include <bit>

#include "engine/drawing/Uploads.h"
#include "engine/drawing/assets/Material.h"
#include "engine/drawing/assets/Mesh.h"

namespace GantryEngine {

namespace {

constexpr int LAST_SOLID_QUEUE = 2500;

Color32 operator*(Color32 a, Color b) { return Color32::From(a.ToColor() * b); }

}  // namespace

// Quad items leave firstIndex and indexCount at 0 and share one mesh, so for them only shader,
// texture and clip decide. Their real ranges exist only in the finished calls.
bool DrawList::Item::Joins(const Item& next) const {
  return call.shader == next.call.shader && call.texture == next.call.texture &&
         call.mesh == next.call.mesh && call.firstIndex == next.call.firstIndex &&
         call.indexCount == next.call.indexCount && call.clip == next.call.clip;
}

DrawList::DrawList(GraphicsDevice& device, Uploads& uploads)
    : device(device), uploads(uploads), quadMesh(device.CreateMesh()) {}

DrawList::~DrawList() { device.DeleteMesh(quadMesh); }

void DrawList::Start(const View& newView) {
  view = newView;
  // The matrix is stored by columns, so a row takes every fourth number.
  const auto row = [&m = view.viewProjection.m](int i) {
    return Vector4{m[i], m[i + 4], m[i + 8], m[i + 12]};
  };
  // A point is inside the left edge when x >= -w in clip space, which is w + x >= 0: row 3 plus
  // row 0. Side -1 gives the opposite edge. Dividing by the normal's length makes the results
  // distances in world units, which Sees compares with a radius.
  const auto plane = [w = row(3)](Vector4 axis, float side) {
    const Vector4 sum{w.x + axis.x * side, w.y + axis.y * side, w.z + axis.z * side, w.w + axis.w * side};
    const float length = Vector3{sum.x, sum.y, sum.z}.GetMagnitude();
    return length == 0 ? Vector4{0, 0, 0, 1}
                       : Vector4{sum.x / length, sum.y / length, sum.z / length, sum.w / length};
  };
  // There is no far plane, so Sees does not reject what is too far away.
  planes = {plane(row(0), 1), plane(row(0), -1), plane(row(1), 1), plane(row(1), -1), plane(row(2), 1)};
}

bool DrawList::Sees(Vector3 center, float radius) const {
  return std::ranges::all_of(planes, [&](const Vector4& plane) {
    // With radius 2, a centre 1.5 outside a plane still counts as seen, one 2 outside does not.
    return plane.x * center.x + plane.y * center.y + plane.z * center.z + plane.w > -radius;
  });
}

// The returned reference holds only until the next Add, which may move the items.
DrawList::Item& DrawList::Add(const Material& material, Vector3 center, unsigned mesh, int firstIndex) {
  const Shader& shader = material.GetShader();
  Item& item = items.emplace_back();
  item.call.shader = &shader;
  item.call.texture = uploads.Get(material.GetMainTexture().Get());
  item.call.clip = clip;
  item.call.mesh = mesh;
  item.call.firstIndex = firstIndex;

  // The queue fills the upper half of the key, so it outranks whatever stands in the lower half.
  const int queue = std::clamp(material.GetRenderQueue(), 0, 0xFFFF);
  std::uint32_t place = std::uint32_t(shader.renderQueue);  // surfaces that need no order go by their shader
  if (queue > LAST_SOLID_QUEUE && shader.blend == Shader::Blend::Alpha && !shader.flattened) {
    // The bits of positive floats have the order of their values.
    const float distance = Vector3::Dot(center - view.position, view.rotation * Vector3::forward);
    // Inverting the bits puts the farthest first: distance 2 gives 0xBFFFFFFF, which sorts before
    // 0xC07FFFFF for distance 1. What lies behind the camera counts as 0, because a sign bit would
    // upset the order.
    place = ~std::bit_cast<std::uint32_t>(std::max(0.0F, distance));
  }
  const std::uint64_t look = std::uint64_t(item.call.texture) << 32 | mesh;
  // The item's index comes last, so equal surfaces keep the order in which they were added, even
  // though the sort itself is not stable.
  order.push_back({std::uint64_t(queue) << 32 | place, look, firstIndex, int(items.size()) - 1});
  return item;
}

void DrawList::AddMesh(Mesh& mesh, int part, const Material& material, const Matrix& place) {
  if (mesh.GetPartCount() == 0 || !mesh.Complete()) return;
  part = std::min(part, mesh.GetPartCount() - 1);
  int firstIndex = 0;
  // A part starts after the indices of those before it: with parts of 36 and 12 indices, part 1
  // starts at 36.
  for (int i = 0; i < part; ++i) firstIndex += int(mesh.GetTriangles(i).size());
  Item& item = Add(material, place.MultiplyPoint(mesh.GetCenter()), uploads.Get(mesh), firstIndex);
  item.call.indexCount = int(mesh.GetTriangles(part).size());
  item.instance = {place, material.GetColor(), material.GetVector("_ShadowOffset")};
}

void DrawList::AddQuads(std::span<const Vertex> added, Quads order, const Material& material,
                        Vector3 center) {
  if (added.size() < 4) return;
  Item& item = Add(material, center, quadMesh);
  item.firstVertex = int(vertices.size());
  item.step = order == Quads::Separate ? 4 : 2;
  // Eight separate vertices make 8 / 4 = 2 quads. In a strip each quad shares an edge with the
  // next, so six vertices make 6 / 2 - 1 = 2.
  item.quadCount = order == Quads::Separate ? int(added.size()) / 4 : int(added.size()) / 2 - 1;
  vertices.insert(vertices.end(), added.begin(), added.end());
  // All quads use one plain white instance, so the material's colour has to go into their
  // vertices.
  if (const Color color = material.GetColor(); color != WHITE)
    for (auto v = vertices.begin() + item.firstVertex; v != vertices.end(); ++v) v->color = v->color * color;
}

void DrawList::AppendIndices(const Item& item) {
  for (int quad = 0; quad < item.quadCount; ++quad) {
    const auto first = std::uint32_t(item.firstVertex + quad * item.step);
    for (const int corner : {0, 2, 1, 1, 2, 3}) indices.push_back(first + corner);
  }
}

void DrawList::Finish() {
  std::ranges::sort(order);
  // It must be the first, as quad calls keep the default range of one instance from 0.
  instances.push_back({});  // for all quads: their vertices stand in the world

  const Item* last = nullptr;
  for (const Place& place : order) {
    const Item& item = items[place.item];
    const bool joined = last != nullptr && last->Joins(item);
    if (!joined) calls.push_back(item.call);
    DrawCall& call = calls.back();
    if (item.quadCount > 0) {
      if (!joined) call.firstIndex = int(indices.size());
      AppendIndices(item);
      // Measured from the call's start each time, so a joined item simply lengthens the range.
      call.indexCount = int(indices.size()) - call.firstIndex;
    } else {
      // Three joined copies at the head of the order get firstInstance 1 and instanceCount 3,
      // after the instance for quads.
      if (!joined) call.firstInstance = int(instances.size());
      instances.push_back(item.instance);
      call.instanceCount = int(instances.size()) - call.firstInstance;
    }
    last = &item;
  }

  // The calls refer to these indices, so the quad mesh is written before they are drawn.
  if (!vertices.empty()) device.WriteMesh(quadMesh, vertices, indices);
  if (!calls.empty()) device.Draw(calls, instances);
  items.clear();
  order.clear();
  vertices.clear();
  indices.clear();
  calls.clear();
  instances.clear();
}

}  // namespace GantryEngine
