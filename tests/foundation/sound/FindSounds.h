#pragma once

#include "foundation/sound/SoundManager.h"

/// The places where a recording is heard at this moment, one for each channel that plays it.
inline std::vector<GantryEngine::Vector3> FindSounds(std::string_view clip) {
  std::vector<GantryEngine::Vector3> places;
  const auto& manager = Solvane::SoundManager::Instance()->GetNode();
  for (const auto& source : manager.GetComponentsBelow<GantryEngine::AudioSource>())
    if (source->Playing() && source->clip->ToString() == clip)
      places.push_back(source->GetTransform().GetPosition());
  return places;
}
