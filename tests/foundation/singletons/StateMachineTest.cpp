/*
 * Drives a state machine through its hooks, once as a singleton component updated by frames and
 * once as a plain object updated by hand. The state logics write each entry, exit and update into
 * one shared list, so the tests can compare the exact order of hooks and events. Special logics
 * switch again while entering or throw while leaving.
 */
#include "foundation/singletons/StateMachineSceneActorSingleton.h"
#include "tests/foundation/FoundationTest.h"

using namespace Solvane;

namespace {

enum class Step { Splash, Loading, Main, Lost };
constexpr auto EnumTable(Step) {
  return EnumMembers<Step>(
      {{"Splash", Step::Splash}, {"Loading", Step::Loading}, {"Main", Step::Main}, {"Lost", Step::Lost}});
}

Lines told;

class StepLogic : public StateLogic<Step, StepLogic> {
protected:
  // Uses the machine's state at the moment of the call, so "Splash left" also proves that the
  // state changes after the exit hook.
  void Tell(const std::string& what) { told.push_back(EnumText(stateMachine->GetState()) + what); }
  void OnEnterState() override { Tell(" entered"); }
  void OnExitState() override { Tell(" left"); }
  void OnUpdateState() override {
    Tell(" " + std::to_string(stateUpdatesCount) + " " + Value(stateTime).ToString());
  }
};
class Loading : public StepLogic {
  void OnEnterState() override {
    // Must come before the switch; afterwards the machine is in Main and the line would read "Main
    // entered".
    StepLogic::OnEnterState();
    stateMachine->SwitchToState(Step::Main);
  }
};
class Failing : public StepLogic {
  void OnExitState() override { throw InvalidOperationException("stays"); }
};

class Flow : public StateMachineSceneActorSingleton<Flow, Step, StepLogic> {
protected:
  Step GetDefaultState() override { return Step::Splash; }
  void OnInit() override { told.push_back("init"); }
  void OnSetupStates() override {
    // The next line replaces this logic. If it stayed, leaving Splash would throw.
    AddState<Failing>(Step::Splash);
    AddState<StepLogic>(Step::Splash);
    AddState<Loading>(Step::Loading);
    AddState<StepLogic>(Step::Main);
  }
};

class StateMachineTest : public FoundationTest {
protected:
  StateMachineTest() { told.clear(); }
};

TEST_F(StateMachineTest, LeavesEntersAndTells) {
  const auto flow = SceneNode::Create("flow")->AddComponent<Flow>();
  const auto listening = flow->onEnterState.Subscribe([&](Flow& sender, const StateEventArgs<Step>& args) {
    EXPECT_EQ(&sender, flow.Get());
    told.push_back("event " + Value(args).GetType()->FindMember("State")->Get(&args).ToString());
  });
  // State time ignores the time scale: with scale 0 the two frames still add up to 0.25 and 0.75.
  GetTime().SetTimeScale(0);
  host.RunFrame(0.25F);
  host.RunFrame(0.5F);
  // Switching to the current state is a full exit and entry, so the update count and the time
  // start again.
  flow->SwitchToState(Step::Splash);
  host.RunFrame(0.25F);
  EXPECT_EQ(told, (Lines{"init", "Splash entered", "Splash 1 0.25", "Splash 2 0.75", "Splash left",
                         "Splash entered", "event Splash", "Splash 1 0.25"}));

  told.clear();
  // Loading switches on to Main while it is being entered. The inner switch raises its event
  // first, then the outer one raises its own, and both report Main.
  flow->SwitchToState(Step::Loading);
  EXPECT_EQ(told, (Lines{"Splash left", "Loading entered", "Loading left", "Main entered", "event Main",
                         "event Main"}));

  told.clear();
  // Lost has no logic: the state changes and an error is logged, but no event follows and the time
  // stays 0.
  flow->SwitchToState(Step::Lost);
  host.RunFrame(0.25F);
  EXPECT_EQ(told, Lines{"Main left"});
  EXPECT_EQ(logged, Lines{"Error: Missing GameStateLogic for state Lost"});
  EXPECT_EQ(flow->GetState(), Step::Lost);
  EXPECT_EQ(flow->GetStateLogic(), nullptr);
  EXPECT_EQ(flow->GetStateTime(), 0);
}

class PlainFlow : public StateMachine<Step, StepLogic> {
public:
  bool twice = false;

private:
  void OnSetupStates() override {
    AddState<Failing>(Step::Splash);
    if (twice) AddState<StepLogic>(Step::Splash);
  }
};

TEST_F(StateMachineTest, AnErrorOfAHookReachesWhoSwitches) {
  PlainFlow flow;
  flow.Init(Step::Splash);
  // The exit hook throws before the state changes, so the machine remains in Splash and can still
  // be updated.
  EXPECT_THROW(flow.SwitchToState(Step::Main), InvalidOperationException);
  EXPECT_EQ(flow.GetState(), Step::Splash);
  flow.Update(0.5F);
  EXPECT_EQ(told, (Lines{"Splash entered", "Splash 1 0.5"}));
  PlainFlow wrong;
  // Has to be set before Init, which calls OnSetupStates. Unlike Flow, this machine refuses a
  // second logic for a state.
  wrong.twice = true;
  EXPECT_THROW(wrong.Init(Step::Splash), DuplicateKeyException);
}

}  // namespace
