/*
 * Converts script text to a value of a type that is given by name or as a Type. MapByName finds
 * the type, first in READERS and then by reflection, and passes it to Map, which uses the type's
 * reader from the same table or else the general conversion. A reader therefore applies whichever
 * way the type was given.
 */
#include "tasks/script/TypeResolverMapper.h"

#include <algorithm>

#include "engine/animation/Ease.h"
#include "engine/registry/Conversion.h"
#include "foundation/collections/CsvHelper.h"
#include "foundation/reflection/ReflectionHelper.h"
#include "foundation/utils/ColorUtils.h"

namespace Solvane {

namespace {

template <class T>
void RequireCount(const std::vector<T>& items, std::size_t count) {
  // Refuses only lists that are too short; the callers ignore surplus items.
  if (items.size() < count) throw IndexOutOfRangeException(std::ssize(items), items.size());
}

Value ReadVector3(const std::string& text) {
  if (text.empty() || text == "zero") return Vector3::zero;
  if (text == "one") return Vector3::one;
  return CsvHelper::GetVector3(text);
}

Value ReadQuaternion(const std::string& text) {
  // Empty text gives four zeros, which differs from the identity below.
  if (text.empty()) return Quaternion{0, 0, 0, 0};
  if (text == "identity") return Quaternion{};
  const std::vector<float> numbers = CsvHelper::GetFloats(text);
  RequireCount(numbers, 4);
  return Quaternion{numbers[0], numbers[1], numbers[2], numbers[3]};
}

Value ReadColor(const std::string& text) {
  if (text.empty()) return Color{0, 0, 0, 0};
  std::vector<int> channels = CsvHelper::GetIntegers(text);
  RequireCount(channels, 3);
  // Three channels get full alpha: "255,128,0" is read as 255, 128, 0, 255. Empty text, in
  // contrast, gives zero alpha.
  if (channels.size() == 3) channels.push_back(255);
  return Game::ColorUtils::Create(channels[0], channels[1], channels[2], channels[3]);
}

// Text that ReadBool can't read counts as false, whereas ReadEase throws for an unknown name.
Value ReadTruth(const std::string& text) { return ReadBool(text).ValueOrDefault(); }

Value ReadEase(const std::string& text) {
  const auto ease = EnumFromText<EaseType>(text);
  if (!ease.IsPresent()) throw KeyNotFoundException(text);
  return ease.ValueOrDefault();
}

struct Reader {
  std::string_view name;
  TypeFn type;
  Value (*read)(const std::string& text);
};

// Holds functions that return the types, which are called only at a lookup.
constexpr Reader READERS[] = {
    {"Vector3", &TypeOf<Vector3>, ReadVector3},    {"Quaternion", &TypeOf<Quaternion>, ReadQuaternion},
    {"Color", &TypeOf<Color>, ReadColor},          {"bool", &TypeOf<bool>, ReadTruth},
    {"EaseFunction", &TypeOf<EaseType>, ReadEase},
};

}  // namespace

Value TypeResolverMapper::MapByName(std::string_view name, const std::string& text) const {
  const auto* reader = std::ranges::find(READERS, name, &Reader::name);
  // A name in the table wins over a type of that name found by reflection.
  const Type* type = reader != std::end(READERS) ? &reader->type() : ReflectionHelper::GetCustomType(name);
  if (type == nullptr) throw ArgumentException("Type " + std::string(name) + " not found.");
  return Map(*type, text);
}

Value TypeResolverMapper::Map(const Type& type, const std::string& text) const {
  // Types are compared by address, so this relies on a single Type object for each type.
  for (const Reader& reader : READERS)
    if (&reader.type() == &type) return reader.read(text);
  // Reached only by types without a reader; the readers above decide for themselves what empty
  // text means.
  return text.empty() ? DefaultValue(type) : Convert(text, type);
}

}  // namespace Solvane
