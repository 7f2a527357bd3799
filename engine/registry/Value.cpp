/*
 * Implements how a Value finds, compares, ties down and prints the object it refers to. Hold
 * settles the dynamic type and address, BelongTo may later add an owner, and As and Find cast from
 * there. Whether the object can still be used depends on life, the scene object that it is or is
 * part of. ToString goes through lists and maps by reading every item into a Value of its own.
 */
#include "engine/registry/Value.h"

#include <charconv>

#include "base/NumberText.h"

namespace GantryEngine {

Value::Value(const char* text) {
  if (text != nullptr) *this = Value(std::string(text));
}

// For a part, life is the scene object around it. Without the isPart test, a struct in a
// component's field could be cast to the component itself.
void* Value::As(const Type& wanted) const {
  if (!Alive()) return nullptr;
  if (void* found = type->Cast(object.get(), wanted)) return found;
  // Scene classes need not name their interfaces: the scene object itself knows them.
  return wanted.fromObject != nullptr && life && !isPart ? wanted.fromObject(*life) : nullptr;
}

bool Value::SameObject(const Value& other) const {
  if (!HasValue() || !other.HasValue()) return HasValue() == other.HasValue();
  // A struct begins where its first member does, and a new object may stand where a destroyed one stood.
  return object != nullptr && object == other.object && type == other.type && Alive() == other.Alive();
}

void Value::BelongTo(const Value& whole) {
  // Only a bare pointer is tied: a use_count above 0 means that something owns the object already,
  // and a life means that a scene object stands for it.
  if (object == nullptr || object.use_count() > 0 || life.HasValue()) return;
  object = std::shared_ptr<void>(whole.object, object.get());
  life = whole.life;
  isPart = true;
}

void Value::Hold(const Type& declared, void* held, std::shared_ptr<void> owner) {
  type = &declared;
  if (declared.identify != nullptr) {
    const Identity identity = declared.identify(held);
    life = Ref<Object>(identity.sceneObject);
    // Type and address change together or not at all, since the address of the whole object fits
    // only its dynamic class.
    if (const Type* registered = RegisteredClass(identity.type)) {
      type = registered;
      held = identity.object;
    }
  }
  // Without an owner this still points at the object, but with a use_count of 0.
  object = std::shared_ptr<void>(std::move(owner), held);
}

void* Value::Find(const Type& wanted) const {
  void* found = As(wanted);
  if (found == nullptr && Alive()) ThrowNotA(wanted);
  return found;
}

void Value::ThrowNotA(const Type& wanted) const {
  const std::string actual = !HasValue() ? "None" : !Alive() ? "A destroyed object" : type->GetText();
  throw Solvane::InvalidCastException(actual + " is not a " + wanted.GetText());
}

namespace {

std::string NumberText(const Type& type, const void* address) {
  const Number number = type.number.get(address);
  if (type.kind == Kind::Bool) return std::string(Solvane::BoolText(std::get<std::int64_t>(number) != 0));
  if (const double* real = std::get_if<double>(&number)) {
    // A float was widened for the Number, and as a double 0.1F would print as 0.10000000149011612.
    if (&type == &TypeOf<float>() || !std::isfinite(*real))
      return Solvane::FloatText(static_cast<float>(*real));
    char text[32];
    return {text, std::to_chars(text, text + sizeof text, *real).ptr};
  }
  if (const auto* whole = std::get_if<std::int64_t>(&number)) {
    const Enumerator* member = type.FindEnumerator(*whole);
    return member != nullptr ? std::string(member->name) : std::to_string(*whole);
  }
  return std::to_string(std::get<std::uint64_t>(number));
}

std::string ListText(const Type& type, void* list) {
  std::string text = "[";
  for (std::size_t i = 0; i < type.list.count(list); ++i)
    text += (i == 0 ? "" : ", ") + type.item().Read(type.list.at(list, i)).ToString();
  return text + "]";
}

std::string MapText(const Type& type, void* map) {
  // The text is one character long only until the first entry is added, which decides about the
  // comma.
  std::string text = "[";
  type.map.each(map, [&](const std::string& key, void* item) {
    text += (text.size() == 1 ? "" : ", ") + key + ": " + type.item().Read(item).ToString();
  });
  return text + "]";
}

}  // namespace

std::string Value::ToString() const {
  if (!HasValue()) return "";
  if (!Alive()) return "null";
  void* address = object.get();
  switch (type->kind) {
    case Kind::Bool:
    case Kind::Integer:
    case Kind::Float:
    case Kind::Enumeration: return NumberText(*type, address);
    case Kind::Text: return *static_cast<const std::string*>(address);
    case Kind::List: return ListText(*type, address);
    case Kind::Map: return MapText(*type, address);
    case Kind::TypeName: return (*static_cast<const Type**>(address))->GetText();
    default: return type->text != nullptr ? type->text(address) : type->GetText();
  }
}

}  // namespace GantryEngine
