/*
 * Draws the controls of developer panels in immediate mode: a control is laid out, reads its input
 * and reports the result in one call, so an edit is lost unless the caller stores what it returns.
 * The number editors all go through DrawSteps, which places the step buttons and bounds their
 * result, while a callback draws the value in the middle. Row opens a horizontal group when it is
 * constructed and closes it when it is destroyed, so its scope decides which controls stand side
 * by side.
 */
#include "devtools/cheats/CheatControls.h"

#include "base/NumberText.h"
#include "engine/registry/Format.h"

namespace Game::CheatMenu {

using GantryEngine::Alignment;
using GantryEngine::GetPanels;
using GantryEngine::PanelStyle;

namespace {

constexpr GantryEngine::Color LABEL_COLOR{0, 0, 0, 1};
constexpr int LONGEST_NUMBER = 7;  // characters

float GetRowHeight() { return float(OnGUIUtils::GetButtonHeight()); }
// The gap is a fiftieth of the screen width in whole pixels: a width of 1080 gives 21.
void Gap() { GetPanels().Space(float(int(OnGUIUtils::GetScreenRect().width) / 50)); }
PanelStyle GetCentredLabel() { return OnGUIUtils::GetLabelStyle(LABEL_COLOR, Alignment::MiddleCenter); }
PanelStyle GetCentredField() {
  return OnGUIUtils::GetTextFieldStyle(GantryEngine::WHITE, Alignment::MiddleCenter);
}

std::string WithName(const std::string& name, const std::string& text) {
  return name.empty() ? text : name + ": " + text;
}

std::string FormatFloat(const char* format, float value) {
  const GantryEngine::Value values[] = {GantryEngine::Value(value)};
  return GantryEngine::Format(format, values);
}

// One overload for each number type that DrawSteps handles, so the template can caption any of
// them. Fractional steps show two decimals, values three.
std::string StepText(int step) { return std::to_string(step); }
std::string StepText(float step) { return FormatFloat("{0:0.00}", step); }
std::string StepText(fint step) { return StepText(step.ToFloat()); }
std::string ValueText(float value) { return FormatFloat("{0:0.000}", value); }

/// Unlike std::clamp, this accepts bounds that cross, as those of an empty catalog do.
template <class T>
T KeepWithin(T value, T min, T max) {
  // The lower bound wins when the two cross: with the value 5 and the bounds 0 and -1, the inner
  // call gives -1 and the outer one 0.
  return std::max(min, std::min(value, max));
}

/// Draws the minus buttons, what `drawValue` draws and the plus buttons. Sums are made in the type `Wide`.
template <class Wide, class T>
T DrawSteps(T value, T min, T max, const std::vector<T>& deltas, const std::function<T(T)>& drawValue) {
  const auto drawStep = [&](const std::string& text, T step) {
    // The sum is made in the wider type and bounded before it is narrowed, so an int near its
    // limit cannot overflow. A step that would overshoot lands on the bound: 8 + 5 with a maximum
    // of 10 gives 10.
    if (SquareButton(text)) value = T(KeepWithin<Wide>(Wide(value) + step, min, max));
    Gap();
  };
  // Running backwards puts the largest step outermost: the deltas 1 and 5 give -5, -1, the value,
  // +1, +5.
  for (auto delta = deltas.rbegin(); delta != deltas.rend(); ++delta) drawStep(StepText(-*delta), -*delta);
  // Drawn after the minus buttons, so their click already shows in this pass. A click on a plus
  // button changes only the returned value, which shows at the next draw.
  value = drawValue(value);
  for (const T delta : deltas) drawStep("+" + StepText(delta), delta);
  return value;
}

/// Draws a description above a number, and returns what was typed in its place.
float DrawFraction(float value, const std::string& description, bool editable) {
  GantryEngine::Panels& panels = GetPanels();
  // Description and number get half the height each, so together they fill one normal row.
  const GantryEngine::PanelSize half{.height = GetRowHeight() / 2};
  panels.BeginColumn({.height = GetRowHeight()});
  if (!description.empty()) panels.Label(description, GetCentredLabel(), half);
  if (editable)
    value = TextField(value);
  else
    panels.Label(ValueText(value), GetCentredLabel(), half);
  panels.EndColumn();
  return value;
}

}  // namespace

bool Button(const std::string& text) {
  const bool clicked = GetPanels().Button(text, OnGUIUtils::GetButtonStyle(), {.height = GetRowHeight()});
  // The space is left before returning, so the layout is the same whether or not the button was
  // clicked.
  Space();
  return clicked;
}

bool SquareButton(const std::string& text) {
  return GetPanels().Button(text, OnGUIUtils::GetButtonStyle(), {GetRowHeight(), GetRowHeight()});
}

void Label(const std::string& text, float width) {
  GetPanels().Label(text, GetCentredLabel(), {width, GetRowHeight()});
}

void Space() { GetPanels().Space(float(OnGUIUtils::GetVerticalSpaceHeight())); }
void SmallSpace() { GetPanels().Space(float(OnGUIUtils::GetVerticalSpaceHeight() / 2)); }
void Splitter() { OnGUIUtils::DrawSplitter(); }

std::string TextField(const std::string& value) {
  return GetPanels().TextField(value, GetCentredField(), {.height = GetRowHeight() / 2});
}

float TextField(float value) {
  const std::string shown = ValueText(value);
  const std::string typed = GetPanels().TextField(shown, GetCentredField(), {.height = GetRowHeight() / 2},
                                                  LONGEST_NUMBER, "0123456789.");
  // An untouched text returns the value itself, not the number read back from it. Otherwise
  // 0.12345, shown as 0.123, would lose its last digits merely by being drawn.
  return typed == shown ? value : float(Solvane::ReadNumber(typed).ValueOr(value));
}

Row::~Row() {
  // The row is ended first, so that the space falls below it and not beside its last control.
  GetPanels().EndRow();
  Space();
}

bool EditBoolean(bool value, const std::string& description) {
  GantryEngine::Panels& panels = GetPanels();
  const float height = GetRowHeight();
  const Row row;
  panels.Label(description + ":", OnGUIUtils::GetLabelStyle(LABEL_COLOR, Alignment::MiddleLeft), {0, height});
  Gap();
  if (panels.Button(value ? "TRUE" : "FALSE", OnGUIUtils::GetButtonStyle(), {1.25F * height, height}))
    value = !value;
  // Takes up the rest of the row, which keeps the label and the button together on the left.
  panels.FlexibleSpace();
  return value;
}

int StepNumber(int value, const std::string& description, int min, int max, const std::vector<int>& deltas,
               float width) {
  // The sums are made in 64 bits. The label takes no input, so the callback returns what it was
  // given and only the buttons change the value.
  return DrawSteps<std::int64_t, int>(value, min, max, deltas, [&](int shown) {
    Label(WithName(description, std::to_string(shown)), width);
    return shown;
  });
}

int EditNumber(int value, const std::string& description, int min, int max, const std::vector<int>& deltas) {
  const Row row;
  return StepNumber(value, description, min, max, deltas);
}

float EditNumber(float value, const std::string& description, float min, float max,
                 const std::vector<float>& deltas, bool editable) {
  const Row row;
  return DrawSteps<float, float>(value, min, max, deltas, [&](float shown) {
    const float typed = DrawFraction(shown, description, editable);
    // The bounds apply on every draw of an editable value, so one that starts outside them is
    // pulled in even if nothing is typed. A value that is not editable stays as it is until a step
    // is clicked.
    return editable ? KeepWithin(typed, min, max) : shown;
  });
}

fint EditNumber(fint value, const std::string& description, fint min, fint max,
                const std::vector<fint>& deltas, bool editable) {
  const Row row;
  return DrawSteps<fint, fint>(value, min, max, deltas, [&](fint shown) {
    const float typed = DrawFraction(shown.ToFloat(), description, editable);
    // The text is edited as a float, but the bounds are checked after the conversion, in the type
    // that is kept.
    return editable ? KeepWithin(fint::CreateFromFloat_Warning(typed), min, max) : shown;
  });
}

std::size_t StepSelection(const std::string& cheatName, std::size_t index,
                          const std::vector<std::string>& names,
                          const std::function<void(std::size_t)>& onClicked) {
  // The size is added before the 1 is taken away, because the index is unsigned and must not drop
  // below zero. With 4 names, index 0 goes to (0 + 4 - 1) % 4 = 3.
  if (SquareButton("<<")) index = (index + names.size() - 1) % names.size();
  // The name is looked up between the two arrows, so a step back already shows in this pass and is
  // the index that `onClicked` would get. A step forward shows at the next draw.
  const std::string text = WithName(cheatName, names[index]);
  if (!onClicked)
    Label(text);
  else if (GetPanels().Button(text, OnGUIUtils::GetButtonStyle(), {.height = GetRowHeight()}))
    onClicked(index);
  if (SquareButton(">>")) index = (index + 1) % names.size();
  return index;
}

}  // namespace Game::CheatMenu
