#include "foundation/RegisterFoundation.h"

#include "engine/registry/Registry.h"
#include "foundation/localization/GameLocalizationManager.h"
#include "foundation/localization/LocalizationConfig.h"
#include "foundation/notifications/NotificationsManager.h"
#include "foundation/simulation/FTestBenchmark.h"
#include "foundation/startup/ManagersInstantiator.h"

namespace Solvane {

void RegisterFoundation(Registry& r) {
  r.Add<LocalizationConfig>();
  r.Add<LocalizationManager>();
  r.Add<Game::GameLocalizationManager>();
  r.Add<NotificationsManager>();
  r.Add<ManagersInstantiator>();
  r.Add<ManagersInstantiatorFromResources>();
  r.Add<DeterministicSimulation::BenchmarkRunner>();
}

}  // namespace Solvane
