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
  /// Raised when a state's logic has been entered. If a hook switches again, it is raised for both switches,
  /// each time with the final state.
  Event<TStateMachine&, const StateEventArgs<TState>&> onEnterState;

  void OnUpdate() final { this->Update(GetTime().GetUnscaledDeltaTime()); }

protected:
  virtual TState GetDefaultState() = 0;

  /// Registers a state's logic, replacing an earlier one.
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
