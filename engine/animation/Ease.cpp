#include "engine/animation/Ease.h"

#include <cmath>
#include <numbers>

namespace GantryEngine {

namespace {

constexpr float PI = std::numbers::pi_v<float>;
constexpr float SWING = 0.3F;          // time of one swing of Elastic and Punch
constexpr float OVERSHOOT = 1.70158F;  // goes a tenth too far

float BounceOut(float t) {
  // Four parabolas, each landing at 1: where it is highest, and how high it leaves the ground.
  if (t < 1 / 2.75F) return 7.5625F * t * t;
  if (t < 2 / 2.75F) return 7.5625F * (t - 1.5F / 2.75F) * (t - 1.5F / 2.75F) + 0.75F;
  if (t < 2.5F / 2.75F) return 7.5625F * (t - 2.25F / 2.75F) * (t - 2.25F / 2.75F) + 0.9375F;
  return 7.5625F * (t - 2.625F / 2.75F) * (t - 2.625F / 2.75F) + 0.984375F;
}

// The slow start of each family; its other two members are made of it.
using Start = float (*)(float t);
constexpr Start STARTS[] = {
    [](float t) { return 1 - std::cos(t * PI / 2); },
    [](float t) { return t * t; },
    [](float t) { return t * t * t; },
    [](float t) { return t * t * t * t; },
    [](float t) { return t * t * t * t * t; },
    [](float t) { return (std::exp2(10 * t) - 1) / 1023; },
    [](float t) { return 1 - std::sqrt(1 - t * t); },
    [](float t) { return std::exp2(10 * (t - 1)) * std::cos((t - 1) * 2 * PI / SWING); },
    [](float t) { return t * t * ((OVERSHOOT + 1) * t - OVERSHOOT); },
    [](float t) { return 1 - BounceOut(1 - t); },
};

}  // namespace

float Ease(EaseType type, float time) {
  if (time <= 0 || (time >= 1 && type == EaseType::Punch)) return 0;
  if (time >= 1) return 1;
  if (type == EaseType::Linear) return time;
  if (type == EaseType::Punch) return std::exp2(-10 * time) * std::sin(time * 2 * PI / SWING);

  const int number = int(type) - (type > EaseType::Punch ? 2 : 1);
  const Start start = STARTS[number / 3];
  if (number % 3 == 0) return start(time);
  if (number % 3 == 1) return 1 - start(1 - time);
  return time < 0.5F ? start(2 * time) / 2 : 1 - start(2 - 2 * time) / 2;
}

}  // namespace GantryEngine
