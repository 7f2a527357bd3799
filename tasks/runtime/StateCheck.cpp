/*
 * Runs one state check as a routine, with a single second try after a wait. A state that comes
 * right during the wait is noticed only at its end.
 */
#include "tasks/runtime/StateCheck.h"

#include "engine/scene/Log.h"
#include "engine/scene/Time.h"

namespace Solvane {

namespace {

constexpr double PATIENCE = 3;  // seconds

}  // namespace

// The check is taken by value because the routine outlives the call that creates it.
Routine CheckState(StateCheck check) {
  if (check.holds()) {
    GetLog().Info("Check Status Completed: " + check.name);
  } else {
    const double start = GetTime().GetUnscaledTime();
    while (GetTime().GetUnscaledTime() - start <= PATIENCE) co_yield Frame{};
    if (!check.holds()) {
      check.onError();
      GetLog().Info("Expected: " + check.expectedState() + "\nCurrent: " + check.currentState());
      throw CheckStateException(check.currentState(), check.expectedState());
    }
  }
  co_yield Frame{};
}

}  // namespace Solvane
