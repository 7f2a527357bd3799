/*
 * Runs a fixed chain of loading steps, with a higher progress mark after each. Begin must come
 * before Load, which uses the screen found there. The last step ends in a callback, so the owner
 * learns of the end by polling Finished.
 */
#include "devtools/TestSceneLoading.h"

#include "engine/resources/Resources.h"
#include "engine/resources/TextResource.h"
#include "loading/LoadingSteps.h"
#include "model/catalogs/Catalogs.h"
#include "scripting/TasksLoader.h"

namespace Game {

using namespace GantryEngine;

namespace {

void InstallPackagedCatalogs() {
  const Ref<TextResource> document = GetResources().Load<TextResource>("Catalogs/Catalogs");
  GameCatalog::Catalogs::LoadFromJson(document->GetText());
  // The text is read from the document, so the release has to follow the parsing.
  GetResources().Release(document);
}

}  // namespace

void TestSceneLoading::Begin() {
  LoadingSteps::RestoreDisplayDefaults();
  loadingComplete = false;
  loadingScreen = LoadingScreen::FindOrShow();
}

void TestSceneLoading::Load(float firstProgress, std::function<void()> onLoaded) {
  loadingScreen->SmoothProgressTo(firstProgress);
  InstallPackagedCatalogs();
  loadingScreen->SmoothProgressTo(30);
  LoadingSteps::InitViewCatalog();
  loadingScreen->SmoothProgressTo(50);
  LoadingSteps::InitLocalProperties();
  loadingScreen->SmoothProgressTo(75);
  TasksLoader::LoadTaskManager(Bound(&GetScreen(), [this, onLoaded = std::move(onLoaded)] {
    loadingScreen->SetProgress(100);
    if (onLoaded) onLoaded();
    // Set last, so that Finished stays false until onLoaded has done its work, or if it throws.
    loadingComplete = true;
  }));
}

bool TestSceneLoading::Finished(float seconds, int frames) const {
  return loadingComplete && LoadingSteps::ShownLongEnough(seconds, frames);
}

}  // namespace Game
