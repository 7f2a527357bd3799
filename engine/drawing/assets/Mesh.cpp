/*
 * Stores a mesh's geometry and tracks what must be derived again. Setters raise changed, which
 * makes Uploads send the mesh anew, and new vertices also drop the measured bounds, which Measure
 * computes when next asked. Vertices must be set before the triangles that name them.
 */
#include "engine/drawing/assets/Mesh.h"

#include <algorithm>

#include "base/Exceptions.h"
#include "engine/drawing/Drawing.h"
#include "engine/registry/Class.h"

namespace GantryEngine {

Mesh::~Mesh() {
  if (currentService<Drawing> != nullptr) GetDrawing().GetUploads().Forget(*this);
}

void Mesh::Clear() {
  vertices.clear();
  uvs.clear();
  colors.clear();
  normals.clear();
  parts.clear();
  highestIndex = 0;
  changed = true;
  measured = false;
}

void Mesh::SetVertices(const std::vector<Vector3>& value) {
  vertices = value;
  changed = true;
  measured = false;
}

void Mesh::SetUVs(const std::vector<Vector2>& value) {
  uvs = value;
  changed = true;
}

void Mesh::SetColors(std::vector<Color32> value) {
  colors = std::move(value);
  changed = true;
}

// Both checks come before any change, so a throw leaves the mesh as it was. With 5 vertices the
// highest index allowed is 4. Setting part 2 of an empty mesh also creates parts 0 and 1, without
// triangles.
void Mesh::SetTriangles(std::vector<std::uint32_t> value, int part) {
  if (value.size() % 3 != 0) throw Solvane::ArgumentException("Triangles have three indices each");
  const std::uint32_t highest = value.empty() ? 0 : *std::ranges::max_element(value);
  if (!value.empty() && highest >= vertices.size())
    throw Solvane::ArgumentException("A triangle of the mesh " + name + " names a vertex that is not there");
  if (std::size_t(part) >= parts.size()) parts.resize(part + 1);
  highestIndex = std::max(highestIndex, highest);
  parts[part] = std::move(value);
  changed = true;
}

void Mesh::ComputeNormals() {
  normals.assign(vertices.size(), {});
  for (const auto& part : parts) {
    for (std::size_t i = 0; i < part.size(); i += 3) {
      const Vector3 a = vertices[part[i]];
      // Left at its full length, twice the triangle's area, so that larger triangles weigh more in
      // the normal of a shared vertex.
      const Vector3 across = Vector3::Cross(vertices[part[i + 1]] - a, vertices[part[i + 2]] - a);
      for (std::size_t k = i; k < i + 3; ++k) normals[part[k]] += across;
    }
  }
  for (Vector3& normal : normals) normal = normal.GetNormalized();
}

void Mesh::Measure() const {
  if (measured) return;
  Vector3 low;
  Vector3 high;
  // Starting from a real vertex keeps the origin out of the box of a mesh that lies away from it.
  // Without vertices, the radius is 0.
  if (!vertices.empty()) low = high = vertices.front();
  for (const Vector3 v : vertices) {
    low = {std::min(low.x, v.x), std::min(low.y, v.y), std::min(low.z, v.z)};
    high = {std::max(high.x, v.x), std::max(high.y, v.y), std::max(high.z, v.z)};
  }
  center = (low + high) / 2;
  // Half the diagonal of the box, so the sphere holds every vertex: a box of 2 by 2 by 1 has a
  // diagonal of 3 and a radius of 1.5.
  radius = (high - low).GetMagnitude() / 2;
  measured = true;
}

Vector3 Mesh::GetCenter() const {
  Measure();
  return center;
}

float Mesh::GetRadius() const {
  Measure();
  return radius;
}

void Mesh::Describe(Class<Mesh>& c) { c.Name("GantryEngine.Mesh").Extends<Object>(); }

}  // namespace GantryEngine
