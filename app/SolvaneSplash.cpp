/*
 * Switches the splash on and off and passes its sound and the end of its animation to two
 * callbacks. Initialize has to come before Show(true), which asks for the sound at once and drops
 * it when no callback is set.
 */
#include "app/SolvaneSplash.h"

#include "engine/registry/Class.h"
#include "engine/scene/SceneNode.h"

namespace Solvane {

void SolvaneSplash::Describe(Class<SolvaneSplash>& c) {
  c.Name("Solvane.Splash.SolvaneSplash").Extends<Component>();
  c.Field<&SolvaneSplash::splashCamera>("SplashCamera").Field<&SolvaneSplash::solvFx>("SolvFx");
  c.Callable<&SolvaneSplash::OnSplashAnimEnded>("OnSplashAnimEnded");
}

void SolvaneSplash::Initialize(OnPlaySfx playSfx, std::function<void()> splashEnded) {
  onPlaySfx = std::move(playSfx);
  onSplashEnded = std::move(splashEnded);
}

void SolvaneSplash::Show(bool show) {
  if (show && onPlaySfx) onPlaySfx(solvFx);
  splashCamera->SetEnabled(show);
  GetNode().SetActive(show);
}

void SolvaneSplash::OnSplashAnimEnded() {
  if (onSplashEnded) onSplashEnded();
}

}  // namespace Solvane
