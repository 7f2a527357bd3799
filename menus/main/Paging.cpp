/*
 * Converts between page numbers and scroll positions, chooses the page where a drag ends, and
 * eases the view there.
 */
#include "menus/main/Paging.h"

#include <algorithm>
#include <cmath>

#include "engine/math/Math.h"
#include "engine/scene/Time.h"

namespace Game::Paging {

float GetPosition(int page, int pageCount) {
  // Of three pages, page 1 lies at 0.5. A single page would divide by zero.
  return pageCount > 1 ? Math::Clamp01(float(page) / float(pageCount - 1)) : 0;
}

int GetPage(float position, int pageCount) {
  return int(std::nearbyint(float(std::max(pageCount - 1, 0)) * Math::Clamp01(position)));
}

float GetSwipeVelocity(const PointerEvent& drag, const ScrollView& view, float threshold) {
  const float velocity = view.GetVelocity().x;
  return std::abs(drag.way.x) > std::abs(drag.way.y) && std::abs(velocity) > threshold ? velocity : 0;
}

int GetDragTarget(int startPage, int releasePage, float swipeVelocity, int pageCount) {
  // A positive velocity moves the content right and so reveals the page before. The step counts
  // from the starting page: a swipe from 1 released over 2 ends on 2, not 3.
  const int step =
      swipeVelocity != 0 ? (swipeVelocity > 0 ? -1 : 1) : std::clamp(releasePage - startPage, -1, 1);
  return std::clamp(startPage + step, 0, std::max(pageCount - 1, 0));
}

Routine Scroll(Ref<ScrollView> view, float target, float seconds, EaseType easing) {
  const float start = view->GetNormalizedPosition(Axis::Horizontal);
  for (float elapsed = 0; elapsed < seconds;) {
    elapsed += GetTime().GetDeltaTime();
    const float progress = Ease(easing, Math::Clamp01(elapsed / seconds));
    view->SetNormalizedPosition(Axis::Horizontal, Math::LerpUnclamped(start, target, progress));
    co_yield Frame{};
  }
  // Reaches the target exactly, also when seconds is 0 and the loop never ran.
  view->SetNormalizedPosition(Axis::Horizontal, target);
}

}  // namespace Game::Paging
