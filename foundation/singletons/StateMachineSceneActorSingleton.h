#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Time.h"
#include "foundation/singletons/SceneActorSingleton.h"
#include "foundation/singletons/StateMachine.h"

namespace Solvane {

template <class TState>
class StateEventArgs {
public:
  explicit StateEventArgs(TState newState) : state(newState) {}
  static void Describe(Class<StateEventArgs>& c) { c.template Property<&StateEventArgs::GetState>("State"); }

  TState GetState() const { return state; }

private:
  TState state;
};

/// A manager that is a state machine (see StateMachine.h). It enters its first state when it is initialised,
/// and its logics run on the unscaled time of every frame.
template <class TStateMachine, class TState, class TStateLogic>
class StateMachineSceneActorSingleton : public SceneActorSingleton<TStateMachine>,
                                        public StateMachine<TState, TStateLogic> {
public:
  /// When a state's logic has been entered. A hook that switches on raises it for both switches, with the
  /// state in which they ended.
  Event<TStateMachine&, const StateEventArgs<TState>&> onEnterState;

  void OnUpdate() final { this->Update(GetTime().GetUnscaledDeltaTime()); }

protected:
  virtual TState GetDefaultState() = 0;

  /// A second logic for a state takes the place of the first.
  template <std::derived_from<TStateLogic> T>
  void AddState(TState newState) {
    this->template SetState<T>(newState);
  }

  void Initialize() override { this->Init(GetDefaultState()); }
  void OnStateEntered() override {
    onEnterState.Raise(static_cast<TStateMachine&>(*this), StateEventArgs<TState>(this->GetState()));
  }
};

}  // namespace Solvane
