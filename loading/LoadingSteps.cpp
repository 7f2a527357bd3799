/*
 * Steps for the loading sequence: they set the display's sleep and frame rate, load the view
 * catalogs from the game's catalogs, and read local properties from a text resource.
 */
#include "loading/LoadingSteps.h"

#include <sstream>

#include "engine/device/Device.h"
#include "engine/resources/TextResource.h"
#include "engine/scene/Log.h"
#include "engine/scene/Time.h"
#include "foundation/startup/AssetsManager.h"
#include "model/catalogs/Catalogs.h"
#include "model/views/ViewCatalogs.h"
#include "server/account/LocalProperties.h"

namespace Game::LoadingSteps {

using namespace Solvane;

void RestoreDisplayDefaults() {
  GetDevice().SetScreenSleep(true);
  GetTime().SetTargetFrameRate(60);
}

void InitViewCatalog() { GameCatalog::ViewCatalogs::LoadFromResources(GameCatalog::Catalogs::Instance()); }

void InitLocalProperties() {
  GetLog().Guard(nullptr, [] {
    const auto file = AssetsManager::Load<TextResource>(LOCAL_PROPERTIES_PATH);
    // A missing file is no error: it is noted in the log, and the properties stay as they are.
    if (!file) return GetLog().Info(std::string("File ") + LOCAL_PROPERTIES_PATH + " not found");
    std::istringstream reader(file->GetText());
    // Filled apart and handed over after Load has returned, so that an exception while reading
    // leaves the current properties untouched.
    Properties properties;
    properties.Load(reader);
    GameSettings::LocalProperties::SetProperties(std::move(properties));
  });
}

}  // namespace Game::LoadingSteps
