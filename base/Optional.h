#pragma once

// A value that may be missing. Made only through Just, FromValue, FromNullable and Nothing.

#include <concepts>
#include <type_traits>
#include <utility>

#include "base/Exceptions.h"

namespace Solvane {

/// A function without parameters whose result converts to T.
template <class F, class T>
concept MakerOf = std::is_invocable_r_v<T, F>;

template <class T>
class Optional {
public:
  Optional() = default;

  bool IsPresent() const { return hasValue; }

  /// Calls `f` with the value and holds its result; nothing stays nothing.
  template <class F>
  auto Map(F&& f) const -> Optional<std::decay_t<std::invoke_result_t<F, const T&>>> {
    using Result = std::decay_t<std::invoke_result_t<F, const T&>>;
    return hasValue ? Optional<Result>(std::forward<F>(f)(value)) : Optional<Result>();
  }

  T ValueOr(T fallback) const { return hasValue ? value : std::move(fallback); }

  /// The value, or a fallback that is computed only when it is needed.
  template <MakerOf<T> F>
  T ValueOr(F&& makeFallback) const {
    return hasValue ? value : std::forward<F>(makeFallback)();
  }

  /// The value, or T's own default (zero, none, an empty record).
  T ValueOrDefault() const { return value; }

  template <class F>
  void IfPresent(F&& action) const {
    if (hasValue) std::forward<F>(action)(value);
  }

  friend bool operator==(const Optional&, const Optional&) = default;

private:
  template <class U>
  friend class Optional;
  template <class U>
  friend Optional<U> Just(U);

  explicit Optional(T held) : value(std::move(held)), hasValue(true) {}

  T value{};
  bool hasValue = false;
};

/// An Optional that holds `value`, even a null reference.
template <class T>
Optional<T> Just(T value) {
  return Optional<T>(std::move(value));
}

template <class T>
Optional<T> Nothing() {
  return {};
}

/// Whether a type can be missing by itself: pointers, and handles that are tested like them. (A string view
/// compares with nullptr, too, but must not.)
template <class T>
concept Nullable = std::constructible_from<bool, const T&> && requires(const T& x) {
  { x == nullptr } -> std::convertible_to<bool>;
};

template <Nullable T>
Optional<T> FromNullable(T reference) {
  return reference == nullptr ? Nothing<T>() : Just(std::move(reference));
}

template <class T>
Optional<T> FromValue(T value) {
  if constexpr (Nullable<T>) {
    if (value == nullptr) throw ArgumentException("FromValue() requires non-null values");
  }
  return Just(std::move(value));
}

}  // namespace Solvane
