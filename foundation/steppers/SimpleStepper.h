#pragma once

// Routines that their owner advances by hand, one step a call, such as those of the battle flow's states:
//
//   stepper = std::make_unique<SimpleStepper>(FindOpponent());   // when the state is entered
//   stepper->Update();                                           // in its update
//
// A routine waits for whatever stepper it yields, and goes on in the same call in which that ends. It may
// also yield another routine, which is then advanced one step a call; waits inside that one are not heeded.
//
// A step may drop its own stepper, as it does when it switches the state.

#include <functional>
#include <memory>
#include <vector>

#include "engine/scene/Routine.h"
#include "foundation/Engine.h"

namespace Solvane {

class SimpleStepper : public Stepper {
public:
  explicit SimpleStepper(Routine procedure) : routine(std::make_shared<Routine>(std::move(procedure))) {}
  ~SimpleStepper() override { routine->End(); }
  SimpleStepper(const SimpleStepper&) = delete;
  SimpleStepper& operator=(const SimpleStepper&) = delete;

  Routine& GetRoutine() const { return *routine; }
  bool Finished() const { return routine->Finished(); }
  void Update() { Advance(); }

  bool Advance() override;

private:
  std::shared_ptr<Routine> routine;
};

/// Ends at the first update at which its condition is true.
class SimpleWaitForStepper : public SimpleStepper {
public:
  explicit SimpleWaitForStepper(std::function<bool()> condition);
};

/// Steppers that are advanced together, newest first.
class SimpleSteppersGroup {
public:
  std::shared_ptr<SimpleStepper> StartStepper(Routine routine);
  /// Advances every stepper; those started meanwhile wait for the next call.
  void Update();

private:
  std::vector<std::shared_ptr<SimpleStepper>> steppers;
};

}  // namespace Solvane
