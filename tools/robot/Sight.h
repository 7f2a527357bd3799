#pragma once

// What a player can see and reach on the display now. Nothing here changes the scene.
//
// A name is that of a node, or a path of such names, each somewhere below the one before: "ShopTab/Buy".
// "Card#2" is the second of the shown nodes called Card.

#include <optional>
#include <string>
#include <vector>

#include "engine/scene/SceneNode.h"

namespace Robots {

using Nodes = std::vector<GantryEngine::Ref<GantryEngine::SceneNode>>;

/// The active nodes of all scenes, parents first.
Nodes GetActiveNodes();

/// The shown nodes of a name. On a canvas, shown is what lies on the display and is neither transparent nor
/// clipped away, though it may be covered; elsewhere, what is active.
Nodes FindShown(const std::string& name);

/// A pixel at which a finger reaches a node; none when it is hidden or covered everywhere.
std::optional<GantryEngine::Vector2> FindTouchPoint(const GantryEngine::SceneNode& node);

/// Whether a node of a name is shown where a finger reaches it.
bool IsReachable(const std::string& name);

/// Whether a node has a component that answers taps or drags.
bool TakesTouches(const GantryEngine::SceneNode& node);

/// The node that a finger at a pixel would operate, or null.
const GantryEngine::SceneNode* FindTouchTakerAt(GantryEngine::Vector2 pixel);

/// The shown texts on and below a node.
std::vector<std::string> ReadTexts(const GantryEngine::SceneNode& node);

/// A line for each node that can be tapped, and one for each text that can be read.
std::string DescribeDisplay();

}  // namespace Robots
