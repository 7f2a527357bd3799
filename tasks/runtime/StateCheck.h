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

/// What a script for testers expects of the game.
struct StateCheck {
  std::string name;
  std::function<bool()> holds;
  std::function<std::string()> currentState;
  std::function<std::string()> expectedState;
  std::function<void()> onError;
};

/// The body of a checking step, whose row is `enabled` in development only. What doesn't hold at once is
/// asked again after three seconds, and then raises a CheckStateException.
Routine CheckState(StateCheck check);

}  // namespace Solvane
