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
    Vector2 corner;  // its lower left, in pixels from the point on the line where the letter starts
  };

  FontFile(std::filesystem::path file, int index);
  ~FontFile();

  bool Has(char32_t character) const;
  /// For HarfBuzz; its measures are in GetScale() units a font size.
  hb_font_t* GetShaper() const;
  float GetScale() const;
  /// White, with a transparent edge; empty for blanks.
  Drawn Draw(unsigned glyph, int pixels) const;

private:
  struct Open;
  const Open& GetOpen() const;

  std::filesystem::path file;
  int index;
  mutable std::unique_ptr<Open> open;
};

/// A font file by its name, beside another file or among the fonts of the system. Empty when there is none.
std::filesystem::path FindFontFile(const std::string& name, const std::filesystem::path& folder);

}  // namespace GantryEngine
