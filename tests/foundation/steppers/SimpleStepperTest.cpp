/*
 * Advances coroutines by hand and checks in which step each piece of them runs. The routines
 * append characters to a shared string, and each test compares that trace with the number of
 * updates made. Waiting, nesting, dropping a stepper from inside its own step, and groups are
 * covered.
 */
#include <gtest/gtest.h>

#include "foundation/steppers/SimpleStepper.h"

using namespace Solvane;
using GantryEngine::Frame;
using GantryEngine::Routine;

namespace {

std::string steps;
bool arrived;

// Writes a small letter for each pause and a capital at its end, so two pauses take three steps:
// a, a, A.
Routine Steps(char name, int pauses) {
  for (int i = 0; i < pauses; ++i) {
    steps += name;
    co_yield Frame{};
  }
  steps += static_cast<char>(std::toupper(name));
}

Routine Whole() {
  steps += '1';
  // The comma records every question as '?' and then answers with the flag.
  const auto wait = std::make_shared<SimpleWaitForStepper>([] { return steps += '?', arrived; });
  co_yield wait;
  steps += '2';
  co_yield Steps('a', 2);
  const auto nested = std::make_shared<SimpleStepper>(Steps('b', 1));
  co_yield nested;
  steps += '3';
}

TEST(SimpleStepper, GoesOnInTheStepInWhichWhatItWaitsForEnds) {
  steps.clear();
  arrived = false;
  SimpleStepper stepper(Whole());
  EXPECT_EQ(steps, "");
  const auto step = [&] {
    steps.clear();
    stepper.Update();
    return steps;
  };
  EXPECT_EQ(step(), "1");
  EXPECT_EQ(step(), "?");
  arrived = true;
  // The wait ends and the routine goes on in the same step, but the routine it yields next only
  // begins in the following one.
  EXPECT_EQ(step(), "?2");
  EXPECT_EQ(step(), "a");
  EXPECT_EQ(step(), "a");
  EXPECT_EQ(step(), "A");
  EXPECT_EQ(step(), "b");
  EXPECT_FALSE(stepper.Finished());
  EXPECT_EQ(step(), "B3");
  EXPECT_TRUE(stepper.Finished());
  EXPECT_EQ(step(), "");
}

std::unique_ptr<SimpleStepper> own;

Routine DropsItsOwn(bool nested) {
  const auto drop = std::make_shared<SimpleWaitForStepper>([] { return own = nullptr, true; });
  if (nested) co_yield drop;
  // Destroys the stepper that is running this very coroutine. The coroutine must stay alive until
  // its next pause, and must not be resumed after it.
  own = nullptr;
  steps += "runs to its pause";
  co_yield Frame{};
  steps += ", no further";
}

TEST(SimpleStepper, MayBeDroppedByItsOwnStep) {
  for (const bool nested : {false, true}) {
    steps.clear();
    own = std::make_unique<SimpleStepper>(DropsItsOwn(nested));
    // Plain, the first update drops the stepper. Nested, the first only reaches the wait and the
    // second drops it, so nothing after the wait runs.
    for (int i = 0; i < 3 && own != nullptr; ++i) own->Update();
    EXPECT_EQ(own, nullptr);
    EXPECT_EQ(steps, nested ? "" : "runs to its pause");
  }
}

TEST(SimpleSteppersGroup, AdvancesTheLastStartedFirst) {
  steps.clear();
  SimpleSteppersGroup group;
  const auto first = group.StartStepper(Steps('a', 1));
  group.StartStepper(Steps('b', 2));
  for (int i = 0; i < 4; ++i) group.Update();
  // The updates give "ba", "bA", "B" and nothing: b was started last and goes first in each.
  EXPECT_EQ(steps, "babAB");
  EXPECT_TRUE(first->Finished());
}

}  // namespace
