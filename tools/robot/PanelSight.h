#pragma once

// What can be seen and reached on the developer panels. A control's name is its text, with a space for a line
// break. "Gems/+1000" is the control "+1000" in a row that has a text containing "Gems", and "X#2" is the
// second "X". A text field is also called "TextField". Controls that are scrolled out of view count.

#include <optional>
#include <string>
#include <vector>

#include "engine/panels/Panels.h"
#include "engine/scene/SceneNode.h"

namespace Robots::PanelSight {

/// The first button or text field of that name.
std::optional<GantryEngine::PanelControl> FindControl(const std::string& name);

/// The texts of the panels that are drawn by components on and below a node.
std::vector<std::string> ReadTexts(const GantryEngine::SceneNode& node);

/// A line for each row of the panels, with what can be tapped in brackets.
std::string Describe();

}  // namespace Robots::PanelSight
