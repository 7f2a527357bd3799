/*
 * Puts a splash into the container and stands between it and the rest of the game. The splash's
 * sound is only noted at init and played by the next OnUpdate; its end is passed on to
 * onSplashEnded.
 */
#include "app/SolvaneSplashScreen.h"

#include "engine/resources/Instantiate.h"
#include "foundation/sound/SoundManager.h"

namespace Game {

using namespace Solvane;

void SolvaneSplashScreen::Describe(Class<SolvaneSplashScreen>& c) {
  c.Name("Game.UI.SolvaneSplashScreen").Extends<UIScreen>();
  c.Field<&SolvaneSplashScreen::splashBlueprint>("splashBlueprint");
  c.Field<&SolvaneSplashScreen::container>("container");
}

void SolvaneSplashScreen::OnInit(const UIBaseParameters* parameters) {
  UIScreen::OnInit(parameters);
  splash = Instantiate(splashBlueprint, container.Get());
  splash->Initialize(Bound(this, [this](Ref<AudioClip> clip) { playFxOnNextUpdate = clip; }),
                     Bound(this, [this] { OnSplashEnded(); }));
  splash->Show(true);
}

void SolvaneSplashScreen::OnUpdate() {
  // The exchange empties the field, so the clip plays once.
  if (playFxOnNextUpdate) SoundManager::Instance()->PlayUISound(std::exchange(playFxOnNextUpdate, nullptr));
}

void SolvaneSplashScreen::OnSplashEnded() {
  // The owner sets this after the screen has been shown, so it may still be empty.
  if (onSplashEnded) onSplashEnded();
}

}  // namespace Game
