#pragma once

#include <tuple>

namespace Solvane {

/// Values that belong together, each of which can be written: std::get<0>(pair) is the first item.
/// std::tuple(a, b) makes one.
template <class... T>
using Tuple = std::tuple<T...>;

}  // namespace Solvane
