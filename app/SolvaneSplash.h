#pragma once

#include <functional>

#include "engine/drawing/Camera.h"
#include "engine/sound/AudioClip.h"
#include "foundation/Engine.h"

namespace Solvane {

/// The maker's splash animation. The last event of its animator calls OnSplashAnimEnded.
class SolvaneSplash final : public Component {
public:
  using OnPlaySfx = std::function<void(Ref<AudioClip>)>;

  static void Describe(Class<SolvaneSplash>& c);

  /// Stores who plays the splash's sound and who hears of its end. Either may be null.
  void Initialize(OnPlaySfx playSfx, std::function<void()> splashEnded);
  /// Switches the splash and its camera on, asking for its sound, or off.
  void Show(bool show);
  /// Reports the end of the animation.
  void OnSplashAnimEnded();

private:
  Ref<Camera> splashCamera;
  Ref<AudioClip> solvFx;
  OnPlaySfx onPlaySfx;
  std::function<void()> onSplashEnded;
};

}  // namespace Solvane
