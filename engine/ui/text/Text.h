#pragma once

#include <string>

#include "engine/ui/Alignment.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/text/Font.h"
#include "engine/ui/text/TextShape.h"

namespace GantryEngine {

/// Plain text without markup. Lines break at "\n" and, with `wraps`, at the rectangle's edge; what does not
/// fit overflows.
class Text final : public Graphic, public LayoutContent {
public:
  const std::string& GetText() const { return text; }
  void SetText(std::string value);
  Ref<Font> GetFont() const { return font; }
  /// Sets the font; none selects the default, "Fonts/Text".
  void SetFont(Ref<Font> value);
  /// The font size in canvas units.
  float GetFontSize() const { return fontSize; }
  void SetFontSize(float value);
  /// The smallest font size to which the text shrinks in order to fit; 0 turns shrinking off.
  float GetSmallestSize() const { return smallestSize; }
  void SetSmallestSize(float value);
  Alignment GetAlignment() const { return alignment; }
  void SetAlignment(Alignment value);
  bool Wraps() const { return wraps; }
  void SetWraps(bool value);

  /// The text's preferred size; the height is that for its current width.
  float GetContentSize(Axis axis) override;

  // For text inputs. Indices count the text's bytes and never stand inside a letter.

  /// The lower end of the caret before a letter, in the space of the node.
  Vector2 GetCaret(std::size_t index);
  /// The line height at the font size in use, in canvas units.
  float GetLineHeight();
  std::size_t GetIndexAt(Vector2 point);
  /// The index of the previous (-1) or next (1) letter, clamped to the text.
  std::size_t GetNeighbour(std::size_t index, int direction);

  static void Describe(Class<Text>& c);

protected:
  void BuildMesh(CanvasMesh& built) override;
  Ref<Texture> GetTexture() const override { return texture.get(); }

private:
  /// Invalidates the line breaks, and with `letters` the shaping too.
  void Invalidate(bool letters);
  /// The font in use; null when there is none, which was logged.
  Font* FindFont();
  /// The shaped text, computed on demand.
  TextShape& GetShape();
  /// Chooses the size and breaks the lines for the rectangle as it is.
  TextShape& Arrange();
  bool Fits(float size);
  /// The line height and the descent, in em.
  float GetLineHeightInEm();
  float GetDescentInEm();
  /// Where a line starts, in the space of the node.
  Vector2 GetStart(std::size_t line);
  /// The byte index of a letter in the text.
  std::size_t GetIndex(std::size_t letter) const;
  /// Adds the glyph quads; false when they don't all lie on one atlas page.
  bool AddLetters(CanvasMesh& built, Font& usedFont, int pixels);

  std::string text;
  Ref<Font> font;
  float fontSize = 32;
  float smallestSize = 0;
  Alignment alignment = Alignment::MiddleCenter;
  bool wraps = true;

  TextShape shape;
  bool shaped = false;
  float size = 0;                    // the font size in use, after shrinking
  std::shared_ptr<Texture> texture;  // the atlas page of the mesh's glyphs
};

}  // namespace GantryEngine
