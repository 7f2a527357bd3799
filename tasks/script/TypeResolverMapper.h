#pragma once

// Values as scripts write them: "1, 0, 2.5" is a vector, "one" and "zero" are, too; rotations have four
// numbers, or are "identity"; colours are three or four whole numbers from 0 to 255; "QuadOut" is an ease. An
// empty text is zero, or none. Whatever else there is comes from its text like everywhere (see Convert).

#include "engine/registry/Value.h"
#include "foundation/Engine.h"
#include "tasks/script/MapperFactory.h"

namespace Solvane {

/// All scripts are read with the one that the MapperFactory has. A text that doesn't fit raises an error.
class TypeResolverMapper : public IMapper {
public:
  virtual Value Map(const Type& type, const std::string& text) const;
  /// The type is given as scripts write it: Vector3, Quaternion, Color, bool, EaseFunction, int, float,
  /// string or the full name of a class. One that there isn't raises an error.
  Value MapByName(std::string_view type, const std::string& text) const;
};

}  // namespace Solvane
