#pragma once

#include <functional>
#include <string>

#include "base/Exceptions.h"
#include "engine/scene/Routine.h"
#include "foundation/Engine.h"

namespace Solvane {

class CheckStateException : public Exception {
public:
  CheckStateException(std::string current, std::string expected)
      : Exception("The state is not the expected one"),
        currentState(std::move(current)),
        expectedState(std::move(expected)) {}

  const std::string& GetCurrentState() const { return currentState; }
  const std::string& GetExpectedState() const { return expectedState; }

private:
  std::string currentState;
  std::string expectedState;
};

/// An expectation that a test script has about the game's state.
struct StateCheck {
  std::string name;
  std::function<bool()> holds;
  std::function<std::string()> currentState;
  std::function<std::string()> expectedState;
  std::function<void()> onError;
};

/// The body of a checking step, enabled in development only. A failed check is retried after three seconds,
/// and then throws a CheckStateException.
Routine CheckState(StateCheck check);

}  // namespace Solvane
