/*
 * Builds a scene from loaded models and a generated floor track, and moves fighters around it.
 * Construction loads the field and lays the track; ships are added after that, and MoveFighters
 * then advances a clock of its own. A fighter's place depends only on its number, the count and
 * that clock, so equal steps give equal pictures.
 */
#pragma once

// A battle as a player sees it, for pictures and measurements. The host needs its resources and its drawing
// service.

#include <cmath>
#include <memory>
#include <numbers>
#include <string>
#include <vector>

#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/TrailRenderer.h"
#include "engine/resources/Instantiate.h"
#include "engine/resources/Resources.h"

namespace GantryEngine {

class Battlefield {
public:
  Battlefield() {
    Add("Models/Battlefield", {});
    AddTrack();
  }

  static Ref<SceneNode> Add(const std::string& path, Vector3 position) {
    return Instantiate(GetResources().Load<SceneNode>(path), position, {});
  }

  // The ship's root node needs a MeshRenderer with at least one material, since a red ship has its
  // first material exchanged. The list is changed as a copy and set back as a whole, which leaves
  // the loaded material itself as it is.
  static Ref<SceneNode> AddShip(const std::string& path, bool red, Vector3 position) {
    const auto ship = Add(path, position);
    if (!red) return ship;
    ship->GetTransform().SetEulerAngles({0, 180, 0});
    const auto hull = ship->GetComponent<MeshRenderer>();
    auto materials = hull->GetSharedMaterials();
    materials.front() = GetResources().Load<Material>("Materials/TeamRed");
    hull->SetSharedMaterials(materials);
    for (const auto& trail : ship->GetComponentsBelow<TrailRenderer>())
      trail->colorGradient = {{{0, {1, 0.5F, 0.45F, 1}}, {1, {1, 0.25F, 0.2F, 0}}}};
    return ship;
  }

  /// Fighters of both sides on their way around the middle.
  void AddFighters(int count) {
    for (int i = 0; i < count; ++i)
      fighters.push_back(AddShip("Models/Fighter", i % 2 == 1, GetPlace(i, count)));
  }
  void MoveFighters(float seconds) {
    time += seconds;
    for (int i = 0; i < int(fighters.size()); ++i) {
      Transform& place = fighters[i]->GetTransform();
      const Vector3 next = GetPlace(i, int(fighters.size()));
      // The direction is taken from the old position to the next, so it must be set before the
      // ship is moved.
      place.SetForward(next - place.GetPosition());
      place.SetPosition(next);
    }
  }

private:
  // Odd numbers circle against the even ones, and the orbits widen with the number: for 2 of 4 the
  // share is 0.5 and the radii are 2.7 and 2.8. The count must not be 0; both callers ask only
  // from within a loop over the fighters.
  Vector3 GetPlace(int number, int count) const {
    const float share = float(number) / float(count);
    const float angle = (number % 2 == 1 ? -0.8F : 0.8F) * time + share * 2 * std::numbers::pi_v<float>;
    return {std::sin(angle) * (1.5F + 2.4F * share), 0.6F, std::cos(angle) * (1.4F + 2.8F * share)};
  }

  /// A ribbon along a closed line on the floor.
  void AddTrack() {
    constexpr int STEPS = 96;
    constexpr float WIDTH = 0.9F;
    const auto point = [](int step) {
      const float angle = float(step) * 2 * std::numbers::pi_v<float> / STEPS;
      return Vector3{3.6F * std::sin(angle), 0.01F,
                     6.3F * std::cos(angle) * (1 - 0.12F * std::cos(2 * angle))};
    };
    std::vector<Vector3> vertices;
    std::vector<Vector2> uvs;
    std::vector<std::uint32_t> triangles;
    float length = 0;
    // Runs one step past the last, so that the closing row lies on the first one but carries its
    // own texture coordinate. Without it the texture would run backwards over the last piece.
    for (int step = 0; step <= STEPS; ++step) {
      const Vector3 along = (point(step + 1) - point(step - 1)).GetNormalized();
      // Turns the direction by a right angle in the floor plane: heading along z, the side is
      // (0.45, 0, 0), half the width.
      const Vector3 side = Vector3{along.z, 0, -along.x} * (WIDTH / 2);
      vertices.insert(vertices.end(), {point(step) - side, point(step) + side});
      uvs.insert(uvs.end(), {{0, length}, {1, length}});
      length += Vector3::Distance(point(step), point(step + 1));
      if (step == 0) continue;
      const auto end = std::uint32_t(vertices.size());
      // The last four vertices are the row before and this one. At step 1 end is 4, which gives
      // the triangles 0, 2, 1 and 1, 2, 3.
      triangles.insert(triangles.end(), {end - 4, end - 2, end - 3, end - 3, end - 2, end - 1});
    }
    trackMesh->SetVertices(vertices);
    trackMesh->SetUVs(uvs);
    trackMesh->SetTriangles(triangles);
    const auto track = SceneNode::Create("Track");
    track->AddComponent<MeshFilter>()->mesh = trackMesh.get();
    track->AddComponent<MeshRenderer>()->SetSharedMaterial(GetResources().Load<Material>("Materials/Track"));
  }

  // The MeshFilter is handed a plain pointer to this mesh, so the Battlefield must live as long as
  // its track is drawn.
  std::unique_ptr<Mesh> trackMesh = std::make_unique<Mesh>("Track");
  std::vector<Ref<SceneNode>> fighters;
  float time = 0;
};

}  // namespace GantryEngine
