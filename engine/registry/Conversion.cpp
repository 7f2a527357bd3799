#include "engine/registry/Conversion.h"

#include <cmath>

#include "base/NumberText.h"
#include "base/Strings.h"
#include "engine/registry/Registry.h"
#include "engine/scene/Log.h"

namespace GantryEngine {

namespace {

bool IsNumber(const Type& type) {
  return type.kind == Kind::Bool || type.kind == Kind::Integer || type.kind == Kind::Float;
}

Number ReadNumberText(const std::string& text, const Type& type) {
  if (type.kind == Kind::Integer) {
    if (const auto whole = Solvane::ReadInteger(text); whole.IsPresent())
      return std::int64_t{whole.ValueOrDefault()};
    if (const auto large = Solvane::ReadUnsigned(text); large.IsPresent())
      return std::uint64_t{large.ValueOrDefault()};
  } else if (type.kind == Kind::Float) {
    if (const auto real = Solvane::ReadNumber(text); real.IsPresent()) return real.ValueOrDefault();
  } else if (const auto truth = Solvane::ReadBool(text); truth.IsPresent()) {
    return std::int64_t{truth.ValueOrDefault()};
  }
  throw Solvane::FormatException("'" + text + "' can't be read as " + type.name);
}

/// Whole numbers get the nearest one, halves the even one; truth values whether it is not zero.
Number Rounded(Number number, const Type& type) {
  const double* real = std::get_if<double>(&number);
  if (type.kind == Kind::Bool)
    return std::int64_t{std::visit([](auto value) { return value != 0; }, number) ? 1 : 0};
  if (real != nullptr && type.kind == Kind::Integer) return std::nearbyint(*real);
  return number;
}

Value ConvertToNumber(const Value& value, const Type& type) {
  const Type& from = *value.GetType();
  const Number number = from.number.get != nullptr ? Rounded(from.number.get(value.GetAddress()), type)
                                                   : ReadNumberText(value.ToString(), type);
  std::shared_ptr<void> result = type.make();
  if (!type.number.set(result.get(), number))
    throw Solvane::OverflowException(value.ToString() + " is out of the range of " + type.name);
  return Value(type, std::move(result));
}

/// From a comma list; it may have more items than are needed.
Value ReadVector(std::string_view text, const Type& type) {
  const auto items = Solvane::Split(text, ',');
  if (items.size() < type.members.size())
    throw Solvane::IndexOutOfRangeException(std::ssize(items), items.size());
  std::shared_ptr<void> vector = type.make();
  for (std::size_t i = 0; i < items.size(); ++i) {
    const auto number = Solvane::ReadNumber(items[i]);
    if (!number.IsPresent()) throw Solvane::FormatException("An item is not a number");
    if (i < type.members.size())
      *static_cast<float*>(type.members[i].At(vector.get())) = static_cast<float>(number.ValueOrDefault());
  }
  return Value(type, std::move(vector));
}

Value ConvertList(const Value& value, const Type& type) {
  const Type& from = *value.GetType();
  const std::shared_ptr<void> list = type.make();
  for (std::size_t i = 0; i < from.list.count(value.GetAddress()); ++i) {
    const Value item = from.item().Read(from.list.at(value.GetAddress(), i));
    type.item().Write(type.list.append(list.get()), Convert(item, type.item()));
  }
  return Value(type, list);
}

Value ConvertMap(const Value& value, const Type& type) {
  const Type& from = *value.GetType();
  const std::shared_ptr<void> map = type.make();
  from.map.each(value.GetAddress(), [&](const std::string& key, void* item) {
    type.item().Write(type.map.at(map.get(), key), Convert(from.item().Read(item), type.item()));
  });
  return Value(type, map);
}

Value ConvertObject(const Value& value, const Type& type) {
  if (&type == &TypeOf<Vector2>() || &type == &TypeOf<Vector3>() || &type == &TypeOf<Vector4>())
    return ReadVector(value.ToString(), type);
  if (type.kind == Kind::TypeName) return Registry::Instance().Find(value.ToString());
  if (type.kind == Kind::List && value.GetType()->kind == Kind::List) return ConvertList(value, type);
  if (type.kind == Kind::Map && value.GetType()->kind == Kind::Map) return ConvertMap(value, type);
  return DefaultValue(type);
}

}  // namespace

Value DefaultValue(const Type& type) {
  if (!type.isStruct) return {};
  std::shared_ptr<void> zero = type.make();
  type.Clear(zero.get());
  return Value(type, std::move(zero));
}

Value Convert(const Value& value, const Type& type) {
  if (type.kind == Kind::Any) return value;
  if (type.kind == Kind::Optional || type.kind == Kind::Reference)
    return value.HasValue() ? Convert(value, type.item()) : Value();
  if (!value.HasValue()) return DefaultValue(type);
  if (!value.Alive() || value.As(type) != nullptr) return value;
  if (type.kind == Kind::Text) return value.ToString();
  if (IsNumber(type)) return ConvertToNumber(value, type);
  try {
    return ConvertObject(value, type);
  } catch (const std::exception& error) {
    LogConversionError(value, type, error);
    return DefaultValue(type);
  }
}

void LogConversionError(const Value& value, const Type& type, const std::exception& error) {
  GetLog().Error("Error converting value " + value.ToString() + " to " + type.GetText() + ". " +
                 error.what());
}

std::string FieldsText(const Value& record) {
  std::string text;
  for (const Member& member : record.GetType()->members) {
    if (member.isProperty || member.isStatic || member.secret) continue;
    if (!text.empty()) text += ", ";
    text += static_cast<char>(std::toupper(member.name[0])) + member.name.substr(1) + ": " +
            member.Get(record).ToString();
  }
  return text;
}

}  // namespace GantryEngine
