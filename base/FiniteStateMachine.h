#pragma once

// A small state machine with integer ids and one callback a state. A change that is asked for inside a
// callback takes effect at the start of the next Update, so a callback always runs to its end in its state.

#include <functional>
#include <map>
#include <set>
#include <string>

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

  /// An id that exists raises an ArgumentException.
  FSMState& AddState(int stateId, const std::string& stateName);

  /// Both return whether the state exists. An unknown one leaves no current state, or no pending change.
  bool SetInitialState(int state);
  bool ChangeToState(int newState);

  /// Flags of the owner, cleared at every change of state. Returns whether the flag is new.
  bool SetTrigger(const std::string& triggerName) { return triggers.insert(triggerName).second; }
  void ClearTrigger(const std::string& triggerName) { triggers.erase(triggerName); }
  void ClearAllTriggers() { triggers.clear(); }

  /// Whether this is the first update since the state was entered.
  bool FirstTimeInState() const { return triggers.contains(FIRST_TIME); }

  void Update();

private:
  static constexpr const char* FIRST_TIME = "__firstTime__";

  FSMState* Find(int state);

  std::map<int, FSMState> states;
  std::set<std::string, std::less<>> triggers;
  FSMState* currentState = nullptr;
  FSMState* nextState = nullptr;
};

}  // namespace Solvane
