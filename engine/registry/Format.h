#pragma once

#include <span>

#include "engine/registry/Value.h"

namespace GantryEngine {

/// Puts values into a text: Format("{0} of {1:00}", …) gives "3 of 07". Doubled braces are braces. What can't
/// be read, or a number beyond the values, raises a FormatException.
///
/// "{0,5}" fills up to five characters from the left, "{0,-5}" from the right. After a colon stands how
/// numbers look: D2 has at least two digits (07), F1 one decimal (2.5), N0 groups of thousands and no decimal
/// (1,234); or a picture: 0 is a digit that is always there, # one that may be missing ("0.#", "00",
/// "0.00s").
std::string Format(std::string_view text, std::span<const Value> values);

}  // namespace GantryEngine
