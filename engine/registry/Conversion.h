#pragma once

// Loose values made to fit a type, as scripts, settings and templates write them.

#include "engine/registry/Value.h"

namespace GantryEngine {

/// Zero for numbers, texts excepted, and structs; none for everything else.
Value DefaultValue(const Type& type);

/// The value as the type, by the first that fits:
///   none gives the default; what already is of the type stays the same object; text takes the value's text
///   form; numbers and truth values come from texts and other numbers, enumerations from the name or number
///   of a member; float vectors from comma lists, types from their name; lists and maps are converted item by
///   item.
/// A text that isn't the number it should be raises a FormatException, a number out of range an
/// OverflowException. Any other pair is no conversion and gives the default.
Value Convert(const Value& value, const Type& type);

template <class T>
T Convert(const Value& value) {
  return Convert(value, TypeOf<T>()).template Get<T>();
}

/// "UserId: 7, Name: Ann": the fields of a record for log lines, in their order and without the secret ones.
std::string FieldsText(const Value& record);

}  // namespace GantryEngine
