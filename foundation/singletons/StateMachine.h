#pragma once

// State machines whose states are the values of an enumeration, with one object that does the work of each:
//
//   class GameStateLogic : public StateLogic<GameState, GameStateLogic> {};
//   class GameStateMain : public GameStateLogic { void OnEnterState() override; … };
//
// A logic reaches its machine through `stateMachine` and lives as long as it: what it keeps in its fields is
// still there when its state is entered again. Any hook may switch the state.

#include <map>
#include <memory>

#include "base/Enumeration.h"
#include "base/Exceptions.h"
#include "engine/scene/Log.h"
#include "foundation/Engine.h"

namespace Solvane {

template <class TState, class TStateLogic>
class StateMachineInterface {
public:
  virtual ~StateMachineInterface() = default;
  /// The state switched to last, also when it has no logic.
  virtual TState GetState() const = 0;
  /// The current state's logic; null when it has none.
  virtual TStateLogic* GetStateLogic() const = 0;
  virtual float GetStateTime() const = 0;
  /// Switches the state; the current one is left and re-entered. Exceptions from hooks propagate.
  virtual void SwitchToState(TState newState) = 0;
};

template <class TState, class TStateLogic>
class StateMachine;

template <class TState, class TStateLogic>
class StateLogic {
public:
  using Machine = StateMachineInterface<TState, TStateLogic>;

  virtual ~StateLogic() = default;

  /// Unscaled seconds since the state was entered.
  float GetStateTime() const { return stateTime; }

  // The machine calls these.
  void EnterState() {
    stateTime = 0;
    stateUpdatesCount = 0;
    OnEnterState();
  }
  void ExitState() { OnExitState(); }
  void Update(float deltaTime) {
    stateTime += deltaTime;
    ++stateUpdatesCount;
    OnUpdateState();
  }

protected:
  virtual void OnEnterState() {}
  virtual void OnExitState() {}
  virtual void OnUpdateState() {}

  Machine* stateMachine = nullptr;
  float stateTime = 0;
  int stateUpdatesCount = 0;  // since the state was entered

private:
  friend class StateMachine<TState, TStateLogic>;
};

template <class TState, class TStateLogic>
class StateMachine : public StateMachineInterface<TState, TStateLogic> {
public:
  TState GetState() const override { return state; }
  TStateLogic* GetStateLogic() const override { return stateLogic.get(); }
  float GetStateTime() const override { return stateLogic == nullptr ? 0 : stateLogic->GetStateTime(); }
  void SwitchToState(TState newState) override;

  void Init(TState firstState) {
    OnInit();
    OnSetupStates();
    SwitchToState(firstState);
  }
  void Update(float deltaTime) {
    if (const auto current = stateLogic) current->Update(deltaTime);
  }

protected:
  virtual void OnInit() {}
  /// Calls AddState once for each state.
  virtual void OnSetupStates() = 0;
  /// Called after every switch to a state that has a logic.
  virtual void OnStateEntered() {}

  /// Registers a state's logic; a second one for the same state throws a DuplicateKeyException.
  template <std::derived_from<TStateLogic> T>
  void AddState(TState newState) {
    if (stateLogics.contains(newState)) throw DuplicateKeyException(EnumText(newState));
    SetState<T>(newState);
  }
  template <std::derived_from<TStateLogic> T>
  void SetState(TState newState) {
    const auto logic = std::make_shared<T>();
    static_cast<StateLogic<TState, TStateLogic>&>(*logic).stateMachine = this;
    stateLogics[newState] = logic;
  }

private:
  TState state{};
  std::shared_ptr<TStateLogic> stateLogic;  // none in a state without one
  std::map<TState, std::shared_ptr<TStateLogic>> stateLogics;
};

template <class TState, class TStateLogic>
void StateMachine<TState, TStateLogic>::SwitchToState(TState newState) {
  if (const auto former = stateLogic) former->ExitState();
  stateLogic = nullptr;
  state = newState;
  const auto found = stateLogics.find(newState);
  if (found == stateLogics.end())
    return GetLog().Error("Missing GameStateLogic for state " + EnumText(newState));
  stateLogic = found->second;
  found->second->EnterState();
  OnStateEntered();
}

}  // namespace Solvane
