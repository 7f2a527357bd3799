/*
 * Turns a picture file into a sprite: Read picks density and border, and the constructor puts the
 * picture into the shared atlas and keeps its place there.
 */
#include "engine/ui/Sprite.h"

#include <cstdio>

#include "engine/registry/Class.h"
#include "engine/resources/Resources.h"

namespace GantryEngine {

Sprite::Sprite(std::string name, const Picture& picture, float density, Vector4 border)
    : name(std::move(name)),
      place(GetAtlas().Add(picture)),
      size{float(picture.width) / density, float(picture.height) / density},
      border(border) {}

std::unique_ptr<Sprite> Sprite::Read(const ResourceFile& file, float density) {
  const std::string path = file.file.string();
  Vector4 border;
  if (path.ends_with(".svg")) {
    constexpr std::string_view key = "data-border=\"";
    const std::string text = file.ReadText();
    // Without the attribute the border keeps its default.
    if (const auto found = text.find(key); found != std::string::npos) {
      const char* const numbers = text.c_str() + found + key.size();
      if (std::sscanf(numbers, "%f %f %f %f", &border.x, &border.y, &border.z, &border.w) != 4)
        throw Solvane::FormatException(path + ": data-border needs four numbers");
    }
  } else {
    density = 1;
  }
  // Loading and size share one density, so it cancels out: an SVG 128 pixels wide at density 2
  // measures 64 canvas units.
  return std::make_unique<Sprite>(file.GetName(), Picture::Load(path, density), density, border);
}

void Sprite::Describe(Class<Sprite>& c) { c.Name("GantryEngine.Sprite"); }

}  // namespace GantryEngine
