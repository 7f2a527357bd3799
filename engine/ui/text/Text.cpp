/*
 * Lays out a string in its rectangle, builds the quads of its letters and converts between text
 * indices and caret positions. Setters only mark things as outdated; GetShape shapes the letters
 * again when they are next needed, and Arrange then settles the size and the lines. The shape and
 * the size are shared working state: Fits and GetContentSize break the same shape at other widths,
 * so whatever reads lines must call Arrange first, as BuildMesh, GetCaret and GetIndexAt do.
 */
#include "engine/ui/text/Text.h"

#include <algorithm>
#include <cmath>

#include "engine/registry/Class.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/MeshEffect.h"

namespace GantryEngine {

// --- What others set ---

void Text::SetText(std::string value) {
  if (text == value) return;
  text = std::move(value);
  Invalidate(true);
}

void Text::SetFont(Ref<Font> value) {
  if (font == value) return;
  font = value;
  Invalidate(true);
}

void Text::SetFontSize(float value) {
  if (fontSize == value) return;
  fontSize = value;
  // The shape is measured in em, so a new size needs new lines but no new shaping.
  Invalidate(false);
}

void Text::SetSmallestSize(float value) {
  smallestSize = value;
  Invalidate(false);
}

void Text::SetAlignment(Alignment value) {
  alignment = value;
  // Alignment only shifts finished lines in GetStart. The content size stays the same, so the
  // layout is left alone.
  Rebuild();
}

void Text::SetWraps(bool value) {
  wraps = value;
  Invalidate(false);
}

void Text::Invalidate(bool letters) {
  if (letters) shaped = false;
  if (RectTransform* rect = RectTransform::From(&GetTransform())) rect->InvalidateLayout();
  Rebuild();
}

// --- Lines ---

Font* Text::FindFont() { return font ? font.Get() : GetCanvases().GetDefaultFont(); }

TextShape& Text::GetShape() {
  // The flag is set even if no font is found; the empty shape then stands until Invalidate(true).
  if (std::exchange(shaped, true)) return shape;
  const Font* found = FindFont();
  shape = found == nullptr ? TextShape() : TextShape(text, *found);
  return shape;
}

float Text::GetLineHeightInEm() {
  const Font* found = FindFont();
  return found == nullptr ? 1 : found->GetLineHeight();
}

float Text::GetDescentInEm() {
  const Font* found = FindFont();
  return found == nullptr ? 0 : found->GetLineHeight() - found->GetAscent();
}

bool Text::Fits(float tried) {
  constexpr float rounding = 0.01F;
  const Vector2 room = GetRectTransform().GetSize();
  // The width goes in as em: 300 units at size 30 leave 10 em per line. 0 means no wrapping. The
  // shape stays broken for the tried size, which is why Arrange breaks it once more at the end.
  shape.Break(wraps ? room.x / tried : 0);
  return shape.GetWidth() * tried <= room.x + rounding &&
         GetLineHeightInEm() * tried * float(shape.GetLines().size()) <= room.y + rounding;
}

TextShape& Text::Arrange() {
  GetShape();
  size = std::max(fontSize, 1.0F);
  if (smallestSize > 0 && smallestSize < size && !Fits(size)) {
    // Halves the range until it is at most 0.5 wide: from 20 to 40 that takes six tries. The
    // result is the lower end, which has passed Fits unless it is still the smallest size, which
    // is taken untested.
    float low = smallestSize;
    float high = size;
    while (high - low > 0.5F) (Fits((low + high) / 2) ? low : high) = (low + high) / 2;
    size = low;
  }
  shape.Break(wraps ? GetRectTransform().GetSize().x / size : 0);
  return shape;
}

float Text::GetContentSize(Axis axis) {
  const float full = std::max(fontSize, 1.0F);
  TextShape& letters = GetShape();
  // Measured at the full font size, not the shrunken one. The width ignores wrapping, while the
  // height depends on the rectangle's present width, so that must be settled first.
  letters.Break(wraps && axis == Axis::Vertical ? GetRectTransform().GetSize().x / full : 0);
  return full * (axis == Axis::Horizontal ? letters.GetWidth()
                                          : GetLineHeightInEm() * float(letters.GetLines().size()));
}

float Text::GetLineHeight() {
  Arrange();
  return GetLineHeightInEm() * size;
}

Vector2 Text::GetStart(std::size_t line) {
  const Rect room = GetRectTransform().GetRect();
  const float height = GetLineHeightInEm() * size;
  const auto count = float(shape.GetLines().size());
  // With a room from 0 to 100, two lines of height 20, a descent of 5 and a vertical part of 0.5,
  // the top is at 70 and the first baseline at 70 - 20 + 5 = 55.
  const float top = room.GetYMax() - (room.height - height * count) * VerticalPart(alignment);
  return {room.x + (room.width - shape.GetLines()[line].width * size) * HorizontalPart(alignment),
          top - height * float(line + 1) + GetDescentInEm() * size};
}

// --- Letters ---

void Text::BuildMesh(CanvasMesh& built) {
  Arrange();
  Font* const used = FindFont();
  if (used == nullptr) return;
  // Letters are rasterised at their size on the canvas. The upper limit also keeps the size within
  // its 16 bits of the glyph key in Font.
  const int pixels = std::clamp(int(std::lround(size * GetCanvases().GetPixelsPerUnit())), 1, 400);
  // A page may become full on the way; then all letters go to the next one.
  for (int attempt = 0; attempt < 2; ++attempt) {
    // Must be fetched before the letters, as AddLetters takes only those that lie on this page: a
    // mesh has one texture.
    texture = GetAtlas().GetPage();
    built.vertices.clear();
    built.indices.clear();
    if (AddLetters(built, *used, pixels)) return;
  }
}

bool Text::AddLetters(CanvasMesh& built, Font& used, int pixels) {
  const Color32 color = Color32::From(GetColor());
  const auto& letters = shape.GetLetters();
  // A letter on another page does not end the loop. The rest are still requested, so they are
  // already on the new page when the second attempt begins.
  bool complete = true;
  for (std::size_t line = 0; line < shape.GetLines().size(); ++line) {
    Vector2 pen = GetStart(line);
    for (std::size_t i = shape.GetLines()[line].first; i < shape.GetLines()[line].end; ++i) {
      const Font::Glyph& letter = used.GetGlyph(letters[i].file, letters[i].glyph, pixels);
      const Vector2 corner = pen + (letters[i].offset + Vector2{letter.quad.x, letter.quad.y}) * size;
      // The pen moves on before blanks are skipped, or spaces would take up no room.
      pen.x += letters[i].advance * size;
      if (letter.quad.width == 0) continue;
      if (letter.texture == texture.get())
        AddQuad(built, {corner.x, corner.y, letter.quad.width * size, letter.quad.height * size}, letter.area,
                color);
      else
        complete = false;
    }
  }
  return complete;
}

// --- Carets ---

std::size_t Text::GetIndex(std::size_t letter) const {
  return letter < shape.GetLetters().size() ? shape.GetLetters()[letter].index : text.size();
}

Vector2 Text::GetCaret(std::size_t index) {
  const auto& lines = Arrange().GetLines();
  // Finds the last line that starts at or before the index. With lines starting at 0 and 6, index
  // 6 belongs to the second, so a caret at a wrap stands at the start of the next line.
  std::size_t line = 0;
  while (line + 1 < lines.size() && GetIndex(lines[line + 1].first) <= index) ++line;
  Vector2 caret = GetStart(line);
  for (std::size_t i = lines[line].first; i < lines[line].end && GetIndex(i) < index; ++i)
    caret.x += shape.GetLetters()[i].advance * size;
  // GetStart gives the baseline; the caret's position is the bottom of the line.
  caret.y -= GetDescentInEm() * size;
  return caret;
}

std::size_t Text::GetIndexAt(Vector2 point) {
  const auto& lines = Arrange().GetLines();
  // Compares with the bottom of each line, so a point above the text falls into the first line and
  // one below it into the last.
  std::size_t line = 0;
  while (line + 1 < lines.size() && point.y < GetStart(line).y - GetDescentInEm() * size) ++line;
  const auto [first, end, width] = lines[line];
  float x = GetStart(line).x;
  for (std::size_t i = first; i < end; ++i) {
    const float next = x + shape.GetLetters()[i].advance * size;
    // The middle of a letter decides: for one from 10 to 20, 14 gives the place before it and 16
    // the place behind it.
    if (point.x < (x + next) / 2) return GetIndex(i);
    x = next;
  }
  // Where a paragraph goes on in the next line, the place behind the last letter is already there.
  const bool goesOn = line + 1 < lines.size() && lines[line + 1].first == end;
  return GetIndex(goesOn && end > first ? end - 1 : end);
}

std::size_t Text::GetNeighbour(std::size_t index, int direction) {
  // Looks at the letters' own indices instead of adding 1, as a letter may span several bytes.
  // With letters at 0, 1 and 3, the neighbours of 1 are 0 and 3. Minimum and maximum make the
  // order of the letters irrelevant, and the ends of the text are the limits.
  std::size_t before = 0;
  std::size_t after = text.size();
  for (const TextShape::Letter& letter : GetShape().GetLetters()) {
    if (letter.index < index) before = std::max(before, letter.index);
    if (letter.index > index) after = std::min(after, letter.index);
  }
  return direction < 0 ? before : after;
}

void Text::Describe(Class<Text>& c) {
  c.Name("GantryEngine.Text").Extends<Graphic>();
  c.Property<&Text::GetText, &Text::SetText>("text").Authored();
  c.Property<&Text::GetFont, &Text::SetFont>("font").Authored();
  c.Property<&Text::GetFontSize, &Text::SetFontSize>("fontSize").Authored();
  c.Property<&Text::GetSmallestSize, &Text::SetSmallestSize>("smallestSize").Authored();
  c.Property<&Text::GetAlignment, &Text::SetAlignment>("alignment").Authored();
  c.Property<&Text::Wraps, &Text::SetWraps>("wraps").Authored();
}

}  // namespace GantryEngine
