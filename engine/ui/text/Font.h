#pragma once

// The letters of texts. A font is a resource, "Fonts/Text.font":
//
//   {"files": ["NotoSans-Bold.ttf", "NotoSansCJK-Bold.ttc:0"]}
//
// Each file helps out where those before it lack a letter. They stand beside it or among the fonts of the
// system; a number chooses one of several fonts in a file. With "capitals": true, every text is drawn in
// capital letters.

#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/drawing/assets/Texture.h"

namespace GantryEngine {

class FontFile;
struct ResourceFile;

class Font final : public Object {
public:
  /// A rasterised glyph.
  struct Glyph {
    Rect quad;             // in em, from the pen position; empty for blanks
    Rect area;             // in the texture
    Ref<Texture> texture;  // a page of the atlas
  };

  explicit Font(std::string name);
  ~Font() override;
  /// Reads a font resource. Missing font files are logged and skipped.
  static std::unique_ptr<Font> Read(const ResourceFile& file);

  /// The index of the first file that has a character; 0 when none has it, -1 without files.
  int FindFile(char32_t character) const;
  const FontFile& GetFile(int file) const { return *files[file]; }
  /// A glyph at a size in pixels, rasterised into the newest atlas page if it is not there yet.
  const Glyph& GetGlyph(int file, unsigned glyph, int pixels);

  /// Whether the font draws small letters as capitals.
  bool AllCapitals() const { return allCapitals; }

  // Vertical metrics, in em.
  float GetAscent() const { return ascent; }
  float GetLineHeight() const { return lineHeight; }

  std::string ToString() const override { return name; }
  static void Describe(Class<Font>& c);

private:
  std::string name;
  std::vector<std::unique_ptr<FontFile>> files;
  std::unordered_map<std::uint64_t, Glyph> glyphs;
  float ascent = 1;
  float lineHeight = 1.2F;
  bool allCapitals = false;
};

}  // namespace GantryEngine
