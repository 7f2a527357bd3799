/*
 * Edits a label's text at a byte index, the caret. SetFocused only asks the EventSystem; the state
 * itself changes in OnFocusChanged. Typing and the deleting keys meet in Replace, which updates
 * label, caret and placeholder before it raises onValueChanged, so a handler finds the new text in
 * place. OnLateUpdate scrolls the label to the caret and makes it blink.
 */
#include "engine/ui/widgets/TextInput.h"

#include <algorithm>
#include <cmath>

#include "base/Strings.h"
#include "engine/registry/Class.h"
#include "engine/scene/SceneNode.h"
#include "engine/scene/Time.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/input/EventSystem.h"

namespace GantryEngine {

using Solvane::BeginsCharacter;

std::string TextInput::GetText() const { return label->GetText(); }

void TextInput::ShowText() {
  if (placeholder) placeholder->SetActive(GetText().empty());
  if (caret) caret->GetNode().SetActive(focused);
}

void TextInput::SetCaret(std::size_t place) {
  index = place;
  caretMoved = GetTime().GetUnscaledTime();
}

// --- Focus ---

void TextInput::SetFocused(bool value) {
  const auto events = EventSystem::GetCurrent();
  // Giving up the focus is passed on only while this input has it; otherwise disabling one input
  // would take the focus from another.
  if (events && (value || focused)) events->SetFocused(value ? this : nullptr);
}

void TextInput::OnPointerClick(PointerEvent& event) {
  if (!interactable) return;
  SetFocused(true);
  // Has to come after the focus, since OnFocusChanged puts the caret at the end of the text.
  if (const auto point = event.GetPointOn(label->GetRectTransform())) SetCaret(label->GetIndexAt(*point));
}

void TextInput::OnFocusChanged(bool value) {
  focused = value;
  ShowText();
  if (focused)
    SetCaret(GetText().size());
  else
    ScrollTo(label->GetCaret(0));
}

void TextInput::OnDisable() {
  SetFocused(false);
  Control::OnDisable();
}

// --- Writing ---

void TextInput::OnText(const std::string& text) {
  std::string written = text;
  // The parameter is unsigned because the bytes of UTF-8 letters beyond ASCII would be negative as
  // signed chars, and erased as control characters.
  std::erase_if(written, [](unsigned char letter) { return letter < ' ' || letter == 0x7F; });
  if (maxLength > 0) {
    // Counts characters, not bytes: with maxLength 5 and "abc" present, room is 2, so "xyz" is cut
    // before the z. The cut falls on a character's first byte and splits none.
    auto room = maxLength - std::ranges::count_if(GetText(), BeginsCharacter);
    const auto exceeds = [&room](char byte) { return BeginsCharacter(byte) && --room < 0; };
    written.erase(std::ranges::find_if(written, exceeds), written.end());
  }
  if (!written.empty()) Replace(index, index, written);
}

void TextInput::OnKey(Key key) {
  const std::size_t before = label->GetNeighbour(index, -1);
  const std::size_t after = label->GetNeighbour(index, 1);
  switch (key) {
    case Key::Backspace: return Replace(before, index, "");
    case Key::Delete: return Replace(index, after, "");
    case Key::Left: return SetCaret(before);
    case Key::Right: return SetCaret(after);
    case Key::Home: return SetCaret(0);
    case Key::End: return SetCaret(GetText().size());
    case Key::Enter: SetFocused(false); return onSubmit.Raise();
    default: return;
  }
}

void TextInput::Replace(std::size_t first, std::size_t end, const std::string& written) {
  // Backspace at the start and Delete at the end arrive as an empty range, as GetNeighbour clamps;
  // they raise no event.
  if (first == end && written.empty()) return;
  std::string text = GetText();
  text.replace(first, end - first, written);
  label->SetText(text);
  SetCaret(first + written.size());
  ShowText();
  onValueChanged.Raise(text);
}

// --- The caret ---

void TextInput::OnLateUpdate() {
  if (!focused) return;
  if (!interactable || !CanvasGroup::Interactable(GetNode())) return SetFocused(false);
  const Vector2 place = label->GetCaret(index);
  ScrollTo(place);
  if (!caret) return;
  caret->SetLocalPosition({place.x, place.y, 0});
  caret->SetSize(Axis::Vertical, label->GetLineHeight());
  const double seconds = GetTime().GetUnscaledTime() - caretMoved;
  // Counting from the last caret move keeps it visible while the player types.
  caret->GetNode().SetActive(std::fmod(seconds, 1) < 0.5);
}

void TextInput::ScrollTo(Vector2 place) {
  RectTransform& text = label->GetRectTransform();
  const RectTransform* view = RectTransform::From(text.GetParent());
  if (view == nullptr) return;
  const Rect room = view->GetRect();
  const float start = text.GetLocalPosition().x;
  const float left = room.x - start;
  const float right = room.GetXMax() - start - (caret ? caret->GetSize().x : 0);
  const float end = label->GetCaret(GetText().size()).x;

  Vector2 position = text.GetOffset();
  if (place.x < left) position.x += left - place.x;
  if (place.x > right) position.x += right - place.x;
  // With an offset of -80 and a text ending 30 short of the right edge, the offset becomes -50.
  // Ending 180 short would give 100, which the next line caps at 0.
  if (place.x <= right && end < right) position.x += right - end;  // no empty room behind a long text
  position.x = std::min(position.x, 0.0F);
  text.SetOffset(position);
}

void TextInput::Describe(Class<TextInput>& c) {
  c.Name("GantryEngine.TextInput").Extends<Control>();
  c.Field<&TextInput::label>("label").Authored();
  c.Field<&TextInput::placeholder>("placeholder").Authored();
  c.Field<&TextInput::caret>("caret").Authored();
  c.Field<&TextInput::maxLength>("maxLength").Authored();
}

}  // namespace GantryEngine
