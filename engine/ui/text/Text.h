#pragma once

#include <string>

#include "engine/ui/Alignment.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/text/Font.h"
#include "engine/ui/text/TextShape.h"

namespace GantryEngine {

/// A text as it stands: no markup. Lines end at "\n" and, with `wraps`, where the rectangle does; what finds
/// no room stands over its edges.
class Text final : public Graphic, public LayoutContent {
public:
  const std::string& GetText() const { return text; }
  void SetText(std::string value);
  Ref<Font> GetFont() const { return font; }
  /// None for the game's usual one, "Fonts/Text".
  void SetFont(Ref<Font> value);
  /// In canvas units.
  float GetFontSize() const { return fontSize; }
  void SetFontSize(float value);
  /// A text that finds no room is written smaller, down to this size; 0 keeps its size.
  float GetSmallestSize() const { return smallestSize; }
  void SetSmallestSize(float value);
  Alignment GetAlignment() const { return alignment; }
  void SetAlignment(Alignment value);
  bool Wraps() const { return wraps; }
  void SetWraps(bool value);

  /// The room that the text needs; the height is that for the width it has.
  float GetContentSize(Axis axis) override;

  // For text inputs. Indices count the text's bytes and never stand inside a letter.

  /// The lower end of the caret before a letter, in the space of the node.
  Vector2 GetCaret(std::size_t index);
  /// Of the size that it is written in.
  float GetLineHeight();
  std::size_t GetIndexAt(Vector2 point);
  /// Where the letter before (-1) or after (1) a place starts; at the end of the text, that end.
  std::size_t GetNeighbour(std::size_t index, int direction);

  static void Describe(Class<Text>& c);

protected:
  void BuildMesh(CanvasMesh& built) override;
  Ref<Texture> GetTexture() const override { return texture.get(); }

private:
  /// After a change that needs other letters, or other lines.
  void Invalidate(bool letters);
  /// None, which was logged, when there is no font.
  Font* FindFont();
  /// Finds the letters, if that has not happened.
  TextShape& GetShape();
  /// Chooses the size and breaks the lines for the rectangle as it is.
  TextShape& Arrange();
  bool Fits(float size);
  /// The height of a line, and how far letters such as "g" may reach below it, in font sizes.
  float GetLineHeightInEm();
  float GetDepthInSizes();
  /// Where a line starts, in the space of the node.
  Vector2 GetStart(std::size_t line);
  /// The place of a letter in the text.
  std::size_t GetIndex(std::size_t letter) const;
  /// False when some are on another page.
  bool AddLetters(CanvasMesh& built, Font& usedFont, int pixels);

  std::string text;
  Ref<Font> font;
  float fontSize = 32;
  float smallestSize = 0;
  Alignment alignment = Alignment::MiddleCenter;
  bool wraps = true;

  TextShape shape;
  bool shaped = false;
  float size = 0;                    // that it is written in
  std::shared_ptr<Texture> texture;  // where the letters of the mesh are
};

}  // namespace GantryEngine
