#pragma once

// A small state machine with integer ids and one callback a state. A change that is asked for inside a
// callback takes effect at the start of the next Update, so a callback always runs to its end in its state.

#include <algorithm>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace Solvane {

using StateMethod = std::function<void()>;

class FSMState {
public:
  FSMState(int stateId, std::string stateName) : id(stateId), name(std::move(stateName)) {}

  int GetId() const { return id; }
  const std::string& GetName() const { return name; }

  /// Sets what runs on every update in this state; returns the state, to chain after AddState.
  FSMState& SetInStateMethod(StateMethod newMethod);
  void Execute() const;

private:
  StateMethod inStateMethod;
  int id;
  std::string name;
};

class FiniteStateMachine {
public:
  FiniteStateMachine() = default;
  FiniteStateMachine(const FiniteStateMachine&) = delete;
  FiniteStateMachine& operator=(const FiniteStateMachine&) = delete;

  /// Adds a state. A duplicate id raises an ArgumentException.
  FSMState& AddState(int stateId, const std::string& stateName);

  /// Both return whether the state exists. An unknown one leaves no current state, or no pending change.
  bool SetInitialState(int state);
  bool ChangeToState(int newState);

  /// Sets a trigger, a flag that is cleared at every change of state. Returns whether it was not yet set.
  bool SetTrigger(std::string_view triggerName);
  void ClearTrigger(std::string_view triggerName) { std::erase(triggers, triggerName); }
  void ClearAllTriggers() { triggers.clear(); }

  /// Whether this is the first update since the state was entered.
  bool FirstTimeInState() const { return IsSet(FIRST_TIME); }

  void Update();

private:
  static constexpr std::string_view FIRST_TIME = "__firstTime__";

  FSMState* Find(int state);
  bool IsSet(std::string_view triggerName) const {
    return std::find(triggers.begin(), triggers.end(), triggerName) != triggers.end();
  }

  std::map<int, FSMState> states;
  std::vector<std::string> triggers;  // no set: a change of state must not allocate
  FSMState* currentState = nullptr;
  FSMState* nextState = nullptr;
};

}  // namespace Solvane
