#pragma once

#include "app/SolvaneSplash.h"
#include "ui/framework/UIScreen.h"

namespace Game {

/// The first screen: it plays the maker's splash.
class SolvaneSplashScreen final : public Solvane::UIScreen {
public:
  static void Describe(GantryEngine::Class<SolvaneSplashScreen>& c);

  std::function<void()> onSplashEnded;

  void OnUpdate() override;

protected:
  void OnInit(const Solvane::UIBaseParameters* parameters) override;

private:
  void OnSplashEnded();

  GantryEngine::Ref<Solvane::SolvaneSplash> splashBlueprint;
  GantryEngine::Ref<GantryEngine::Transform> container;
  GantryEngine::Ref<Solvane::SolvaneSplash> splash;
  GantryEngine::Ref<GantryEngine::AudioClip> playFxOnNextUpdate;  // the managers are still being made at init
};

}  // namespace Game
