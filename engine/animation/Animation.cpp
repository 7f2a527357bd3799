/*
 * Advances the active animators of a host and ties the animation service to two steps of its
 * frames, one for tweens and one for animators. Animators enter and leave the service's list
 * themselves as they are enabled and disabled.
 */
#include "engine/animation/Animation.h"

#include "engine/scene/Host.h"

namespace GantryEngine {

// Works on a copy of the list, so each entry is tested when its turn comes: an earlier animator's
// events may have disabled or destroyed it.
void Animation::AdvanceAnimators(float seconds) {
  const auto all = animators;  // event handlers may switch nodes on and off
  for (const Ref<Animator>& animator : all)
    if (animator && animator->ActiveAndEnabled())
      GetLog().Guard(animator.Get(), [&] { animator->Advance(seconds); });
}

void AddAnimation(Host& host) {
  Animation& animation = host.Add(std::make_unique<Animation>());
  host.AddToFrame(FrameStep::Tweens, [&animation] { animation.AdvanceTweens(GetTime().GetDeltaTime()); });
  host.AddToFrame(FrameStep::Animators,
                  [&animation] { animation.AdvanceAnimators(GetTime().GetDeltaTime()); });
}

}  // namespace GantryEngine
