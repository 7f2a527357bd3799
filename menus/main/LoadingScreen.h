#pragma once

#include "engine/ui/text/Text.h"
#include "engine/ui/widgets/Slider.h"
#include "ui/framework/UIScreen.h"

namespace Game {

/// Shows how far the login and loading have come, in percent, and the client's version.
class LoadingScreen final : public Solvane::UIScreen {
public:
  static void Describe(GantryEngine::Class<LoadingScreen>& c);

  /// The active loading screen, or else a new one in place of the other screens.
  static GantryEngine::Ref<LoadingScreen> FindOrShow();

  /// Sets the bar at once.
  void SetProgress(float progress);
  /// Lets the bar glide to a value.
  void SmoothProgressTo(float progress) { targetProgress = progress; }

  void OnUpdate() override;

protected:
  void OnAwake() override { versionText->SetText(""); }
  void OnInit(const Solvane::UIBaseParameters* parameters) override;

private:
  void RefreshBar() { progressBar->SetValue(currentProgress / 100); }

  GantryEngine::Ref<GantryEngine::Text> versionText;
  GantryEngine::Ref<GantryEngine::Slider> progressBar;
  float currentProgress = 0;
  float targetProgress = 0;
  float progressVelocity = 0;
};

}  // namespace Game
