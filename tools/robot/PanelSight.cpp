/*
 * Searches and describes the controls of the developer panels as they stand at the moment of the
 * call. Names and texts are compared in the one-line form that GetOneLine makes, so what Describe
 * prints can be used as a name in FindControl.
 */
#include "tools/robot/PanelSight.h"

#include "base/NumberText.h"

namespace Robots::PanelSight {

using namespace GantryEngine;

namespace {

// "Gems\n+5\n" becomes "Gems +5". For a text of nothing but line breaks the search yields npos,
// which plus one is 0, so the result is empty.
std::string GetOneLine(const PanelControl& control) {
  std::string text = control.text.substr(0, control.text.find_last_not_of('\n') + 1);
  std::ranges::replace(text, '\n', ' ');
  return text;
}

// An empty text is found in any control, so a name without a row part fits every row.
bool RowContains(int row, const std::string& text) {
  return std::ranges::any_of(GetPanels().GetControls(), [&](const PanelControl& control) {
    return control.row == row && GetOneLine(control).find(text) != std::string::npos;
  });
}

}  // namespace

std::optional<PanelControl> FindControl(const std::string& name) {
  const std::size_t mark = name.rfind('#');
  // "X#2" starts the count at 2, and a bare "X" at 1. What is no number gives 0, which the
  // countdown below has already passed, so nothing is found.
  long long number = mark == name.npos ? 1 : Solvane::ReadInteger(name.substr(mark + 1)).ValueOr(0);
  const std::string path = name.substr(0, mark);
  const std::size_t slash = path.rfind('/');
  const std::string text = slash == path.npos ? path : path.substr(slash + 1);
  const std::string rowText = slash == path.npos ? "" : path.substr(0, slash);

  for (const PanelControl& control : GetPanels().GetControls()) {
    const bool field = control.kind == PanelControl::Kind::Field;
    const bool named = GetOneLine(control) == text || (field && text == "TextField");
    // The countdown must stay last in this condition, so that only controls that match in all else
    // are counted.
    if (control.kind != PanelControl::Kind::Label && named && RowContains(control.row, rowText) &&
        --number == 0)
      return control;
  }
  return std::nullopt;
}

std::vector<std::string> ReadTexts(const SceneNode& node) {
  std::vector<std::string> texts;
  for (const PanelControl& control : GetPanels().GetControls())
    if (control.owner && control.owner->GetTransform().IsChildOf(node.GetTransform()))
      texts.push_back(GetOneLine(control));
  return texts;
}

std::string Describe() {
  std::string lines;
  int row = -1;
  for (const PanelControl& control : GetPanels().GetControls()) {
    // A new line begins whenever the row differs from that of the control before.
    if (std::exchange(row, control.row) != control.row) lines += lines.empty() ? "  panel" : "\n  panel";
    if (control.kind == PanelControl::Kind::Label)
      lines += " \"" + GetOneLine(control) + '"';
    else
      lines += " [" + GetOneLine(control) + (control.enabled ? "]" : "] (locked)");
  }
  return lines.empty() ? "" : lines + "\n";
}

}  // namespace Robots::PanelSight
