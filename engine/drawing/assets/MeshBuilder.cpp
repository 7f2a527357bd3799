/*
 * Breaks boxes, plates, turned bodies, balls and squares into flat faces and collects them as one
 * list of vertices with a list of triangles per part. The faces meet in AddFace, which applies the
 * place, chooses the winding, leaves out triangles without area and paints the light into the
 * vertex colours. Place, colour, part and rim are read while a body is added, so they have to be
 * set before it. Build hands the collected lists to a Mesh.
 */
#include "engine/drawing/assets/MeshBuilder.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace GantryEngine {

namespace {

constexpr Vector3 TO_LIGHT{-0.45F, 0.77F, -0.45F};
constexpr Color BRIGHT{1.08F, 1.05F, 1};
constexpr Color DARK{0.08F, 0.12F, 0.28F};
constexpr float EDGE = 0.76F;       // the cosine of 40 degrees
constexpr float SMALLEST = 1e-13F;  // of a triangle: four times the square of its area
// With these the rim of a plate looks equally wide on all sides from the battle's camera.
constexpr float RIM_RISE = 0.4F;   // how far it reaches above and below the plate, in widths of the rim
constexpr float RIM_BEVEL = 0.7F;  // how far it stays behind an edge that is cut off, in bevels

std::vector<Vector3> AtHeight(const std::vector<Vector2>& outline, float height) {
  std::vector<Vector3> edge;
  for (const Vector2 point : outline) edge.push_back({point.x, height, point.y});
  return edge;
}

// The mean of the corners, not the centre of the area: it lies nearer to the side where corners
// crowd.
Vector2 GetMiddle(const std::vector<Vector2>& outline) {
  Vector2 middle;
  for (const Vector2 point : outline) middle = middle + point / float(outline.size());
  return middle;
}

/// Moves every side of a clockwise outline inwards.
std::vector<Vector2> Inset(const std::vector<Vector2>& outline, float distance) {
  // A corner moves along the sum of its two inward normals, far enough to shift both sides by the
  // distance. With the normals (1, 0) and (0, -1) the sum is (1, -1) and its square 2, so the
  // corner moves by (distance, -distance). A negative distance moves the sides outwards.
  const std::size_t count = outline.size();
  const auto inwards = [](Vector2 from, Vector2 to) {
    const Vector2 along = to - from;
    // The lower bound gives a side without length a zero normal instead of dividing by zero.
    return Vector2{along.y, -along.x} / std::max(along.GetMagnitude(), 1e-6F);
  };
  std::vector<Vector2> result;
  for (std::size_t i = 0; i < count; ++i) {
    const Vector2 a = inwards(outline[(i + count - 1) % count], outline[i]);
    const Vector2 b = inwards(outline[i], outline[(i + 1) % count]);
    const Vector2 both = a + b;
    // The bound of 0.5 takes hold where the outline turns by more than about 139 degrees. It keeps
    // the shift within 2.83 distances, where a sharp tip would otherwise shoot far out.
    result.push_back(outline[i] + both * (2 * distance / std::max(both.GetSqrMagnitude(), 0.5F)));
  }
  return result;
}

/// Moves the profile of a lathe outwards. It is closed at the axis first, unless it is that of a ring. Less
/// than a line has no rim.
std::vector<Vector2> Grow(std::vector<Vector2> profile, float distance) {
  if (profile.size() < 2) return {};
  // The repeated end point of a ring would count as a side without length, so it is taken off for
  // the inset and put back afterwards.
  if (profile.front() == profile.back()) {
    profile.pop_back();
    profile = Inset(profile, distance);
    profile.push_back(profile.front());
    return profile;
  }
  // A profile that rises beside the axis runs anticlockwise, so here a positive inset moves it
  // outwards. The points (0.1, 0) and (0.14, 0.3) get the ends (0, 0) and (0, 0.3).
  if (profile.front().x > 0) profile.insert(profile.begin(), {0, profile.front().y});
  if (profile.back().x > 0) profile.push_back({0, profile.back().y});
  // Its mirror image makes it an outline, and keeps its ends on the axis.
  const std::size_t count = profile.size();
  // Those four points are followed by (-0.14, 0.3) and (-0.1, 0); the two ends are not doubled.
  // The resize below drops the mirrored half again.
  for (std::size_t i = count - 2; i > 0; --i) profile.push_back({-profile[i].x, profile[i].y});
  profile = Inset(profile, distance);
  profile.resize(count);
  return profile;
}

}  // namespace

Color32 MeshBuilder::Light(Vector3 normal) const {
  if (shining) return Color32::From(color);
  // Brings the cosine from -1..1 to 0..1: a face that looks straight up has 0.77 and gets a share
  // of 0.885.
  const float share = 0.5F + 0.5F * Vector3::Dot(normal, TO_LIGHT);
  Color lit = color * Color::Lerp(DARK, BRIGHT, share);
  lit.a = color.a;
  return Color32::From(lit);
}

void MeshBuilder::AddFace(std::vector<Corner> corners) {
  // A mirrored place turns the corners the other way round.
  const Vector3 x = place.MultiplyDirection(Vector3::right);
  const Vector3 y = place.MultiplyDirection(Vector3::up);
  const Vector3 z = place.MultiplyDirection(Vector3::forward);
  // The triple product of the axes is negative when the place mirrors an odd number of them.
  const bool mirrored = Vector3::Dot(Vector3::Cross(x, y), z) < 0;
  // A mirror and a rim both turn the face round, so together they leave the corners as they are.
  if (mirrored != (rim > 0)) std::ranges::reverse(corners);
  for (Corner& corner : corners) corner.position = place.MultiplyPoint(corner.position);

  if (std::size_t(part) >= parts.size()) parts.resize(part + 1);
  const auto first = std::uint32_t(vertices.size());
  Vector3 across;
  // The triangles fan out from corner 0, which must see the whole polygon. Their cross products
  // add up to the face's normal, in which larger triangles weigh more.
  for (std::uint32_t i = 2; i < corners.size(); ++i) {
    const Vector3 triangle = Vector3::Cross(corners[i - 1].position - corners[0].position,
                                            corners[i].position - corners[0].position);
    if (triangle.GetSqrMagnitude() < SMALLEST) continue;  // at the tip of a body two corners are one
    across += triangle;
    for (const std::uint32_t index : {first, first + i - 1, first + i}) parts[part].push_back(index);
  }
  // Faces share no vertices, so that an edge can be bright on one side and dark on the other.
  // Corners of skipped triangles are added too, because the indices count on them.
  for (const Corner& corner : corners) {
    vertices.push_back(corner.position);
    uvs.push_back(corner.uv);
    const Vector3 normal = corner.normal ? place.MultiplyDirection(*corner.normal) : across;
    colors.push_back(Light(normal.GetNormalized()));
  }
}

// Both edges need equally many points in the same clockwise order; then the quads look outwards.
// The last point is joined to the first.
void MeshBuilder::AddWall(const std::vector<Vector3>& lower, const std::vector<Vector3>& upper) {
  const std::size_t count = lower.size();
  for (std::size_t i = 0; i < count; ++i) {
    const std::size_t next = (i + 1) % count;
    AddFace({{lower[next], {0, 0}}, {upper[next], {0, 1}}, {upper[i], {1, 1}}, {lower[i], {1, 0}}});
  }
}

// A clockwise edge makes a lid that looks up; callers pass the edge backwards for one that looks
// down. Positions serve as texture coordinates, so one texture spans one unit of the body.
void MeshBuilder::AddLid(const std::vector<Vector3>& edge, Vector3 middle) {
  for (std::size_t i = 0; i < edge.size(); ++i) {
    const Vector3 a = edge[i];
    const Vector3 b = edge[(i + 1) % edge.size()];
    AddFace({{middle, {middle.x, middle.z}}, {a, {a.x, a.z}}, {b, {b.x, b.z}}});
  }
}

void MeshBuilder::AddPlateRim(const std::vector<Vector2>& outline, float low, float high) {
  const auto grown = Inset(outline, -rim);
  const Vector2 middle = GetMiddle(grown);
  // For a plate with height 0.2, bevel 0.05 and rim 0.02, `high` arrives as 0.165 and becomes
  // 0.173, while `low` goes from 0 to -0.008.
  low -= RIM_RISE * rim;
  high += RIM_RISE * rim;
  const auto lower = AtHeight(grown, low);
  const auto upper = AtHeight(grown, high);
  AddWall(lower, upper);
  AddLid(upper, {middle.x, high, middle.y});
  AddLid({lower.rbegin(), lower.rend()}, {middle.x, low, middle.y});
}

void MeshBuilder::AddPlate(const std::vector<Vector2>& outline, float height, float bevel, float crown) {
  if (rim > 0) return AddPlateRim(outline, 0, height - RIM_BEVEL * bevel);
  const Vector2 middle = GetMiddle(outline);
  const auto floor = AtHeight(outline, 0);
  const auto shoulder = AtHeight(outline, height - bevel);
  const auto top = AtHeight(Inset(outline, bevel), height);
  AddWall(floor, shoulder);
  // Without a bevel, shoulder and top are the same edge and the wall between them has no area.
  if (bevel > 0) AddWall(shoulder, top);
  AddLid(top, {middle.x, height + crown, middle.y});
  AddLid({floor.rbegin(), floor.rend()}, {middle.x, 0, middle.y});
}

void MeshBuilder::AddBox(Vector3 size, float bevel) {
  const float x = size.x / 2;
  const float z = size.z / 2;
  std::vector<Vector2> outline{{-x, z}, {x, z}, {x, -z}, {-x, -z}};
  // The bevel cuts the four upright edges too, which makes eight corners. It must not exceed half
  // the smallest side, or opposite edges pass each other.
  if (bevel > 0) {
    outline = {{-x, z - bevel}, {-x + bevel, z}, {x - bevel, z},   {x, z - bevel},
               {x, -z + bevel}, {x - bevel, -z}, {-x + bevel, -z}, {-x, -z + bevel}};
  }
  const float y = size.y / 2;
  if (rim > 0) return AddPlateRim(outline, RIM_BEVEL * bevel - y, y - RIM_BEVEL * bevel);
  const auto inner = Inset(outline, bevel);
  const auto bottom = AtHeight(inner, -y);
  const auto lower = AtHeight(outline, -y + bevel);
  const auto upper = AtHeight(outline, y - bevel);
  const auto top = AtHeight(inner, y);
  AddWall(lower, upper);
  if (bevel > 0) {
    AddWall(bottom, lower);
    AddWall(upper, top);
  }
  AddLid(top, {0, y, 0});
  AddLid({bottom.rbegin(), bottom.rend()}, {0, -y, 0});
}

void MeshBuilder::AddLathe(const std::vector<Vector2>& profile, int sides) {
  AddTurned(rim > 0 ? Grow(profile, rim) : profile, sides);
}

void MeshBuilder::AddTurned(const std::vector<Vector2>& profile, int sides) {
  // Gives the line's normal, which points away from the axis where the profile rises: the
  // direction (0, 1) becomes (1, 0).
  const auto slope = [&profile](std::size_t i) {  // of the line that ends at point i
    const Vector2 along = profile[i] - profile[i - 1];
    return Vector2{along.y, -along.x} / std::max(along.GetMagnitude(), 1e-6F);
  };
  // The sum may stay longer than 1, since AddFace normalises it before it paints the light.
  const auto smooth = [](Vector2 own, Vector2 neighbour) {
    return own.x * neighbour.x + own.y * neighbour.y > EDGE ? own + neighbour : own;
  };
  for (std::size_t i = 1; i < profile.size(); ++i) {
    const Vector2 own = slope(i);
    const Vector2 low = i > 1 ? smooth(own, slope(i - 1)) : own;
    const Vector2 high = i + 1 < profile.size() ? smooth(own, slope(i + 1)) : own;
    const float lowV = float(i - 1) / float(profile.size() - 1);
    const float highV = float(i) / float(profile.size() - 1);
    for (int side = 0; side < sides; ++side) {
      const auto corner = [&](int step, Vector2 point, Vector2 normal, float v) {
        // The last step is not wrapped to 0: it has the same position but u = 0 instead of 1, so
        // the texture goes round once without running backwards in the last band.
        const float turn = float(step) / float(sides);
        const float sin = std::sin(turn * 2 * std::numbers::pi_v<float>);
        const float cos = std::cos(turn * 2 * std::numbers::pi_v<float>);
        return Corner{{point.x * sin, point.y, point.x * cos},
                      {1 - turn, v},
                      Vector3{normal.x * sin, normal.y, normal.x * cos}};
      };
      AddFace({corner(side + 1, profile[i - 1], low, lowV), corner(side + 1, profile[i], high, highV),
               corner(side, profile[i], high, highV), corner(side, profile[i - 1], low, lowV)});
    }
  }
}

void MeshBuilder::AddBall(float radius, int sides) {
  std::vector<Vector2> profile;
  // 16 sides give 8 rings with bends of 22.5 degrees, which AddTurned smooths; 8 sides give bends
  // of 45 degrees, which stay edges. With a single ring both points would lie on the axis.
  const int rings = std::max(2, sides / 2);
  for (int i = 0; i <= rings; ++i) {
    const float angle = (float(i) / float(rings) - 0.5F) * std::numbers::pi_v<float>;
    profile.push_back({radius * std::cos(angle), radius * std::sin(angle)});
  }
  const Matrix ball = place;
  if (rim > 0) {  // equally wide on all sides, however the ball is scaled
    const auto grow = [this, radius](Vector3 axis) {
      // The rim is divided by the radius after scaling: radius 0.1, scale 2 and rim 0.02 give 1.1,
      // and so a radius of 0.22 instead of 0.2.
      return 1 + rim / (radius * place.MultiplyDirection(axis).GetMagnitude());
    };
    place = place * Matrix::Place({}, {}, {grow(Vector3::right), grow(Vector3::up), grow(Vector3::forward)});
  }
  AddTurned(profile, sides);
  place = ball;
}

void MeshBuilder::AddSquare(Vector2 size, float tiles) {
  const float x = size.x / 2;
  const float z = size.y / 2;
  // Keeps the tiles square: a size of 6 by 2 with 3 tiles gets 1 row.
  const float rows = tiles * size.y / size.x;
  AddFace(
      {{{-x, 0, -z}, {0, 0}}, {{-x, 0, z}, {0, rows}}, {{x, 0, z}, {tiles, rows}}, {{x, 0, -z}, {tiles, 0}}});
}

std::unique_ptr<Mesh> MeshBuilder::Build(std::string name) const {
  auto mesh = std::make_unique<Mesh>(std::move(name));
  mesh->SetVertices(vertices);
  mesh->SetUVs(uvs);
  mesh->SetColors(colors);
  // Part numbers that no body used are passed on as empty lists, so that later parts keep their
  // index.
  for (std::size_t i = 0; i < parts.size(); ++i) mesh->SetTriangles(parts[i], int(i));
  return mesh;
}

}  // namespace GantryEngine
