#pragma once

#include <memory>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"

namespace GantryEngine {

class Host;

/// The service that advances tweens and animators once a frame.
class Animation {
public:
  void AdvanceTweens(float seconds);
  void AdvanceAnimators(float seconds);

private:
  friend class Animator;
  friend class Tween;

  std::vector<std::shared_ptr<Tween::State>> tweens;  // in the order of their start
  std::vector<Ref<Animator>> animators;
};

/// Adds the animation service to a host and its frames.
void AddAnimation(Host& host);

}  // namespace GantryEngine
