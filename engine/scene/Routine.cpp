/*
 * Drives a coroutine frame by hand: Advance resumes it once and reports whether it paused, and End
 * frees it. A running frame cannot be freed, so End then just sets `dropped`, and Advance destroys
 * the frame after resume returns. Both work on a local copy of the handle and share the flags in
 * the promise.
 */
#include "engine/scene/Routine.h"

namespace GantryEngine {

Routine& Routine::operator=(Routine&& other) noexcept {
  if (this != &other) {
    End();
    frame = std::exchange(other.frame, nullptr);
  }
  return *this;
}

bool Routine::Advance() {
  if (Finished()) return false;
  const auto running = frame;  // this object may be gone when resume returns
  promise_type& promise = running.promise();
  if (promise.running) throw Solvane::InvalidOperationException("A routine cannot advance itself");

  promise.pause = Frame{};
  promise.running = true;
  running.resume();
  promise.running = false;

  // Moved out before destroy frees the promise that holds it.
  const auto error = std::exchange(promise.error, nullptr);
  const bool paused = !running.done() && !promise.dropped;
  if (promise.dropped) running.destroy();
  if (error != nullptr) std::rethrow_exception(error);
  return paused;
}

bool Routine::Finished() const {
  if (frame == nullptr || frame.done()) return true;
  const auto& owner = frame.promise().owner;
  // A routine without an owner goes on; one whose owner has ended counts as finished.
  return owner.HasValue() && !owner;
}

Routine::Pause& Routine::GetPause() const {
  static Pause none;
  return frame == nullptr ? none : frame.promise().pause;
}

void Routine::End() {
  const auto ending = std::exchange(frame, nullptr);
  if (ending == nullptr) return;
  promise_type& promise = ending.promise();
  if (promise.running) {
    promise.dropped = true;
    return;
  }
  promise.pause = Frame{};  // what it waited for may use its locals, so it goes first
  ending.destroy();
}

}  // namespace GantryEngine
