/*
 * Turns the JSON description of a mesh into calls of a MeshBuilder. ReadMesh first finds the
 * number of the last part, then checks the keys of a body, sets the builder and adds the body, a
 * second time as its rim if it has one. One builder serves the whole document, so its settings
 * have to be renewed for the next body. Errors on the way, those of the JSON library included,
 * leave as one kind of exception with the mesh's name and the body's number.
 */
#include "engine/drawing/assets/MeshReader.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "base/Exceptions.h"
#include "engine/drawing/assets/MeshBuilder.h"
#include "engine/math/ColorText.h"

namespace GantryEngine {

namespace {

constexpr Color INK{0x14 / 255.0F, 0x11 / 255.0F, 0x2B / 255.0F};
// ReadMesh refuses other keys, so that a misspelt one is reported instead of ignored. A key that
// is newly read below has to be listed here as well.
constexpr std::string_view BODY_KEYS[] = {"box",   "ball",   "turned", "plate",   "square", "bevel",
                                          "sides", "height", "crown",  "tiles",   "at",     "turn",
                                          "scale", "mirror", "color",  "shining", "part",   "rim"};

// A missing coordinate or one that is no number throws, and ReadMesh adds which body it was;
// surplus coordinates are ignored.
Vector2 ReadVector2(const Json& value) { return {value.at(0), value.at(1)}; }
Vector3 ReadVector3(const Json& value) { return {value.at(0), value.at(1), value.at(2)}; }

Vector3 ReadVector3(const Json& body, const char* key, Vector3 absent) {
  return body.contains(key) ? ReadVector3(body[key]) : absent;
}

std::vector<Vector2> ReadLine(const Json& value) {
  std::vector<Vector2> line;
  for (const Json& point : value) line.push_back(ReadVector2(point));
  return line;
}

// The first shape found in this order is built, and further shapes in the same body are ignored. A
// plate must state its height; the other values read beside a shape have defaults.
void AddBody(MeshBuilder& builder, const Json& body) {
  const float bevel = body.value("bevel", 0.0F);
  const int sides = body.value("sides", 16);
  if (body.contains("box")) {
    builder.AddBox(ReadVector3(body["box"]), bevel);
  } else if (body.contains("ball")) {
    builder.AddBall(body["ball"], sides);
  } else if (body.contains("turned")) {
    builder.AddLathe(ReadLine(body["turned"]), sides);
  } else if (body.contains("plate")) {
    builder.AddPlate(ReadLine(body["plate"]), body.at("height"), bevel, body.value("crown", 0.0F));
  } else if (body.contains("square")) {
    builder.AddSquare(ReadVector2(body["square"]), body.value("tiles", 1.0F));
  } else {
    throw Solvane::Exception("there is no box, ball, turned, plate or square");
  }
}

void AddPlacedBody(MeshBuilder& builder, const Json& body) {
  builder.place = Matrix::Place(ReadVector3(body, "at", Vector3::zero),
                                Quaternion::Euler(ReadVector3(body, "turn", Vector3::zero)),
                                ReadVector3(body, "scale", Vector3::one));
  AddBody(builder, body);
  if (body.value("mirror", false)) {
    // The mirror is applied after the place, so a body at (0.5, 0.1, -0.2) gets its counterpart at
    // (-0.5, 0.1, -0.2). AddFace notices the mirrored place and turns the corners back.
    builder.place = Matrix::Place({}, {}, {-1, 1, 1}) * builder.place;
    AddBody(builder, body);
  }
}

}  // namespace

std::unique_ptr<Mesh> ReadMesh(const Json& document, std::string name) {
  MeshBuilder builder;
  int number = 0;
  try {
    int lastPart = 0;
    // Has to run before any body is added, as the first may already need the result. If the
    // highest stated part is 1, the last part is 2; if none is stated, it is 0.
    for (const Json& body : document.at("bodies")) lastPart = std::max(lastPart, body.value("part", -1) + 1);
    for (const Json& body : document.at("bodies")) {
      ++number;
      for (const auto& [key, value] : body.items())
        if (std::ranges::find(BODY_KEYS, key) == std::end(BODY_KEYS))
          throw Solvane::Exception("there is no key " + key);
      const std::string colorText = body.value("color", "#FFF");
      const auto color = ReadColor(colorText);
      if (!color) throw Solvane::Exception(colorText + " is no colour");
      builder.color = *color;
      builder.shining = body.value("shining", false);
      builder.part = body.value("part", lastPart);
      // The builder uses the part as an index into its lists.
      if (builder.part < 0) throw Solvane::Exception("parts are counted from 0");
      // Otherwise the rim of the body before would turn this one into a rim too.
      builder.rim = 0;
      AddPlacedBody(builder, body);
      if (body.contains("rim")) {
        builder.color = INK;
        builder.shining = true;
        builder.part = lastPart;
        builder.rim = body["rim"];
        AddPlacedBody(builder, body);
      }
    }
  } catch (const std::exception& error) {
    // Bodies are counted from 1; a 0 means that reading failed before the first was begun.
    throw Solvane::Exception("Mesh " + name + ", body " + std::to_string(number) + ": " + error.what());
  }
  return builder.Build(std::move(name));
}

}  // namespace GantryEngine
