#pragma once

// Converts loosely typed values, as scripts, settings and templates write them, to a given type.

#include "engine/registry/Value.h"

namespace GantryEngine {

/// A type's default: zero for numbers and structs, none for everything else, including strings.
Value DefaultValue(const Type& type);

/// The value as another type. The first that applies:
/// - none gives the default
/// - what already is of the type, or of a class derived from it, stays the same object
/// - any value has a text
/// - numbers and truth values come from texts and from each other; a text that can't be read as one raises a
///   FormatException, a number out of range an OverflowException
/// - float vectors come from comma lists, types from their names, lists and maps item by item; an error
///   in them is logged and gives the default
/// - everything else gives the default; an enumeration comes from a name by Type::FindEnumerator
Value Convert(const Value& value, const Type& type);
void LogConversionError(const Value& value, const Type& type, const std::exception& error);

template <class T>
T Convert(const Value& value) {
  return Convert(value, TypeOf<T>()).template Get<T>();
}

/// "UserId: 7, Name: Ann": the fields of a record for log lines, in their order and without the secret ones.
/// A record's ToString can be FieldsText(this).
std::string FieldsText(const Value& record);

}  // namespace GantryEngine
