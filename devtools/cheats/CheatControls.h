#pragma once

// The rows that developer panels are made of, scaled to the screen. Call them from a panel owner's OnPanel,
// inside an area. They keep no state: each takes a value, draws it and returns what the tester made of it.
//
//   speed = CheatMenu::EditNumber(speed, "Speed", 1, 10, {1, 5});
//
// Labels are black, so a panel needs a light ground.

#include <algorithm>
#include <functional>
#include <string>
#include <vector>

#include "simulation/math/fint.h"
#include "ui/framework/widgets/OnGUIUtils.h"

namespace Game::CheatMenu {

using DeterministicSimulation::fint;

/// Draws a button over the full width, and a space below it. True when it is clicked.
bool Button(const std::string& text);
/// Draws a button as wide as a row is high. True when it is clicked.
bool SquareButton(const std::string& text);
/// Draws a centred label; a width of 0 takes the room that is left.
void Label(const std::string& text, float width = 0);
/// Leaves the space that stands between rows.
void Space();
/// Leaves half of that space.
void SmallSpace();
/// Draws a thin line across the panel.
void Splitter();
/// Draws a text field and returns the edited text.
std::string TextField(const std::string& value);
/// Draws a field for a number that is not negative. A text that is no number leaves the value unchanged.
float TextField(float value);

/// Places the controls that are drawn during its lifetime side by side, with a space below them.
class Row {
public:
  Row() { GantryEngine::GetPanels().BeginRow(); }
  Row(const Row&) = delete;
  Row& operator=(const Row&) = delete;
  ~Row();
};

/// Draws a row whose button flips a flag.
bool EditBoolean(bool value, const std::string& description);

// Each draws a row of minus buttons, the value and plus buttons, one of each for every delta. A step stays
// within the bounds; an editable value can also be typed.
int EditNumber(int value, const std::string& description, int min, int max, const std::vector<int>& deltas);
float EditNumber(float value, const std::string& description, float min, float max,
                 const std::vector<float>& deltas, bool editable);
fint EditNumber(fint value, const std::string& description, fint min, fint max,
                const std::vector<fint>& deltas, bool editable);

/// Draws an integer editor's controls into the caller's row; `width` is that of its label.
int StepNumber(int value, const std::string& description, int min, int max, const std::vector<int>& deltas,
               float width = 0);
/// Draws a selector's controls into the caller's row, and returns the selected index. The entry's name stands
/// on a button when there is an `onClicked`. There must be a name.
std::size_t StepSelection(const std::string& cheatName, std::size_t index,
                          const std::vector<std::string>& names,
                          const std::function<void(std::size_t)>& onClicked = nullptr);

/// The index of an item in a list, or 0 when it is not there.
template <class T>
std::size_t IndexOrFirst(const std::vector<T>& items, const T& item) {
  const auto found = std::ranges::find(items, item);
  return found == items.end() ? 0 : std::size_t(found - items.begin());
}

/// Draws a row that cycles through items, each with its name, and returns the selected one. Without items it
/// draws nothing.
template <class T>
T ListSelector(const std::string& cheatName, const T& selectedItem, const std::vector<T>& items,
               const std::vector<std::string>& names) {
  if (items.empty()) return selectedItem;
  const Row row;
  return items[StepSelection(cheatName, IndexOrFirst(items, selectedItem), names)];
}

/// A ListSelector whose middle is a button, which hands the selected item to `onClicked`.
template <class T>
T ButtonSelector(const std::string& cheatName, const T& selectedItem, const std::vector<T>& items,
                 const std::vector<std::string>& names,
                 const std::type_identity_t<std::function<void(const T&)>>& onClicked) {
  if (items.empty()) return selectedItem;
  const Row row;
  return items[StepSelection(cheatName, IndexOrFirst(items, selectedItem), names, [&](std::size_t index) {
    if (onClicked) onClicked(items[index]);
  })];
}

/// A button in every row of an item list.
template <class T>
struct ListButton {
  // A constructor, since a default member initialiser here crashes g++ 12.
  ListButton(std::string text, std::function<void(const T&)> onClick,
             std::function<bool(const T&)> valid = nullptr)
      : name(std::move(text)), action(std::move(onClick)), validation(std::move(valid)) {}

  std::string name;
  std::function<void(const T&)> action;
  std::function<bool(const T&)> validation;  // optional; false disables the button
};

/// Draws a row for each item: its text and the buttons. The list is a copy, since an action may change the
/// original.
template <class T>
void ListItems(std::vector<T> datas, const std::type_identity_t<std::function<std::string(const T&)>>& toText,
               const std::vector<ListButton<T>>& buttons) {
  bool& enabled = GantryEngine::GetPanels().enabled;
  for (const T& item : datas) {
    const Row row;
    Label(toText(item));
    for (const ListButton<T>& button : buttons) {
      enabled = !button.validation || button.validation(item);
      if (SquareButton(button.name)) button.action(item);
      enabled = true;
    }
  }
}

}  // namespace Game::CheatMenu
