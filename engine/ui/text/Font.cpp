/*
 * Reads a font resource into an ordered list of font files and caches the glyphs rasterised from
 * them. A caller asks FindFile which file has a character, then hands that index to GetGlyph with
 * a glyph number and a size in pixels. FontFile draws the picture and the shared atlas stores it.
 * Measures are kept in em, so layout does not depend on the raster size.
 */
#include "engine/ui/text/Font.h"

#include <nlohmann/json.hpp>

#include "engine/registry/Class.h"
#include "engine/registry/Json.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Log.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/text/FontFile.h"

namespace GantryEngine {

Font::Font(std::string name) : name(std::move(name)) {}
Font::~Font() = default;

std::unique_ptr<Font> Font::Read(const ResourceFile& resource) {
  auto font = std::make_unique<Font>(resource.GetName());
  const auto document = ParseJson(resource.ReadText());
  font->allCapitals = document.value("capitals", false);
  for (const std::string entry : document.at("files")) {
    // "NotoSansCJK-Bold.ttc:0" splits into the file name and font 0. Without a colon, substr takes
    // the whole entry and the index is 0.
    const auto colon = entry.rfind(':');
    const std::string file = entry.substr(0, colon);
    const auto path = FindFontFile(file, resource.file.parent_path());
    if (path.empty())
      GetLog().Error(resource.path + ".font: there is no font file " + file);
    else
      font->files.push_back(std::make_unique<FontFile>(
          path, colon == std::string::npos ? 0 : std::stoi(entry.substr(colon + 1))));
  }
  if (font->files.empty()) return font;

  hb_font_extents_t extents{};
  const FontFile& first = *font->files.front();
  if (hb_font_get_h_extents(first.GetShaper(), &extents) != 0) {
    font->ascent = float(extents.ascender) / first.GetScale();
    // HarfBuzz gives the descender as a negative number, so subtracting it adds: 1000, -300 and no
    // gap at scale 1000 make 1.3 em.
    font->lineHeight = float(extents.ascender - extents.descender + extents.line_gap) / first.GetScale();
  }
  return font;
}

int Font::FindFile(char32_t character) const {
  for (std::size_t i = 0; i < files.size(); ++i)
    if (files[i]->Has(character)) return int(i);
  return files.empty() ? -1 : 0;
}

const Font::Glyph& Font::GetGlyph(int file, unsigned glyph, int pixels) {
  // The file starts at bit 48 and the pixels at bit 32, so pixels must stay below 65536. The file
  // must be a real index, not the -1 of FindFile.
  const std::uint64_t key = std::uint64_t(file) << 48 | std::uint64_t(pixels) << 32 | glyph;
  const auto [place, fresh] = glyphs.try_emplace(key);
  Glyph& letter = place->second;
  const bool blank = letter.quad.width == 0;
  // A blank needs no texture and stays cached. Any other glyph counts only while it is on the
  // newest page, else it is drawn again there.
  if (!fresh && (blank || letter.texture == GetAtlas().GetPage().get())) return letter;

  const FontFile::Drawn drawn = files[file]->Draw(glyph, pixels);
  if (drawn.picture.width == 0) return letter;
  const Atlas::Place drawnPlace = GetAtlas().Add(drawn.picture);
  const float size = 1 / float(pixels);
  letter = {{drawn.corner.x * size, drawn.corner.y * size, float(drawn.picture.width) * size,
             float(drawn.picture.height) * size},
            drawnPlace.area,
            drawnPlace.texture.get()};
  return letter;
}

void Font::Describe(Class<Font>& c) { c.Name("GantryEngine.Font"); }

}  // namespace GantryEngine
