/*
 * Hands the component classes of the developer tools to the registry, and those of the test scenes
 * after them.
 */
#include "devtools/RegisterDevTools.h"

#include "devtools/ErrorsConsole.h"
#include "devtools/FindOpponentStresser.h"
#include "devtools/LocalizationTestPopup.h"
#include "devtools/RegisterTestScenes.h"
#include "devtools/TutorialSkipper.h"
#include "devtools/cheats/CheatsPopup.h"
#include "engine/scene/Statics.h"

namespace Game {

void RegisterDevTools(GantryEngine::Registry& registry) {
  registry.Add<CheatsPopup>();
  registry.Add<ErrorsConsole>();
  registry.Add<FindOpponentStresser>();
  registry.Add<LocalizationTestPopup>();
  registry.Add<TutorialSkipper>();
  registry.Add<TutorialSkipperPlacer>();
  // The skipper's flag is static, so without this it would outlive the host.
  ResetWhenHostEnds(TutorialSkipper::Reset);
  RegisterTestScenes(registry);
}

}  // namespace Game
