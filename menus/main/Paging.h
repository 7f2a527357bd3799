#pragma once

// The rules of a horizontal scroll view that comes to rest on whole pages.

#include "engine/animation/Ease.h"
#include "engine/scene/Routine.h"
#include "engine/ui/widgets/ScrollView.h"
#include "ui/common/Namespaces.h"

namespace Game::Paging {

/// The scroll position of a page, from 0 to 1; 0 when there is only one page.
float GetPosition(int page, int pageCount);
/// The page nearest to a scroll position.
int GetPage(float position, int pageCount);
/// The velocity of a drag that has ended as a swipe; 0 when it was slow, or went farther up or down than
/// sideways.
float GetSwipeVelocity(const PointerEvent& drag, const ScrollView& view, float threshold);
/// The page on which a drag comes to rest: at most one away from where it began.
int GetDragTarget(int startPage, int releasePage, float swipeVelocity, int pageCount);
/// Eases a view from where it is to a scroll position.
Routine Scroll(Ref<ScrollView> view, float target, float seconds, EaseType easing);

}  // namespace Game::Paging
