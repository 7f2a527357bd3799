#pragma once

#include <utility>

namespace Solvane {

/// Overrides a variable until the end of the scope, also when that ends by an exception.
template <class T>
class [[nodiscard]] ScopedValue {
public:
  ScopedValue(T& changed, T value) : variable(changed), former(std::exchange(changed, std::move(value))) {}
  ~ScopedValue() { variable = std::move(former); }
  ScopedValue(const ScopedValue&) = delete;
  ScopedValue& operator=(const ScopedValue&) = delete;

private:
  T& variable;
  T former;
};

}  // namespace Solvane
