#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/drawing/assets/Vertex.h"
#include "engine/scene/Object.h"

namespace GantryEngine {

template <class T>
class Class;

/// Triangles, from a resource or made by code, which may change them every frame. Front faces are clockwise.
/// Who makes one in code keeps it; everybody else holds a Ref.
class Mesh final : public Object {
public:
  explicit Mesh(std::string name = "") : name(std::move(name)) {}
  ~Mesh() override;
  std::string ToString() const override { return name; }
  static void Describe(Class<Mesh>& c);

  void Clear();
  // One entry a vertex; missing ones are (0, 0) and white. Vertices and UVs are copied into the memory
  // that the mesh has, so changing them in every frame allocates nothing.
  void SetVertices(const std::vector<Vector3>& value);
  void SetUVs(const std::vector<Vector2>& value);
  void SetColors(std::vector<Color32> value);
  /// Three indices a triangle. Each part of the mesh is drawn with a material of its own. Throws when an
  /// index has no vertex.
  void SetTriangles(std::vector<std::uint32_t> value, int part = 0);
  /// Computes normals from the triangles, smooth where they share vertices.
  void ComputeNormals();

  const std::vector<Vector3>& GetVertices() const { return vertices; }
  const std::vector<std::uint32_t>& GetTriangles(int part = 0) const { return parts.at(part); }
  int GetPartCount() const { return int(parts.size()); }

  /// Whether all indices have a vertex. An incomplete mesh is not drawn.
  bool Complete() const { return highestIndex < vertices.size(); }

  /// The bounding sphere.
  Vector3 GetCenter() const;
  float GetRadius() const;

private:
  friend class Uploads;

  void Measure() const;

  std::string name;
  std::vector<Vector3> vertices;
  std::vector<Vector2> uvs;
  std::vector<Color32> colors;
  std::vector<Vector3> normals;
  std::vector<std::vector<std::uint32_t>> parts;
  std::uint32_t highestIndex = 0;
  bool changed = true;  // since it was uploaded

  mutable bool measured = false;
  mutable Vector3 center;
  mutable float radius = 0;
};

}  // namespace GantryEngine
