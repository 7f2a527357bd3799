/*
 * Draws a turning, textured ball as a flat canvas mesh. OnUpdate advances the turn and asks for a
 * rebuild; BuildMesh then projects a grid of longitude and latitude onto the rectangle, notes how
 * near each vertex is to the viewer, and joins only the cells of the near side into triangles.
 */
#include "ui/common/pictures/Globe.h"

#include <array>
#include <numbers>

#include "engine/registry/Class.h"
#include "engine/scene/Time.h"

namespace Game {

void Globe::Describe(Class<Globe>& c) {
  c.Name("Game.UI.Globe").Extends<Graphic>().Field<&Globe::texture>("texture");
  c.Field<&Globe::tilt>("tilt").Field<&Globe::secondsPerTurn>("secondsPerTurn");
}

void Globe::OnUpdate() {
  turn = std::fmod(turn + GetTime().GetDeltaTime() / secondsPerTurn, 1.0F);
  Rebuild();
}

void Globe::BuildMesh(CanvasMesh& built) {
  // A ring has one vertex more than sides, because the seam needs two at the same place, one with
  // u 0 and one with u 1.
  constexpr std::uint32_t SIDES = 40, RINGS = 20, STRIDE = SIDES + 1;
  constexpr float PI = std::numbers::pi_v<float>;
  const Rect area = GetRectTransform().GetRect();
  const Vector2 center = area.GetCenter();
  const Color32 tint = Color32::From(GetColor());
  const float leanSin = std::sin(tilt * PI / 180), leanCos = std::cos(tilt * PI / 180);

  // A canvas cannot scroll a texture, so the vertices move in every frame. All rings share these.
  std::array<Vector2, STRIDE> meridians;
  for (std::uint32_t side = 0; side <= SIDES; ++side) {
    // At turn 0 the middle of the map, side 20 of 40, has longitude 0 and faces the viewer.
    const float longitude = (float(side) / SIDES + turn - 0.5F) * 2 * PI;
    meridians[side] = {std::sin(longitude), std::cos(longitude)};
  }

  std::array<float, STRIDE*(RINGS + 1)> nearness{};
  for (std::uint32_t ring = 0; ring <= RINGS; ++ring) {
    const float v = float(ring) / RINGS;
    // Ring 0 is the south pole with height -1 and radius 0, and ring 10 the equator with height 0
    // and radius 1.
    const float height = -std::cos(v * PI), radius = std::sin(v * PI);
    for (std::uint32_t side = 0; side <= SIDES; ++side) {
      const float u = float(side) / SIDES;
      const float x = radius * meridians[side].x, front = radius * meridians[side].y;
      // Turns the ball about its horizontal axis: at a tilt of 90 the north pole gets y 0 and
      // nearness 1.
      const float y = height * leanCos - front * leanSin;
      nearness[ring * STRIDE + side] = height * leanSin + front * leanCos;
      built.vertices.push_back(
          {.position = {center.x + x * area.width / 2, center.y + y * area.height / 2, 0},
           .uv = {u, v},
           .color = tint});
    }
  }
  // A canvas has no depth, so the far side is left out.
  for (std::uint32_t ring = 0; ring < RINGS; ++ring)
    for (std::uint32_t side = 0; side < SIDES; ++side) {
      const std::uint32_t low = ring * STRIDE + side, high = low + STRIDE;
      if (nearness[low] + nearness[low + 1] + nearness[high] + nearness[high + 1] > 0)
        built.indices.insert(built.indices.end(), {low, high, high + 1, low, high + 1, low + 1});
    }
}

}  // namespace Game
