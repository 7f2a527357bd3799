#pragma once

// Runs the routines of components. No wait ends in the pass in which it began, and only waits for the end of
// the frame end in the frame in which they began.

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/scene/Component.h"

namespace GantryEngine {

class RoutineScheduler {
public:
  /// Schedules a routine and runs it to its first wait at once.
  RoutineHandle Start(Component& component, Routine routine);
  void Stop(const RoutineHandle& handle);
  void StopAll(const Component& component);

  /// Resumes the routines whose waits are over: with `endOfFrame` those that wait for it, otherwise all
  /// others.
  void Run(bool endOfFrame);

private:
  using Scheduled = RoutineHandle::Scheduled;

  /// Runs a function for a routine; an exception is logged and stops the routine.
  template <class F>
  void Guard(Scheduled& routine, F&& function);
  bool Ready(const Scheduled& routine, bool endOfFrame) const;
  /// Runs a routine up to its next wait.
  void Resume(Scheduled& routine);

  std::vector<std::shared_ptr<Scheduled>> routines;  // in the order in which they were started
  std::uint64_t pass = 0;
};

}  // namespace GantryEngine
