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
  /// Runs the first part at once.
  RoutineHandle Start(Component& component, Routine routine);
  void Stop(const RoutineHandle& handle);
  void StopAll(const Component& component);

  /// Goes on with what has waited long enough; `endOfFrame` are those that wait for that, otherwise all
  /// others.
  void Run(bool endOfFrame);

private:
  using Scheduled = RoutineHandle::Scheduled;

  /// What is thrown ends the routine.
  template <class F>
  void Guard(Scheduled& routine, F&& function);
  bool Ready(const Scheduled& routine, bool endOfFrame) const;
  /// Runs it up to its next wait.
  void Resume(Scheduled& routine);

  std::vector<std::shared_ptr<Scheduled>> routines;  // in the order in which they were started
  std::uint64_t pass = 0;
};

}  // namespace GantryEngine
