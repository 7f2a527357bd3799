#pragma once

#include <filesystem>
#include <hb.h>
#include <memory>
#include <string>

#include "engine/drawing/assets/Picture.h"

struct FT_FaceRec_;

namespace GantryEngine {

/// One font in a file. It is opened when it is first needed: the larger ones have tens of thousands of
/// letters.
class FontFile {
public:
  struct Drawn {
    Picture picture;
    Vector2 corner;  // of the picture, lower left, in pixels from the pen position
  };

  FontFile(std::filesystem::path file, int index);
  ~FontFile();

  bool Has(char32_t character) const;
  /// The HarfBuzz font; its metrics are in GetScale() units per em.
  hb_font_t* GetShaper() const;
  float GetScale() const;
  /// Rasterises a glyph in white with a transparent border; empty for blanks.
  Drawn Draw(unsigned glyph, int pixels) const;

private:
  struct Open;
  const Open& GetOpen() const;

  std::filesystem::path file;
  int index;
  mutable std::unique_ptr<Open> open;
};

/// Finds a font file by name, in a folder or among the system's fonts. Empty when there is none.
std::filesystem::path FindFontFile(const std::string& name, const std::filesystem::path& folder);

}  // namespace GantryEngine
