#pragma once

#include "base/Enumeration.h"

namespace GantryEngine {

// clang-format off

/// How a change speeds up and slows down on its way. Templates and scripts store the numbers.
enum class EaseType {
  Linear,
  SineIn, SineOut, SineInOut,
  QuadIn, QuadOut, QuadInOut,
  CubicIn, CubicOut, CubicInOut,
  QuartIn, QuartOut, QuartInOut,
  QuintIn, QuintOut, QuintInOut,
  ExpoIn, ExpoOut, ExpoInOut,
  CircIn, CircOut, CircInOut,
  ElasticIn, ElasticOut, ElasticInOut,
  Punch,  // swings around the start and comes back to it
  BackIn, BackOut, BackInOut,
  BounceIn, BounceOut, BounceInOut,
};
constexpr auto EnumTable(EaseType) {
  using enum EaseType;
  return Solvane::EnumMembers<EaseType>({
      {"Linear", Linear},
      {"SineIn", SineIn}, {"SineOut", SineOut}, {"SineInOut", SineInOut},
      {"QuadIn", QuadIn}, {"QuadOut", QuadOut}, {"QuadInOut", QuadInOut},
      {"CubicIn", CubicIn}, {"CubicOut", CubicOut}, {"CubicInOut", CubicInOut},
      {"QuartIn", QuartIn}, {"QuartOut", QuartOut}, {"QuartInOut", QuartInOut},
      {"QuintIn", QuintIn}, {"QuintOut", QuintOut}, {"QuintInOut", QuintInOut},
      {"ExpoIn", ExpoIn}, {"ExpoOut", ExpoOut}, {"ExpoInOut", ExpoInOut},
      {"CircIn", CircIn}, {"CircOut", CircOut}, {"CircInOut", CircInOut},
      {"ElasticIn", ElasticIn}, {"ElasticOut", ElasticOut}, {"ElasticInOut", ElasticInOut},
      {"Punch", Punch},
      {"BackIn", BackIn}, {"BackOut", BackOut}, {"BackInOut", BackInOut},
      {"BounceIn", BounceIn}, {"BounceOut", BounceOut}, {"BounceInOut", BounceInOut},
  });
}

// clang-format on

/// The eased progress at a normalised time of 0…1. Elastic, Punch and Back overshoot that range.
float Ease(EaseType type, float time);

}  // namespace GantryEngine
