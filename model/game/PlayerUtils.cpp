/*
 * Reduces the device facts to one of the platform names.
 */
#include "model/game/PlayerUtils.h"

#include "engine/device/Device.h"

namespace GamePlayer {

std::string PlayerUtils::GetPlatformType() {
  using GantryEngine::Platform;
  const GantryEngine::DeviceFacts& facts = GantryEngine::GetDevice().facts;
  // Comes first, because the editor also runs on a desktop platform and would otherwise count as
  // Android.
  if (facts.insideEditor) return PlatformType::Editor;
  switch (facts.platform) {
    case Platform::IPhone: return PlatformType::Ios;
    case Platform::Android:
    case Platform::Windows:
    case Platform::Mac:
    case Platform::Linux: return PlatformType::Android;
  }
  return PlatformType::Unknown;
}

}  // namespace GamePlayer
