/*
 * Runs a development step that waits for a state to hold, and checks how long it takes and what it
 * logs. The check and its condition read the globals below, so they are set before each Run.
 */
#include "tasks/runtime/StateCheck.h"
#include "tests/tasks/TaskTest.h"

namespace {

int energy = 0;
bool enabled = true;

Routine CheckEnergy(SubTask& /*step*/) {
  StateCheck check;
  check.name = "energy";
  check.holds = [] { return energy == 5; };
  check.currentState = [] { return std::to_string(energy); };
  check.expectedState = [] { return "5"; };
  // Changes the state before it is logged, so the log shows -1 and not 4.
  check.onError = [] { energy = -1; };
  return CheckState(std::move(check));
}

constexpr StepRow STEPS[] = {StepRow("CheckEnergy", "", CheckEnergy).ForDevelopment([] { return enabled; })};

TEST_F(TaskTest, ChecksOfTheState) {
  device.facts.developmentBuild = true;
  if (FindStep("Test.CheckEnergy") == nullptr) AddSteps("Test", STEPS);
  const std::string steps = "Test.CheckEnergy();";

  enabled = true;
  energy = 5;
  Run(steps);
  EXPECT_EQ(logged, Lines{"Log: Check Status Completed: energy"});
  EXPECT_EQ(frames, 1);

  logged.clear();
  energy = 4;
  Run(steps);
  EXPECT_EQ(frames, 13);  // more than three seconds
  EXPECT_EQ(logged, (Lines{"Log: Expected: 5\nCurrent: -1",
                           "Error: Error updating check state task with id 'Steps', \nCurrent State -1 \n "
                           "Expected State 5"}));

  logged.clear();
  enabled = false;
  Run(steps);
  // The energy is still wrong here, but a disabled step checks nothing and logs nothing.
  EXPECT_EQ(frames, 1);
  EXPECT_EQ(logged, Lines());
}

}  // namespace
