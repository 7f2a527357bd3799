/*
 * Runs the current state's callback on each Update and moves between states by a pending pointer.
 * ChangeToState only notes the target; the next Update makes the change, before it runs a
 * callback.
 */
#include "base/FiniteStateMachine.h"

#include "base/Exceptions.h"

namespace Solvane {

FSMState& FSMState::SetInStateMethod(StateMethod newMethod) {
  inStateMethod = std::move(newMethod);
  return *this;
}

void FSMState::Execute() const {
  if (inStateMethod) inStateMethod();
}

FSMState& FiniteStateMachine::AddState(int stateId, const std::string& stateName) {
  // An existing state is left untouched. The map never moves its elements, so the returned
  // reference and the state pointers stay valid as more are added.
  const auto [place, added] = states.try_emplace(stateId, stateId, stateName);
  if (!added) throw ArgumentException("stateId: " + std::to_string(stateId) + " already exists.");
  return place->second;
}

bool FiniteStateMachine::SetTrigger(std::string_view triggerName) {
  if (IsSet(triggerName)) return false;
  triggers.emplace_back(triggerName);
  return true;
}

FSMState* FiniteStateMachine::Find(int state) {
  const auto place = states.find(state);
  return place == states.end() ? nullptr : &place->second;
}

bool FiniteStateMachine::SetInitialState(int state) {
  SetTrigger(FIRST_TIME);
  currentState = Find(state);
  return currentState != nullptr;
}

bool FiniteStateMachine::ChangeToState(int newState) {
  nextState = Find(newState);
  return nextState != nullptr;
}

void FiniteStateMachine::Update() {
  // Asking for the state that is already current changes nothing and does not count as a new
  // entry.
  if (currentState && nextState && currentState != nextState) {
    ClearAllTriggers();
    currentState = nextState;
    SetTrigger(FIRST_TIME);
  }
  if (currentState) {
    currentState->Execute();
    // Cleared after the callback, which thus sees FirstTimeInState as true during one update per
    // entry.
    ClearTrigger(FIRST_TIME);
  }
}

}  // namespace Solvane
