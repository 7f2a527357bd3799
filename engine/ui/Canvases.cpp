/*
 * Keeps the UI up to date through steps that AddUI hooks into the frame: one fits the canvases to
 * the display, one puts outdated layouts in order, and one builds outdated graphics. Outdated
 * layouts and graphics wait in lists until their step and are then handled together. The pointer
 * search goes through the visible canvases from front to back and leaves the search inside each
 * one to Canvas.
 */
#include "engine/ui/Canvases.h"

#include <algorithm>

#include "engine/drawing/Drawing.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Host.h"
#include "engine/scene/SceneNode.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/text/Text.h"

namespace GantryEngine {

void AddUI(Host& host) {
  host.Add(std::make_unique<Atlas>());
  Canvases& canvases = host.Add(std::make_unique<Canvases>());
  // Before the screens are updated, since they look at their size.
  host.AddToFrame(FrameStep::Input, [&canvases] { canvases.FitToDisplay(); });
  // The steps hold a reference to the canvases, which must therefore live as long as the host runs
  // them.
  host.AddToFrame(FrameStep::Layout, [&canvases] { canvases.UpdateLayouts(); });
  host.AddToFrame(FrameStep::Meshes, [&canvases] { canvases.BuildGraphics(); });
}

float Canvases::GetPixelsPerUnit() const {
  // With a display 960 pixels high and canvases of 1920 units, a unit is half a pixel.
  return float(GetDrawing().GetDevice().GetHeight()) / Canvas::GetHeight();
}

void Canvases::FitToDisplay() {
  const GraphicsDevice& device = GetDrawing().GetDevice();
  // This runs in every frame, and goes on only when the size differs from the one last seen.
  if (displayWidth == device.GetWidth() && displayHeight == device.GetHeight()) return;
  if (displayWidth != 0)
    GetLog().Info("The display has now " + std::to_string(device.GetWidth()) + " x " +
                  std::to_string(device.GetHeight()) + " pixels");
  displayWidth = device.GetWidth();
  displayHeight = device.GetHeight();
  for (const auto& canvas : canvases) {
    if (!canvas) continue;
    canvas->Fit();
    for (const auto& text : canvas->GetNode().GetComponentsBelow<Text>(true)) text->Rebuild();
  }
}

// --- Layouts ---

void Canvases::UpdateLayouts() {
  std::vector<RectTransform*> tops;
  // The list is emptied before the work, so what is added during it waits for the next call.
  for (const auto& outdated : std::exchange(outdatedLayouts, {})) {
    RectTransform* top = outdated.Get();
    if (top == nullptr) continue;
    // Cleared on the rectangle that was marked, before top moves on to an ancestor.
    top->layoutOutdated = false;
    // Up to where neither the place nor the size of anything above depends on it.
    for (RectTransform* above = RectTransform::From(top->GetParent());
         above != nullptr && (above->parts.layout || above->parts.contentSize);
         above = RectTransform::From(above->GetParent()))
      top = above;
    // Several outdated rectangles can lead to the same top, which is rebuilt once.
    if (std::ranges::find(tops, top) == tops.end()) tops.push_back(top);
  }
  for (RectTransform* top : tops) RebuildLayout(*top);
}

namespace {

template <class F>
void ForEachChild(const RectTransform& rect, F action) {
  // Inactive children, and those without a RectTransform, are passed over with all that stands
  // below them.
  for (Transform* child : rect.GetChildren())
    if (RectTransform* below = RectTransform::From(child); below != nullptr && child->GetNode().Active())
      action(*below);
}

/// Gives what follows its content its size, the innermost first.
void FollowContent(RectTransform& rect, Axis axis) {
  ForEachChild(rect, [axis](RectTransform& child) { FollowContent(child, axis); });
  const ContentSize* follows = rect.parts.contentSize.Get();
  if (follows == nullptr || !(axis == Axis::Horizontal ? follows->horizontal : follows->vertical)) return;
  LayoutContent* content = rect.parts.layout.Get();
  // A layout group decides the size before a graphic on the same node does.
  if (content == nullptr) content = rect.parts.graphic.As<LayoutContent>().Get();
  if (content == nullptr) return;
  float size = content->GetContentSize(axis);
  // With a maxWidth of 300, content of 500 gets 300; a maxWidth of 0 sets no limit.
  if (axis == Axis::Horizontal && follows->maxWidth > 0) size = std::min(size, follows->maxWidth);
  rect.SetSize(axis, size);
}

// Goes from the outside in, unlike FollowContent, so a layout has its place and size from above
// before it arranges its own children.
void Arrange(RectTransform& rect, Axis axis) {
  if (LayoutGroup* layout = rect.parts.layout.Get()) layout->Arrange(axis);
  ForEachChild(rect, [axis](RectTransform& child) { Arrange(child, axis); });
}

}  // namespace

void Canvases::RebuildLayout(RectTransform& top) {
  arranging = true;
  GetLog().Guard(&top, [&top] {
    // Widths are settled in the whole tree before any height is asked for, so a height may depend
    // on the final width.
    for (const Axis axis : {Axis::Horizontal, Axis::Vertical}) {
      FollowContent(top, axis);
      Arrange(top, axis);
    }
  });
  arranging = false;
}

// --- Graphics ---

void Canvases::BuildGraphics() {
  // Skips references that have become empty and graphics that are no longer outdated.
  for (const auto& graphic : std::exchange(outdatedGraphics, {}))
    if (graphic && graphic->outdated) GetLog().Guard(graphic.Get(), [&] { graphic->Build(); });
}

Font* Canvases::GetDefaultFont() {
  // A failed attempt is remembered, so a missing font is looked for and reported only once.
  if (!defaultFont && !fontMissing) {
    defaultFont = GetResources().Load<Font>("Fonts/Text");
    fontMissing = !defaultFont;
    if (fontMissing) GetLog().Error("There is no font Fonts/Text: texts stay empty");
  }
  return defaultFont.Get();
}

Ref<Graphic> Canvases::GetGraphicAt(Vector2 pixel) const {
  if (!GetDrawing().GetScreenRect().Contains(pixel)) return nullptr;
  std::vector<Canvas*> seen;
  for (const auto& canvas : canvases)
    if (canvas && canvas->Visible() && canvas->GetCamera() && canvas->GetCamera()->ActiveAndEnabled())
      seen.push_back(canvas.Get());
  // The sort is stable and the walk starts at the end: the greatest depth comes first, and among
  // equal depths the canvas created last.
  std::ranges::stable_sort(seen, {}, [](const Canvas* canvas) { return canvas->GetCamera()->depth; });
  for (auto canvas = seen.rbegin(); canvas != seen.rend(); ++canvas)
    if (Graphic* found = (*canvas)->GetGraphicAt(pixel)) return found;
  return nullptr;
}

}  // namespace GantryEngine
