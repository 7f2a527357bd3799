#pragma once

// Failed comparisons show enumerators by their names, and our numbers and vectors by their texts, where
// GoogleTest would only print bytes. Its own hook, PrintTo, would have to stand in every namespace. All tests
// have this header, since it is precompiled.

#include <concepts>
#include <gtest/gtest.h>

#include "base/Enumeration.h"

namespace testing::internal {

template <Solvane::NamedEnum E>
class UniversalPrinter<E> {
public:
  static void Print(E value, std::ostream* stream) { *stream << Solvane::EnumText(value); }
};

template <class T>
concept HasText = requires(const T& value) {
  { value.ToString() } -> std::same_as<std::string>;
};

/// The bytes follow, since the text is rounded: two unequal vectors can read alike.
template <HasText T>
class UniversalPrinter<T> {
public:
  static void Print(const T& value, std::ostream* stream) {
    *stream << value.ToString() << " ";
    PrintTo(value, stream);
  }
};

}  // namespace testing::internal
