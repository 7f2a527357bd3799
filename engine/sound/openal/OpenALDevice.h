#pragma once

#include <memory>

#include "engine/sound/SoundDevice.h"

namespace GantryEngine {

/// The system's loudspeaker, or none when it has no device that works.
std::unique_ptr<SoundDevice> OpenSoundDevice();

}  // namespace GantryEngine
