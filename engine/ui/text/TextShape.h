#pragma once

#include <string>
#include <vector>

#include "engine/math/Vector.h"

namespace GantryEngine {

class Font;

/// A text shaped into glyphs and broken into lines. All measures are in em, so they hold for every font size.
/// Right-to-left runs are in visual order within a line.
class TextShape {
public:
  struct Letter {
    std::size_t index = 0;  // of its first byte in the text
    int file = 0;
    unsigned glyph = 0;
    float advance = 0;
    Vector2 offset = {};
    bool blank = false;
    bool startsLine = false;  // the line before it may end here
    bool endsLine = false;    // the end of a paragraph, which is no letter itself
  };
  struct Line {
    std::size_t first = 0, end = 0;  // letters
    float width = 0;                 // without the blanks at its end
  };

  TextShape() = default;
  TextShape(const std::string& text, const Font& font);

  /// Breaks the text into lines of a width; 0 breaks only at the ends of paragraphs.
  void Break(float width);

  const std::vector<Letter>& GetLetters() const { return letters; }
  /// The lines; there is always at least one.
  const std::vector<Line>& GetLines() const { return lines; }
  /// The width of the longest line.
  float GetWidth() const;

private:
  void Shape(const std::u32string& characters, std::size_t first, std::size_t end, int file,
             const Font& font);

  std::vector<Letter> letters;
  std::vector<Line> lines{{}};
  float broken = -1;  // the width that the lines were broken for
};

}  // namespace GantryEngine
