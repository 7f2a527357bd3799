/*
 * Finds nodes by name and works out where they are seen and where a finger reaches them. A name is
 * matched against the active nodes of the scenes, then each match is projected to pixels and
 * clipped by its camera, parents and masks. Touch points are sought within that clipped area by
 * asking which graphic is hit at a pixel. Nothing is kept between calls, so each answer holds for
 * the scene as it stands at that moment.
 */
#include "tools/robot/Sight.h"

#include <sstream>

#include "base/NumberText.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/input/PointerEvent.h"
#include "engine/ui/text/Text.h"
#include "foundation/utils/GantryUtils.h"
#include "tools/robot/PanelSight.h"

namespace Robots {

using namespace GantryEngine;

namespace {

/// What two rectangles share; none when they lie apart.
std::optional<Rect> Overlap(Rect a, Rect b) {
  // Two buttons of width 100 at x = 0 and x = 100 share a width of 0, which is below 1 - 0.01, so
  // they lie apart. A rectangle of width 0 inside another also shares 0, but its limit is -0.01,
  // so it is kept.
  const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  const Rect common{x, y, std::min(a.GetXMax(), b.GetXMax()) - x, std::min(a.GetYMax(), b.GetYMax()) - y};
  // Neighbours that only touch share nothing, while a rectangle without a size still has its place.
  const bool apart = common.width < std::min({a.width, b.width, 1.0F}) - 0.01F ||
                     common.height < std::min({a.height, b.height, 1.0F}) - 0.01F;
  return apart ? std::nullopt : std::optional(common);
}

/// The upright rectangle of pixels around a node's rectangle, or its one point if it has none.
Rect Project(Transform& place, const Camera& camera) {
  const RectTransform* rect = RectTransform::From(&place);
  const Rect own = rect != nullptr ? rect->GetRect() : Rect{};
  Vector2 low{INFINITY, INFINITY}, high{-INFINITY, -INFINITY};
  // All four corners are needed, since a turned node may have any of them as its lowest or
  // leftmost.
  for (const float x : {own.x, own.GetXMax()}) {
    for (const float y : {own.y, own.GetYMax()}) {
      const Vector3 pixel = camera.WorldToScreen(place.PointToWorld({x, y, 0}));
      low = {std::min(low.x, pixel.x), std::min(low.y, pixel.y)};
      high = {std::max(high.x, pixel.x), std::max(high.y, pixel.y)};
    }
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

/// The pixels on which a node is seen, through the camera of its canvas or else the main one.
std::optional<Rect> GetShownArea(const SceneNode& node) {
  const auto canvas = node.GetComponentInParents<Canvas>();
  const auto camera = canvas ? canvas->GetCamera() : Camera::GetMain();
  if (!camera || !camera->ActiveAndEnabled() || (canvas && !canvas->Visible())) return std::nullopt;

  auto area = Overlap(Project(node.GetTransform(), *camera), camera->GetPixelRect());
  // Starts at the node itself and climbs to the root, since a scale of zero, a transparent group
  // or a mask on any parent hides what is below. The loop also ends once a mask has left no area.
  for (Transform* place = &node.GetTransform(); place != nullptr && area; place = place->GetParent()) {
    if (place->GetLocalScale().x == 0 || place->GetLocalScale().y == 0) return std::nullopt;
    const RectTransform* rect = RectTransform::From(place);
    // Only the group and mask checks need a RectTransform; the scale above counts for plain nodes
    // too.
    if (rect == nullptr) continue;
    if (rect->parts.group && rect->parts.group->alpha <= 0) return std::nullopt;
    if (rect->parts.mask) area = Overlap(*area, Project(*place, *camera));
  }
  return area;
}

// Outside a canvas this doesn't ask whether a camera sees the node, so callers pass nodes that are
// already known to be active.
bool IsShown(const SceneNode& node) { return !node.GetComponentInParents<Canvas>() || GetShownArea(node); }

/// The nearest node that takes touches, from one upwards, or null.
const SceneNode* FindTouchTaker(const SceneNode& from) {
  for (const Transform* place = &from.GetTransform(); place != nullptr; place = place->GetParent())
    if (TakesTouches(place->GetNode())) return &place->GetNode();
  return nullptr;
}

bool Reaches(Vector2 pixel, const SceneNode& node) {
  const Ref<Graphic> hit = GetCanvases().GetGraphicAt(pixel);
  // With no graphic in the way, a node outside the canvases counts as reached, while one on a
  // canvas has nothing there to take the finger.
  if (!hit) return !node.GetComponentInParents<Canvas>();
  const SceneNode* taker = FindTouchTaker(hit->GetNode());
  // A button on a panel takes the tap that was meant for the panel; a button's label passes it to the button.
  if (TakesTouches(node)) return taker == &node;
  // For a node that takes no touches itself, such as a label, it is enough to hit something on or
  // below it, or something that passes the touch to the same taker. The null check keeps two
  // unrelated decorations without a taker from matching.
  return hit->GetTransform().IsChildOf(node.GetTransform()) ||
         (taker != nullptr && taker == FindTouchTaker(node));
}

// An empty string stands for no readable text, and callers skip it. Text under another graphic
// still counts, as no hit is tested.
std::string GetShownText(const SceneNode& node) {
  const auto text = node.GetComponent<Text>();
  return text && text->Enabled() && text->GetColor().a > 0 && GetShownArea(node) ? text->GetText() : "";
}

bool IsBelowAny(const SceneNode& node, const Nodes& others) {
  // A node must not count as below itself, or "Panel/Panel" could match a single node.
  return std::ranges::any_of(others, [&node](const Ref<SceneNode>& other) {
    return other.Get() != &node && node.GetTransform().IsChildOf(other->GetTransform());
  });
}

void KeepShown(Nodes& nodes) {
  std::erase_if(nodes, [](const Ref<SceneNode>& node) { return !IsShown(*node); });
}

}  // namespace

Nodes GetActiveNodes() {
  auto scenes = GetScenes().GetAll();
  scenes.emplace_back(&GetScenes().GetPersistent());
  Nodes nodes;
  for (const auto& scene : scenes) {
    for (const Transform* root : scene->GetRoots()) {
      root->GetNode().Visit(false, [&nodes](const SceneNode& node) {
        // The visitor gets a const node; the way through its transform gives one that a Ref can
        // hold.
        if (node.ActiveInScene()) nodes.emplace_back(&node.GetTransform().GetNode());
        return false;
      });
    }
  }
  return nodes;
}

// For "ShopTab/Buy#2", the first round finds the nodes called ShopTab, the second the Buy nodes
// below any of them, and of those that are shown the second is kept. An empty name has no parts
// and finds nothing.
Nodes FindShown(const std::string& name) {
  const Nodes all = GetActiveNodes();
  Nodes found;
  std::istringstream path(name);
  for (std::string part; std::getline(path, part, '/');) {
    const std::size_t mark = part.rfind('#');
    const Nodes above = std::exchange(found, {});
    for (const auto& node : all)
      if (node->GetName() == part.substr(0, mark) && (above.empty() || IsBelowAny(*node, above)))
        found.push_back(node);
    // Hidden nodes go before counting, so the number refers to what a player sees. A part without
    // a number isn't filtered until the end, so a parent on the path needn't be shown itself.
    if (mark != std::string::npos) {
      KeepShown(found);
      // Unreadable text becomes 0, which is out of range like "#4" among three nodes, and finds
      // nothing.
      const long long number = Solvane::ReadInteger(part.substr(mark + 1)).ValueOr(0);
      found = number >= 1 && number <= std::ssize(found) ? Nodes{found[number - 1]} : Nodes();
    }
    // Without this stop, the next part would see an empty `above` and match anywhere, as if it
    // were the first.
    if (found.empty()) break;
  }
  KeepShown(found);
  return found;
}

std::optional<Vector2> FindTouchPoint(const SceneNode& node) {
  const auto area = GetShownArea(node);
  if (!area) return std::nullopt;
  // Up to 25 points are tried, row by row. In an area of 200 by 100 pixels at the origin they
  // begin with (100, 50), (60, 50) and (140, 50), so a node covered in the middle can still be
  // tapped beside it.
  constexpr float SHARES[] = {0.5F, 0.3F, 0.7F, 0.1F, 0.9F};  // from the middle outwards
  for (const float y : SHARES)
    for (const float x : SHARES)
      if (const Vector2 pixel{area->x + area->width * x, area->y + area->height * y}; Reaches(pixel, node))
        return pixel;
  return std::nullopt;
}

bool IsReachable(const std::string& name) {
  return std::ranges::any_of(FindShown(name),
                             [](const auto& node) { return FindTouchPoint(*node).has_value(); });
}

bool TakesTouches(const SceneNode& node) {
  return std::ranges::any_of(node.GetComponents(), [](const auto& owned) {
    const Component* component = owned.get();
    // A disabled handler doesn't count, but a locked control does; DescribeDisplay asks for the
    // lock separately.
    return component->ActiveAndEnabled() && (dynamic_cast<const PointerClickHandler*>(component) != nullptr ||
                                             dynamic_cast<const PointerDownHandler*>(component) != nullptr ||
                                             dynamic_cast<const DragHandler*>(component) != nullptr);
  });
}

const SceneNode* FindTouchTakerAt(Vector2 pixel) {
  const Ref<Graphic> hit = GetCanvases().GetGraphicAt(pixel);
  return hit ? FindTouchTaker(hit->GetNode()) : nullptr;
}

std::vector<std::string> ReadTexts(const SceneNode& node) {
  std::vector<std::string> texts = PanelSight::ReadTexts(node);
  node.Visit(false, [&texts](const SceneNode& below) {
    if (std::string text = GetShownText(below); !text.empty()) texts.push_back(std::move(text));
    return false;
  });
  return texts;
}

// Collects taps and texts apart, so that all taps come first. The result is never empty, which
// RunSteps relies on when it drops the last character.
std::string DescribeDisplay() {
  std::string taps, texts;
  for (const auto& node : GetActiveNodes()) {
    const std::string path = Solvane::GantryUtils::GetHierarchyPath(node->GetTransform());
    if (TakesTouches(*node) && FindTouchPoint(*node))
      taps += "  tap  " + path + (CanvasGroup::Interactable(*node) ? "\n" : " (locked)\n");
    if (const std::string text = GetShownText(*node); !text.empty())
      texts += "  text " + path + " \"" + text + "\"\n";
  }
  taps += PanelSight::Describe();
  return (taps.empty() ? "  nothing can be tapped\n" : taps) + texts;
}

}  // namespace Robots
