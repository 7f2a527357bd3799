/*
 * Steps the routines of components from frame to frame. Start queues a chain of one routine and
 * resumes it at once; Run later asks Ready about the queued chains and resumes those whose wait is
 * over. A yielded routine is pushed onto the chain of the one that waits for it. Resume stamps the
 * pass, frame and times from which Ready measures the next wait. A chain that has ended or was
 * stopped is just emptied, and Run erases it after its loop.
 */
#include "engine/scene/RoutineScheduler.h"

#include "engine/scene/Log.h"
#include "engine/scene/Time.h"

namespace GantryEngine {

struct RoutineHandle::Scheduled {
  Component* component;
  std::vector<Routine> chain;  // each waits for the next; the last one runs

  // When its wait began.
  std::uint64_t pass = 0;
  int frame = 0;
  double time = 0;
  double unscaledTime = 0;

  // Pops from the back, so a routine that is waited for ends before the one that waits.
  void End() {
    while (!chain.empty()) chain.pop_back();
  }
};

bool RoutineHandle::Running() const {
  const auto live = scheduled.lock();
  return live != nullptr && !live->chain.empty();
}

template <class F>
void RoutineScheduler::Guard(Scheduled& routine, F&& function) {
  // Stays true if the function throws before the flag is cleared.
  bool failed = true;
  GetLog().Guard(routine.component, [&] {
    function();
    failed = false;
  });
  if (failed) routine.End();
}

RoutineHandle RoutineScheduler::Start(Component& component, Routine routine) {
  const auto scheduled = std::make_shared<Scheduled>(Scheduled{&component, {}});
  scheduled->chain.push_back(std::move(routine));
  routines.push_back(scheduled);
  Guard(*scheduled, [&] { Resume(*scheduled); });
  return RoutineHandle(scheduled);
}

void RoutineScheduler::Stop(const RoutineHandle& handle) {
  if (const auto live = handle.scheduled.lock()) live->End();
}

void RoutineScheduler::StopAll(const Component& component) {
  for (std::size_t i = 0; i < routines.size(); ++i) {
    // The copied pointer keeps the entry alive while its routines are destroyed.
    const auto scheduled = routines[i];
    if (scheduled->component == &component) scheduled->End();
  }
}

void RoutineScheduler::Run(bool endOfFrame) {
  ++pass;
  // Routines started during the pass are appended beyond this count and are left for the next one.
  const std::size_t count = routines.size();
  for (std::size_t i = 0; i < count; ++i) {
    const auto scheduled = routines[i];
    Guard(*scheduled, [&] {
      if (!scheduled->chain.empty() && Ready(*scheduled, endOfFrame)) Resume(*scheduled);
    });
  }
  std::erase_if(routines, [](const auto& scheduled) { return scheduled->chain.empty(); });
}

bool RoutineScheduler::Ready(const Scheduled& routine, bool endOfFrame) const {
  const Time& time = GetTime();
  const Routine& last = routine.chain.back();
  const Routine::Pause& pause = last.GetPause();
  // A wait begun after pass 7 carries 7 and can end in end-of-frame pass 8; one begun within pass
  // 8 needs a later one.
  if (std::holds_alternative<EndOfFrame>(pause)) return endOfFrame && routine.pass != pass;
  if (endOfFrame || routine.frame == time.GetFrameCount()) return false;
  if (last.Finished()) return true;
  // The difference as a float, so that ten waits of a tenth are not a hair short of a second.
  if (const auto* wait = std::get_if<Seconds>(&pause))
    return float(time.GetTime() - routine.time) >= wait->count;
  if (const auto* wait = std::get_if<RealSeconds>(&pause))
    return float(time.GetUnscaledTime() - routine.unscaledTime) >= wait->count;
  if (const auto* wait = std::get_if<std::shared_ptr<Stepper>>(&pause)) {
    const auto stepper = *wait;  // it may stop this routine
    return stepper == nullptr || !stepper->Advance();
  }
  return true;
}

void RoutineScheduler::Resume(Scheduled& routine) {
  auto& chain = routine.chain;
  // If A yields B and B ends without pausing, `begun` is 1 and A goes on in a later call. If B was
  // begun in an earlier call, `begun` is 0 and A is advanced right here.
  for (int begun = 0; !chain.empty();) {
    if (!chain.back().Advance()) {
      if (chain.empty()) return;  // stopped from inside
      chain.pop_back();
      if (begun > 0) break;  // the one that waited for it goes on in the next frame
    } else if (auto* next = std::get_if<Routine>(&chain.back().GetPause())) {
      chain.push_back(std::move(*next));
      ++begun;
    } else {
      break;
    }
  }
  const Time& time = GetTime();
  routine.pass = pass;
  routine.frame = time.GetFrameCount();
  routine.time = time.GetTime();
  routine.unscaledTime = time.GetUnscaledTime();
}

}  // namespace GantryEngine
