/*
 * Drives a progress bar and writes the client's version. SetProgress moves the bar at once, while
 * SmoothProgressTo only sets a target that OnUpdate approaches frame by frame. An empty version
 * text marks that the version is still to be written, which has to wait until the server is
 * available.
 */
#include "menus/main/LoadingScreen.h"

#include "engine/math/Math.h"
#include "engine/scene/Time.h"
#include "menus/main/MenuUtils.h"
#include "server/Server.h"
#include "ui/framework/UIManager.h"

namespace Game {

using namespace Solvane;

namespace {

constexpr float PROGRESS_SMOOTHING_SECONDS = 0.25F;

}  // namespace

void LoadingScreen::Describe(Class<LoadingScreen>& c) {
  c.Name("Game.UI.LoadingScreen").Extends<UIScreen>();
  c.Field<&LoadingScreen::versionText>("versionText").Field<&LoadingScreen::progressBar>("progressBar");
}

Ref<LoadingScreen> LoadingScreen::FindOrShow() {
  if (const auto screen = FindActiveScreen<LoadingScreen>()) return screen;
  return UIManager::Instance()->ShowScreen<LoadingScreen>("LoadingScreen", UIScreenShowMode::ClosePrevious);
}

void LoadingScreen::OnInit(const UIBaseParameters* parameters) {
  UIScreen::OnInit(parameters);
  SetProgress(0);
  OnUpdate();  // so that the first frame shows the version
}

void LoadingScreen::SetProgress(float progress) {
  // Making both values equal and clearing the velocity ends a glide that is under way, as OnUpdate
  // then finds nothing left to move.
  currentProgress = targetProgress = progress;
  progressVelocity = 0;
  RefreshBar();
}

void LoadingScreen::OnUpdate() {
  if (versionText->GetText().empty() && GameServer::Server::IsAvailable())
    versionText->SetText(GetClientVersionText());
  if (currentProgress == targetProgress) return;
  // The velocity is carried from frame to frame, so a new target changes the bar's speed without a
  // jolt.
  currentProgress = Math::SmoothDamp(currentProgress, targetProgress, progressVelocity,
                                     PROGRESS_SMOOTHING_SECONDS, GetTime().GetSmoothDeltaTime());
  RefreshBar();
}

}  // namespace Game
