#include "foundation/steppers/SimpleStepper.h"

namespace Solvane {

namespace {

/// Advances what the routine waits for by one step. False when that has ended.
bool AdvanceNested(Routine::Pause& pause) {
  if (const auto* stepper = std::get_if<std::shared_ptr<Stepper>>(&pause); stepper != nullptr && *stepper) {
    const auto waitedFor = *stepper;  // its step may drop the routine
    return waitedFor->Advance();
  }
  auto* const nested = std::get_if<Routine>(&pause);
  return nested != nullptr && nested->Advance();
}

Routine WaitFor(std::function<bool()> condition) {
  while (!condition()) co_yield Frame{};
}

}  // namespace

bool SimpleStepper::Advance() {
  const auto running = routine;  // a step may drop this stepper
  return !running->Finished() && (AdvanceNested(running->GetPause()) || running->Advance());
}

SimpleWaitForStepper::SimpleWaitForStepper(std::function<bool()> condition)
    : SimpleStepper(WaitFor(std::move(condition))) {}

std::shared_ptr<SimpleStepper> SimpleSteppersGroup::StartStepper(Routine routine) {
  return steppers.emplace_back(std::make_shared<SimpleStepper>(std::move(routine)));
}

void SimpleSteppersGroup::Update() {
  const auto copy = steppers;
  for (auto stepper = copy.rbegin(); stepper != copy.rend(); ++stepper)
    if (!(*stepper)->Advance()) std::erase(steppers, *stepper);
}

}  // namespace Solvane
