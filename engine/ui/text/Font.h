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
  /// A letter that is ready to be drawn.
  struct Glyph {
    Rect quad;  // in font sizes, from the point on the line where the letter starts; empty for blanks
    Rect area;  // in the texture
    Ref<Texture> texture;  // a page of the atlas
  };

  explicit Font(std::string name);
  ~Font() override;
  /// What is missing is logged and left out.
  static std::unique_ptr<Font> Read(const ResourceFile& file);

  /// The first file that has a character; the first of all when none has, or -1 without files.
  int FindFile(char32_t character) const;
  const FontFile& GetFile(int file) const { return *files[file]; }
  /// On the newest page of the atlas, drawn for a size in pixels.
  const Glyph& GetGlyph(int file, unsigned glyph, int pixels);

  /// Whether the font draws small letters as capitals.
  bool AllCapitals() const { return allCapitals; }

  // In font sizes.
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
