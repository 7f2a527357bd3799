#pragma once

#include <string>

#include "engine/scene/Event.h"
#include "engine/ui/input/KeyboardHandler.h"
#include "engine/ui/text/Text.h"
#include "engine/ui/widgets/Control.h"

namespace GantryEngine {

/// One line of text that the player writes. A tap puts the caret where it went and opens the on-screen
/// keyboard, whose height the device knows; Enter, escape, back and a tap elsewhere end the writing.
class TextInput final : public Control, public PointerClickHandler, public KeyboardHandler {
public:
  /// Raised when the player changes the text.
  Event<const std::string&> onValueChanged;
  /// Raised when the player ends the writing with Enter.
  Event<> onSubmit;
  /// How many characters the player may write; 0 sets no limit.
  int maxLength = 0;

  std::string GetText() const;
  /// Gives or takes the keyboard focus.
  void SetFocused(bool value);

  void OnPointerClick(PointerEvent& event) override;
  void OnFocusChanged(bool value) override;
  void OnText(const std::string& text) override;
  void OnKey(Key key) override;

  void OnCreate() override { ShowText(); }
  void OnLateUpdate() override;
  void OnDisable() override;
  static void Describe(Class<TextInput>& c);

private:
  /// Replaces a range of the text and puts the caret behind it.
  void Replace(std::size_t first, std::size_t end, const std::string& written);
  void SetCaret(std::size_t index);
  void ShowText();
  /// Moves the text within its parent, which clips it, so that the caret is seen.
  void ScrollTo(Vector2 place);

  Ref<Text> label;             // what was written, from the left and in one line
  Ref<SceneNode> placeholder;  // shown while there is no text
  Ref<RectTransform> caret;    // a child of the label, shown while the player writes
  std::size_t index = 0;       // in the text, where the caret stands
  double caretMoved = 0;       // the time of the caret's last move, from which it blinks
  bool focused = false;
};

}  // namespace GantryEngine
