/*
 * A mesh document is a list of bodies, and each one adds a simple shape to a shared builder. The
 * builder's colour, shine, part and place apply to whatever is added next, so they are all set
 * anew before each body and nothing carries over from the last one. Errors on the way are thrown
 * again with the mesh's name and the body's number.
 */
#include "engine/drawing/MeshReader.h"

#include <charconv>
#include <nlohmann/json.hpp>

#include "base/Exceptions.h"
#include "engine/drawing/MeshBuilder.h"

namespace GantryEngine {

namespace {

Vector2 ReadVector2(const Json& value) { return {value.at(0), value.at(1)}; }
Vector3 ReadVector3(const Json& value) { return {value.at(0), value.at(1), value.at(2)}; }

// Only a missing key gives the default; an array that is too short throws.
Vector3 ReadVector3(const Json& body, const char* key, Vector3 absent) {
  return body.contains(key) ? ReadVector3(body[key]) : absent;
}

std::vector<Vector2> ReadLine(const Json& value) {
  std::vector<Vector2> line;
  for (const Json& point : value) line.push_back(ReadVector2(point));
  return line;
}

/// "#rrggbb" or "#rrggbbaa".
Color ReadColor(const std::string& text) {
  std::uint32_t number = 0;
  const char* const end = text.data() + text.size();
  const bool shape = (text.size() == 7 || text.size() == 9) && text[0] == '#';
  // Parsing stops at the first character that is no hex digit, so anything short of the end means
  // bad text. Eight digits at most always fit into 32 bits.
  if (!shape || std::from_chars(text.data() + 1, end, number, 16).ptr != end)
    throw Solvane::Exception("\"" + text + "\" is no colour");
  // Without alpha the colour is opaque: #ff8000 becomes 0xFF8000FF, from which the shifts take
  // 255, 128, 0 and 255.
  if (text.size() == 7) number = number << 8 | 0xFFU;
  const auto channel = [number](int shift) { return std::uint8_t(number >> shift & 0xFFU); };
  return Color32{channel(24), channel(16), channel(8), channel(0)}.ToColor();
}

void AddBody(MeshBuilder& builder, const Json& body) {
  const float bevel = body.value("bevel", 0.0F);
  const int sides = body.value("sides", 16);
  // The first key found decides, so a body with both a box and a ball is a box.
  if (body.contains("box")) {
    builder.AddBox(ReadVector3(body["box"]), bevel);
  } else if (body.contains("ball")) {
    builder.AddBall(body["ball"], sides);
  } else if (body.contains("turned")) {
    builder.AddTurned(ReadLine(body["turned"]), sides);
  } else if (body.contains("plate")) {
    builder.AddPlate(ReadLine(body["plate"]), body.at("height"), bevel, body.value("crown", 0.0F));
  } else if (body.contains("square")) {
    builder.AddSquare(ReadVector2(body["square"]), body.value("tiles", 1.0F));
  } else {
    throw Solvane::Exception("there is no box, ball, turned, plate or square");
  }
}

}  // namespace

std::unique_ptr<Mesh> ReadMesh(const Json& document, std::string name) {
  MeshBuilder builder;
  int number = 0;
  try {
    int lastPart = 0;
    // Bodies without a part share one after the highest that is named: parts 0 and 2 make it 3,
    // and with none named it is 0. This takes a pass of its own, as a later body may name a higher
    // part. Errors in this pass are reported as body 0.
    for (const Json& body : document.at("bodies")) lastPart = std::max(lastPart, body.value("part", -1) + 1);
    for (const Json& body : document.at("bodies")) {
      ++number;
      builder.color = ReadColor(body.value("color", "#ffffff"));
      builder.shining = body.value("shining", false);
      builder.part = body.value("part", lastPart);
      builder.place = Matrix::Place(ReadVector3(body, "at", Vector3::zero),
                                    Quaternion::Euler(ReadVector3(body, "turn", Vector3::zero)),
                                    ReadVector3(body, "scale", Vector3::one));
      AddBody(builder, body);
      if (body.value("mirror", false)) {
        // The mirror is applied after the body's own place, so it reflects across the mesh's x =
        // 0: a body at x = 2 gets a twin at x = -2.
        builder.place = Matrix::Place({}, {}, {-1, 1, 1}) * builder.place;
        AddBody(builder, body);
      }
    }
  } catch (const std::exception& error) {
    throw Solvane::Exception("Mesh " + name + ", body " + std::to_string(number) + ": " + error.what());
  }
  return builder.Build(std::move(name));
}

}  // namespace GantryEngine
