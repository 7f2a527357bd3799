#pragma once

// Builds the meshes of ships, planets and chests out of simple bodies. The game's only light is flat, so a
// light from above is painted into the vertex colours here: warm and bright on top, cool and dark below.

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/drawing/assets/Mesh.h"
#include "engine/math/Matrix.h"

namespace GantryEngine {

class MeshBuilder {
public:
  // Settings for the bodies that are added next.
  Matrix place;
  Color color = WHITE;
  bool shining = false;  // no light is painted: engines, windows, lamps
  int part = 0;          // of the mesh, for a material of its own
  float rim = 0;         // adds the body's rim in its place: wider by so much, and inside out

  /// Adds a box around the origin, its edges cut off by `bevel`.
  void AddBox(Vector3 size, float bevel = 0);
  /// Turns a line around the y axis; its points are (distance, height), from the lower end up. Lines with
  /// bends of more than 40 degrees keep them as edges.
  void AddLathe(const std::vector<Vector2>& profile, int sides = 16);
  void AddBall(float radius, int sides = 16);
  /// A plate in the shape of an outline on the floor (x, z), clockwise seen from above, from y = 0 up to its
  /// height. Its upper edge is cut off by `bevel`, and its middle, from which all of the outline must be
  /// seen, raised by `crown`.
  void AddPlate(const std::vector<Vector2>& outline, float height, float bevel = 0, float crown = 0);
  /// A flat square that looks up and shows a whole texture, or so many in a row along x.
  void AddSquare(Vector2 size, float tiles = 1);

  std::unique_ptr<Mesh> Build(std::string name) const;

private:
  /// A polygon's corner; without a normal it takes that of its face.
  struct Corner {
    Vector3 position;
    Vector2 uv;
    std::optional<Vector3> normal = {};
  };

  /// Adds a flat polygon with clockwise corners.
  void AddFace(std::vector<Corner> corners);
  void AddWall(const std::vector<Vector3>& lower, const std::vector<Vector3>& upper);
  void AddLid(const std::vector<Vector3>& edge, Vector3 middle);
  /// Adds the rim of a plate or box that reaches from `low` to `high`.
  void AddPlateRim(const std::vector<Vector2>& outline, float low, float high);
  void AddTurned(const std::vector<Vector2>& profile, int sides);
  Color32 Light(Vector3 normal) const;

  std::vector<Vector3> vertices;
  std::vector<Vector2> uvs;
  std::vector<Color32> colors;
  std::vector<std::vector<std::uint32_t>> parts;
};

}  // namespace GantryEngine
