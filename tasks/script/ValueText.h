#pragma once

// Values as scripts write them: "1, 0, 2.5" is a vector, "one" and "zero" are, too; rotations have four
// numbers, or are "identity"; colours are three or four whole numbers from 0 to 255; "QuadOut" is an ease. An
// empty text is zero, or none. Whatever else there is comes from its text like everywhere (see Convert).

#include "engine/registry/Value.h"
#include "foundation/Engine.h"

namespace Solvane {

/// The type is given as scripts write it: Vector3, Quaternion, Color, bool, EaseFunction, int, float, string
/// or the full name of a class. A text that doesn't fit, or a type that there isn't, raises an error.
Value ReadValueText(std::string_view type, const std::string& text);
Value ReadValueText(const Type& type, const std::string& text);

}  // namespace Solvane
