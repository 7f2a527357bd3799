#include "engine/ui/text/TextShape.h"

#include <algorithm>
#include <glib.h>
#include <linebreak.h>

#include "engine/ui/text/Font.h"
#include "engine/ui/text/FontFile.h"

namespace GantryEngine {

namespace {

constexpr char32_t INVISIBLE = 0x200B;

struct Characters {
  std::u32string values;
  std::vector<std::size_t> starts;  // of each in the text, and one more for its end
};

/// What is no UTF-8 reads as the sign for unknown characters, byte by byte.
Characters Decode(const std::string& text) {
  hb_buffer_t* const buffer = hb_buffer_create();
  hb_buffer_add_utf8(buffer, text.data(), int(text.size()), 0, int(text.size()));
  unsigned count = 0;
  const hb_glyph_info_t* const decoded = hb_buffer_get_glyph_infos(buffer, &count);
  Characters characters;
  for (unsigned i = 0; i < count; ++i) {
    characters.values.push_back(decoded[i].codepoint);
    characters.starts.push_back(decoded[i].cluster);
  }
  characters.starts.push_back(text.size());
  hb_buffer_destroy(buffer);
  return characters;
}

/// Signs that belong to the letter before them, whatever font that is from.
bool Follows(char32_t character) {
  return character == ' ' || character == INVISIBLE || (character >= 0x300 && character < 0x370) ||
         (character >= 0x200C && character <= 0x200F) || (character >= 0xFE00 && character <= 0xFE0F);
}

/// What libunibreak says behind each character. It ends the process at the halves of flags and at U+FFFF, so
/// it reads a letter in their place.
std::string FindBreaks(std::u32string characters) {
  static const bool ready = (init_linebreak(), true);
  (void)ready;
  for (char32_t& character : characters)
    if ((character >= 0x1F1E6 && character <= 0x1F1FF) || character == 0xFFFF) character = 'a';
  std::string breaks(characters.size(), LINEBREAK_NOBREAK);
  set_linebreaks_utf32(reinterpret_cast<const utf32_t*>(characters.data()), characters.size(), "",
                       breaks.data());
  return breaks;
}

/// Koreans write words apart, and read them best undivided.
bool InKoreanWord(char32_t before, char32_t after) {
  const auto korean = [](char32_t character) { return character >= 0xAC00 && character <= 0xD7A3; };
  return korean(before) && korean(after);
}

}  // namespace

TextShape::TextShape(const std::string& text, const Font& font) {
  Characters characters = Decode(text);
  std::u32string& values = characters.values;
  const std::string breaks = FindBreaks(values);
  for (char32_t& value : values) {
    if (value == '\t') value = ' ';
    if ((value < ' ' && value != '\n') || value == 0x7F) value = INVISIBLE;
    if (font.AllCapitals()) value = g_unichar_toupper(value);
  }

  // Letters that follow each other in one file are shaped together.
  std::size_t first = 0;
  int file = -1;
  for (std::size_t i = 0; i <= values.size(); ++i) {
    const bool ends = i == values.size() || values[i] == '\n';
    const int next = ends || (Follows(values[i]) && file >= 0) ? file : font.FindFile(values[i]);
    if (next != file || ends) {
      if (file >= 0 && first < i) Shape(values, first, i, file, font);
      first = i;
      file = next;
    }
    if (!ends || i == values.size()) continue;
    letters.push_back({.index = i, .blank = true, .endsLine = true});
    first = i + 1;
    file = -1;
  }

  std::size_t last = 0;
  for (Letter& letter : letters) {
    const std::size_t character = letter.index;
    letter.startsLine = character > 0 && character != last && breaks[character - 1] == LINEBREAK_ALLOWBREAK &&
                        !InKoreanWord(values[character - 1], values[character]);
    letter.index = characters.starts[character];
    last = character;
  }
}

void TextShape::Shape(const std::u32string& characters, std::size_t first, std::size_t end, int file,
                      const Font& font) {
  const FontFile& fontFile = font.GetFile(file);
  hb_buffer_t* const buffer = hb_buffer_create();
  hb_buffer_add_utf32(buffer, reinterpret_cast<const std::uint32_t*>(characters.data()),
                      int(characters.size()), unsigned(first), int(end - first));
  hb_buffer_guess_segment_properties(buffer);
  hb_shape(fontFile.GetShaper(), buffer, nullptr, 0);

  unsigned count = 0;
  const hb_glyph_info_t* const glyphs = hb_buffer_get_glyph_infos(buffer, &count);
  const hb_glyph_position_t* const places = hb_buffer_get_glyph_positions(buffer, &count);
  const float scale = 1 / fontFile.GetScale();
  for (unsigned i = 0; i < count; ++i) {
    const char32_t character = characters[glyphs[i].cluster];
    letters.push_back({.index = glyphs[i].cluster,
                       .file = file,
                       .glyph = glyphs[i].codepoint,
                       .advance = float(places[i].x_advance) * scale,
                       .offset = {float(places[i].x_offset) * scale, float(places[i].y_offset) * scale},
                       .blank = character == ' ' || character == INVISIBLE || character == 0x3000});
  }
  hb_buffer_destroy(buffer);
}

void TextShape::Break(float width) {
  if (width == broken) return;
  broken = width;
  lines.assign(1, {});
  float x = 0;
  std::size_t chance = 0;      // the last letter that may start a line
  float widthUntilChance = 0;  // of what would stay
  for (std::size_t i = 0; i < letters.size(); ++i) {
    const Letter& letter = letters[i];
    if (letter.endsLine) {
      lines.back().end = i;
      lines.push_back({.first = i + 1, .end = i + 1});
      x = 0;
      continue;
    }
    if (letter.startsLine) {
      chance = i;
      widthUntilChance = lines.back().width;
    }
    x += letter.advance;
    if (letter.blank) continue;
    // Sizes that were worked out from this very text may have been rounded.
    constexpr float rounding = 0.001F;
    if (width > 0 && x > width + rounding && chance > lines.back().first) {
      lines.back().end = chance;
      lines.back().width = widthUntilChance;
      lines.push_back({.first = chance});
      x = 0;
      i = chance - 1;
      continue;
    }
    lines.back().width = x;
  }
  lines.back().end = letters.size();
}

float TextShape::GetWidth() const { return std::ranges::max_element(lines, {}, &Line::width)->width; }

}  // namespace GantryEngine
