#pragma once

#include "foundation/singletons/StateMachineSceneActorSingleton.h"

namespace Game {

enum class AnimationsTest { Loading = 0, Main = 1 };
constexpr auto EnumTable(AnimationsTest) {
  return Solvane::EnumMembers<AnimationsTest>(
      {{"Loading", AnimationsTest::Loading}, {"Main", AnimationsTest::Main}});
}

/// The base of the scene's states.
class AnimationsTestStateLogic : public Solvane::StateLogic<AnimationsTest, AnimationsTestStateLogic> {};

/// The state machine of the scene "AnimationsTest", in the place of GameLogic. It loads the packaged data
/// without a login, so there is no player, and then shows the cards' previews.
class AnimationsTestLogic final
    : public Solvane::StateMachineSceneActorSingleton<AnimationsTestLogic, AnimationsTest,
                                                      AnimationsTestStateLogic> {
public:
  static void Describe(GantryEngine::Class<AnimationsTestLogic>& c);

private:
  AnimationsTest GetDefaultState() override { return AnimationsTest::Loading; }
  void OnSetupStates() override;
};

}  // namespace Game
