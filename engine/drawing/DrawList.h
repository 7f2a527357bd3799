#pragma once

// What one camera draws in one go. Renderers add their surfaces; the list brings them into order and joins
// what can share a draw call:
// - copies of a mesh with the same shader and texture, whatever their places and colours;
// - quads that exist for one frame only, such as particles and trails, which all stand in one mesh.
// Solid surfaces and light that is only added need no order, so these are sorted by what they have in common.
// Transparent ones are drawn from back to front and joined only where neighbours happen to match.

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "engine/drawing/Camera.h"
#include "engine/drawing/GraphicsDevice.h"

namespace GantryEngine {

class Material;
class Mesh;
class Uploads;

class DrawList {
public:
  /// How the vertices of quads follow each other, each time lower left, lower right, upper left, upper right.
  enum class Quads { Separate, Strip };

  DrawList(GraphicsDevice& device, Uploads& uploads);
  ~DrawList();
  DrawList(const DrawList&) = delete;
  DrawList& operator=(const DrawList&) = delete;

  void Start(const View& newView);
  /// From now on, added surfaces show only within this part of the window.
  void SetClip(std::optional<Rect> value) { clip = value; }

  // For renderers.
  const View& GetView() const { return view; }
  /// Frustum test for a bounding sphere.
  bool Sees(Vector3 center, float radius) const;
  void AddMesh(Mesh& mesh, int part, const Material& material, const Matrix& place);
  /// Adds world-space quads; `center` is their sorting position.
  void AddQuads(std::span<const Vertex> vertices, Quads order, const Material& material, Vector3 center);

  /// Draws everything and is empty again.
  void Finish();

private:
  struct Item {
    DrawCall call;      // for quads without range and mesh
    Instance instance;  // for quads unused
    int firstVertex = 0, quadCount = 0, step = 0;

    bool Joins(const Item& next) const;
  };
  /// An item's sort key, ascending in drawing order.
  struct Place {
    std::uint64_t queue, look;
    int firstIndex, item;
    friend auto operator<=>(const Place&, const Place&) = default;
  };

  Item& Add(const Material& material, Vector3 center, unsigned mesh, int firstIndex = 0);
  void AppendIndices(const Item& item);

  GraphicsDevice& device;
  Uploads& uploads;
  unsigned quadMesh;

  View view;
  std::array<Vector4, 5> planes;  // left, right, bottom, top, near: what is inside has positive distances
  std::optional<Rect> clip;

  std::vector<Item> items;
  std::vector<Place> order;
  std::vector<Vertex> vertices;
  std::vector<std::uint32_t> indices;
  std::vector<DrawCall> calls;
  std::vector<Instance> instances;
};

}  // namespace GantryEngine
