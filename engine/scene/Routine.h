#pragma once

// Work that spans frames, as a coroutine:
//
//   Routine Door::Open() {
//     co_yield Seconds{0.5F};
//     while (!arrived) co_yield Frame{};
//     co_yield Ring(3);                    // another routine: goes on when that has ended
//   }
//
// Scheduled with Component::StartRoutine, or advanced by hand. What stands after co_yield is one of the waits
// below, a named local (a routine with std::move) or a call that makes a routine, and stands alone: the
// compiler frees other forms twice (docs/architecture.md).
//
// A routine that is a member function of a component ends with that component, whoever runs it. Its locals
// may then be destroyed after the component.

#include <concepts>
#include <coroutine>
#include <exception>
#include <memory>
#include <utility>
#include <variant>

#include "engine/scene/Object.h"

namespace GantryEngine {

/// Waits until the next frame.
struct Frame {};
/// Waits until this frame has been drawn.
struct EndOfFrame {};
/// Waits for a span of scaled time; RealSeconds ignores the time scale.
struct Seconds {
  float count = 0;
};
struct RealSeconds {
  float count = 0;
};

/// An operation that is advanced step by step and that a routine can wait for.
class Stepper {
public:
  virtual ~Stepper() = default;
  /// Does one step. False once it has come to its end.
  virtual bool Advance() = 0;
};

class [[nodiscard]] Routine {
public:
  struct promise_type;
  /// The value that a routine yields.
  using Pause = std::variant<Frame, EndOfFrame, Seconds, RealSeconds, Routine, std::shared_ptr<Stepper>>;

  Routine() = default;
  Routine(Routine&& other) noexcept : frame(std::exchange(other.frame, nullptr)) {}
  Routine& operator=(Routine&& other) noexcept;
  ~Routine() { End(); }

  /// Runs up to the next pause and returns true, or false once it has ended. Nothing runs before the first
  /// call. What the routine throws comes out here and ends it. It may end or move its own Routine object
  /// meanwhile.
  bool Advance();
  bool Finished() const;
  /// The value of the last pause; a routine or stepper in it is advanced by whoever advances this one.
  Pause& GetPause() const;
  /// Stops the routine. If it is running, it stops at its next yield.
  void End();

private:
  explicit Routine(std::coroutine_handle<promise_type> handle) : frame(handle) {}

  std::coroutine_handle<promise_type> frame;
};

struct Routine::promise_type {
  /// Takes the routine's arguments; for a member function the first one is its object.
  template <class... A>
  explicit promise_type(A&&... arguments) {
    TakeOwner(arguments...);
  }

  Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
  std::suspend_always initial_suspend() { return {}; }
  std::suspend_always final_suspend() noexcept { return {}; }
  void return_void() {}
  void unhandled_exception() { error = std::current_exception(); }

  template <class T>
  std::suspend_always yield_value(T&& value) {
    pause = std::forward<T>(value);
    return {};
  }

  Pause pause;
  Ref<const Object> owner;
  std::exception_ptr error;
  bool running = false;
  bool dropped = false;

private:
  void TakeOwner() {}
  template <class First, class... Rest>
  void TakeOwner(First& first, Rest&...) {
    if constexpr (std::derived_from<First, Object>) owner = &first;
  }
};

/// A routine that was scheduled on a component.
class RoutineHandle {
public:
  RoutineHandle() = default;
  bool Running() const;

private:
  friend class RoutineScheduler;
  struct Scheduled;
  explicit RoutineHandle(std::weak_ptr<Scheduled> routine) : scheduled(std::move(routine)) {}

  std::weak_ptr<Scheduled> scheduled;
};

}  // namespace GantryEngine
