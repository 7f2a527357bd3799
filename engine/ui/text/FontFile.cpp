/*
 * Opens one font file with two libraries: HarfBuzz looks up characters and gives metrics, FreeType
 * rasterises. Has, GetShaper, GetScale and Draw all go through GetOpen, which opens the file on
 * first use and keeps the result. FindFontFile turns a name into the path that a FontFile is made
 * with.
 */
#include "engine/ui/text/FontFile.h"

#include <ft2build.h>
#include <map>
#include FT_FREETYPE_H

#include "engine/scene/Log.h"

namespace GantryEngine {

namespace {

FT_Library GetFreeType() {
  static const FT_Library library = [] {
    FT_Library made = nullptr;
    FT_Init_FreeType(&made);
    return made;
  }();
  return library;
}

}  // namespace

template <class T, void (*DESTROY)(T*)>
struct HarfBuzzDeleter {
  void operator()(T* object) const { DESTROY(object); }
};

// HarfBuzz counts references: the font holds on to its face and the face to its content, so each
// pointer here gives up only its own share. The FreeType face has no such pointer and is closed by
// hand.
struct FontFile::Open {
  std::unique_ptr<hb_blob_t, HarfBuzzDeleter<hb_blob_t, hb_blob_destroy>> content;
  std::unique_ptr<hb_face_t, HarfBuzzDeleter<hb_face_t, hb_face_destroy>> face;
  std::unique_ptr<hb_font_t, HarfBuzzDeleter<hb_font_t, hb_font_destroy>> shaper;
  FT_Face drawer = nullptr;  // null when the file cannot be read

  ~Open() {
    if (drawer != nullptr) FT_Done_Face(drawer);
  }
};

FontFile::FontFile(std::filesystem::path file, int index) : file(std::move(file)), index(index) {}
FontFile::~FontFile() = default;

const FontFile::Open& FontFile::GetOpen() const {
  // A failed opening is kept as well, so its error is logged once. HarfBuzz answers failure with
  // empty objects instead of null, so the shaper can still be asked.
  if (open != nullptr) return *open;
  open = std::make_unique<Open>();
  open->content.reset(hb_blob_create_from_file(file.c_str()));
  open->face.reset(hb_face_create(open->content.get(), unsigned(index)));
  open->shaper.reset(hb_font_create(open->face.get()));
  if (FT_New_Face(GetFreeType(), file.c_str(), index, &open->drawer) != 0) open->drawer = nullptr;
  // FreeType also draws web fonts and others in which HarfBuzz finds no letters.
  if (open->drawer == nullptr || hb_face_get_glyph_count(open->face.get()) == 0)
    GetLog().Error(file.string() + " cannot be read as a TrueType or OpenType font");
  return *open;
}

bool FontFile::Has(char32_t character) const {
  hb_codepoint_t glyph = 0;
  return hb_font_get_nominal_glyph(GetShaper(), character, &glyph) != 0;
}

hb_font_t* FontFile::GetShaper() const { return GetOpen().shaper.get(); }

float FontFile::GetScale() const { return float(hb_face_get_upem(GetOpen().face.get())); }

FontFile::Drawn FontFile::Draw(unsigned glyph, int pixels) const {
  const FT_Face drawer = GetOpen().drawer;
  // Not fitted to the pixels: letters move, turn and grow with their nodes.
  if (drawer == nullptr || FT_Set_Pixel_Sizes(drawer, 0, FT_UInt(pixels)) != 0 ||
      FT_Load_Glyph(drawer, glyph, FT_LOAD_RENDER | FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0)
    return {};
  // The bitmap belongs to the face and is overwritten by the next glyph loaded, so its pixels are
  // copied out below.
  const FT_Bitmap& bitmap = drawer->glyph->bitmap;
  const int width = int(bitmap.width);
  const int height = int(bitmap.rows);
  if (width == 0 || height == 0) return {};

  // The border adds a pixel on each side, so the corner moves one left and one down. A bitmap of
  // 10 x 12 with left 1 and top 12 becomes a picture of 12 x 14 with its corner at (0, -1).
  Drawn drawn{Picture(width + 2, height + 2),
              {float(drawer->glyph->bitmap_left - 1), float(drawer->glyph->bitmap_top - height - 1)}};
  // The bitmap's rows run downwards and the picture's upwards, so row 0 lands in row height and
  // the last one in row 1. The factor copies the coverage into all four bytes: 0x80 becomes
  // 0x80808080.
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x)
      drawn.picture.At(x + 1, height - y) = bitmap.buffer[y * bitmap.pitch + x] * 0x01010101U;
  return drawn;
}

std::filesystem::path FindFontFile(const std::string& name, const std::filesystem::path& folder) {
  if (std::filesystem::exists(folder / name)) return folder / name;
  // The system's folders are searched once, at the first name that is not in the given folder. A
  // place that does not exist yields no entries, thanks to the error code, and of equal names the
  // first one found stays.
  static const auto known = [] {
    std::map<std::string, std::filesystem::path> found;
    for (const char* const place : {"/usr/share/fonts", "/system/fonts", "/System/Library/Fonts"}) {
      std::error_code missing;
      for (const auto& entry : std::filesystem::recursive_directory_iterator(
               place, std::filesystem::directory_options::skip_permission_denied, missing))
        found.try_emplace(entry.path().filename(), entry.path());
    }
    return found;
  }();
  const auto place = known.find(name);
  return place == known.end() ? std::filesystem::path() : place->second;
}

}  // namespace GantryEngine
