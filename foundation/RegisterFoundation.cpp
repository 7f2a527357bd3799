/*
 * Adds the foundation's types to the registry it is given, from localization and sound to startup,
 * utilities and simulation. It runs straight through without conditions and keeps no state, so
 * each call registers the whole list.
 */
#include "foundation/RegisterFoundation.h"

#include "engine/registry/Registry.h"
#include "foundation/localization/GameLocalizationManager.h"
#include "foundation/localization/LocalizationConfig.h"
#include "foundation/localization/TextLocalization.h"
#include "foundation/notifications/NotificationsManager.h"
#include "foundation/simulation/FTestBenchmark.h"
#include "foundation/simulation/FixedPointTypes.h"
#include "foundation/sound/SoundPlayers.h"
#include "foundation/startup/ManagersInstantiator.h"
#include "foundation/utils/LookAtCamera.h"
#include "foundation/utils/ParticleCleaners.h"
#include "foundation/utils/Samples.h"

namespace Solvane {

// Registry needs no namespace here because of the using directive in foundation/Engine.h; the
// header includes nothing and must spell it out.
void RegisterFoundation(Registry& r) {
  r.Add<LocalizationConfig>();
  r.Add<FontsManager>();
  r.Add<FontDefinition>();
  r.Add<LangDefinition>();
  r.Add<LocalizationManager>();
  r.Add<Game::GameLocalizationManager>();
  r.Add<TextLocalization>();
  r.Add<UITextComponentLocalization>();
  r.Add<SoundManager>();
  r.Add<SoundChannel>();
  r.Add<SoundClip>();
  r.Add<PlaySoundOnStart>();
  r.Add<PlayRandomSoundOnStart>();
  r.Add<PlaySoundClipOnStart>();
  r.Add<PlaySoundOnClickEvent>();
  r.Add<AnimationEventSoundPlayerProxy>();
  r.Add<NotificationsManager>();
  r.Add<ManagersInstantiator>();
  r.Add<ManagersInstantiatorFromResources>();
  r.Add<LookAtCamera>();
  r.Add<ParticleSystemAutoDestroy>();
  r.Add<AutoDestroyParticle>();
  r.Add<TestClass>();
  r.Add<TestCompression>();
  // The simulation's types lie in a nested namespace, which the using directive does not open, so
  // they are named with it.
  r.Add<DeterministicSimulation::BenchmarkRunner>();
  r.Add<DeterministicSimulation::fint>();
}

}  // namespace Solvane
