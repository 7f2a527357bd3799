#pragma once

// Values as scripts write them: "1, 0, 2.5" is a vector, "one" and "zero" are, too; rotations have four
// numbers, or are "identity"; colours are three or four whole numbers from 0 to 255; "QuadOut" is an ease. An
// empty text is zero, or none. Whatever else there is comes from its text like everywhere (see Convert).

#include "engine/registry/Value.h"
#include "foundation/Engine.h"
#include "tasks/script/MapperFactory.h"

namespace Solvane {

/// Converts script texts to typed values; all scripts use the MapperFactory's instance. A text that does not
/// parse throws.
class TypeResolverMapper : public IMapper {
public:
  virtual Value Map(const Type& type, const std::string& text) const;
  /// Converts to a type named as in scripts: Vector3, Quaternion, Color, bool, EaseFunction, int, float,
  /// string or the full name of a class. An unknown type throws.
  Value MapByName(std::string_view type, const std::string& text) const;
};

}  // namespace Solvane
