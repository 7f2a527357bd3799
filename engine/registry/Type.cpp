/*
 * Works on objects known only by address and Type. Members and methods add their offset to the
 * address of the object, Read turns a place into a Value, and Write puts a Value back after
 * checking its type. AddBase copies what a base has into the derived type, so lookups need not
 * climb the bases.
 */
#include "engine/registry/Type.h"

#include "base/Exceptions.h"
#include "base/Strings.h"
#include "engine/registry/Value.h"

namespace GantryEngine {

namespace {

void* AddressOf(const Value& object, const std::string& member) {
  if (void* address = object.GetAddress()) return address;
  throw Solvane::NullReferenceException("There is no object to take " + member + " from");
}

template <class T>
const T* FindNamed(const std::vector<T>& list, std::string_view name) {
  for (const T& entry : list)
    if (entry.name == name) return &entry;
  return nullptr;
}

}  // namespace

Value Member::Get(const Value& object) const {
  // A static member has no object, so its accessor gets null and the Value isn't tied to an owner.
  void* whole = isStatic ? nullptr : static_cast<char*>(AddressOf(object, name)) + offset;
  Value value = isProperty ? get(whole) : type().Read(at(whole));
  if (!isStatic) value.BelongTo(object);
  return value;
}

void Member::Set(const Value& object, const Value& value) const {
  // Checked first, so a read-only member is reported even when there is no object.
  if (ReadOnly()) throw Solvane::InvalidOperationException(name + " can only be read");
  void* whole = isStatic ? nullptr : static_cast<char*>(AddressOf(object, name)) + offset;
  if (isProperty)
    set(whole, value);
  else
    type().Write(at(whole), value);
}

void Method::Call(const Value& object, const std::string& text) const {
  call(static_cast<char*>(AddressOf(object, name)) + offset, text);
}

Type::Type() = default;
Type::Type(Type&&) noexcept = default;
Type::~Type() = default;

std::string_view Type::GetShortName() const {
  const std::string_view whole = name;
  // Without a dot, rfind gives npos, and adding 1 wraps to 0: the whole name is returned.
  // "GantryEngine.Rect" gives "Rect".
  return whole.substr(whole.rfind('.') + 1);
}

// Unnamed types are spelled from their items: a list of lists of float is "float[][]".
std::string Type::GetText() const {
  if (!name.empty()) return name;
  switch (kind) {
    case Kind::List: return item().GetText() + "[]";
    case Kind::Map: return "map of " + item().GetText();
    case Kind::Optional:
    case Kind::Reference: return item().GetText();
    case Kind::Enumeration: return "enumeration";
    case Kind::Callback: return "callback";
    default: return "class without a name";
  }
}

const Member* Type::FindMember(std::string_view wanted) const { return FindNamed(members, wanted); }
const Method* Type::FindMethod(std::string_view wanted) const { return FindNamed(methods, wanted); }

const Enumerator* Type::FindEnumerator(std::string_view wanted) const {
  if (const Enumerator* exact = FindNamed(enumerators, wanted)) return exact;
  for (const Enumerator& enumerator : enumerators)
    if (Solvane::EqualsIgnoreCase(enumerator.name, wanted)) return &enumerator;
  return nullptr;
}

const Enumerator* Type::FindEnumerator(std::int64_t value) const {
  // If several names share a value, the first one declared is found.
  for (const Enumerator& enumerator : enumerators)
    if (enumerator.value == value) return &enumerator;
  return nullptr;
}

bool Type::Is(const Type& other) const {
  if (this == &other) return true;
  for (const Base& base : bases)
    if (base.type->Is(other)) return true;
  return false;
}

// Goes depth first and adds up the offsets: a base at 16 that has the wanted one at 8 gives object
// + 24. Null means that the type isn't among the bases.
void* Type::Cast(void* object, const Type& wanted) const {
  if (this == &wanted) return object;
  for (const Base& base : bases)
    if (void* found = base.type->Cast(static_cast<char*>(object) + base.offset, wanted)) return found;
  return nullptr;
}

Value Type::Clone(const void* object) const {
  // A type that can't be made or copied gives an empty Value, which callers have to expect.
  if (make == nullptr || copy == nullptr) return {};
  std::shared_ptr<void> clone = make();
  copy(clone.get(), object);
  return Value(*this, std::move(clone));
}

// Shared items, references, classes, lists and maps come back as the object itself, so changes
// through the Value reach it. Structs, numbers, texts and the rest are copied.
Value Type::Read(const void* place) const {
  void* const object = const_cast<void*>(place);
  if (kind == Kind::Any) return *static_cast<Value*>(object);
  if (hasValue != nullptr && !hasValue(object)) return {};
  Value value;
  if (kind == Kind::Optional) {
    const std::shared_ptr<void> held = optional.get(object);
    if (held == nullptr) return {};
    // The item of an optional that doesn't share is copied; a shared one is kept alive by the
    // Value.
    if (!optional.shares) return item().Clone(held.get());
    value.Hold(item(), held.get(), held);
  } else if (kind == Kind::Reference) {
    value.type = &item();  // what a destroyed object still has
    if (Object* target = reference.get(object)) value.Hold(item(), item().fromObject(*target));
  } else if (!isStruct && (kind == Kind::Class || kind == Kind::List || kind == Kind::Map)) {
    // No owner is passed along here; Member::Get ties the Value to its object afterwards.
    value.Hold(*this, object);
  } else {
    return Clone(object);
  }
  return value;
}

void Type::Write(void* object, const Value& value) const {
  if (kind == Kind::Any) {
    *static_cast<Value*>(object) = Value(value);  // a copy, since the value may be a part of the object
  } else if (kind == Kind::Optional) {
    void* found = value.As(item());
    // Like a Ref, a shared pointer to a destroyed object is none.
    if (found == nullptr && (optional.shares ? value.Alive() : value.HasValue())) value.ThrowNotA(item());
    // The new pointer shares ownership with the Value but points to the part found, which may be a
    // base within the object.
    optional.set(object, found == nullptr ? nullptr : std::shared_ptr<void>(value.object, found));
  } else if (kind == Kind::Reference) {
    // A part of another object can't be the target of a reference. With the target null, a living
    // Value of that sort is refused below, while an empty or destroyed one clears the reference.
    Object* target = value.isPart ? nullptr : value.life.Get();
    if (value.Alive() && (target == nullptr || item().fromObject(*target) == nullptr)) value.ThrowNotA(*this);
    reference.set(object, target);
  } else if (const void* found = value.As(*this)) {
    copy(object, found);
  } else if (!value.HasValue() && (kind == Kind::Text || kind == Kind::Callback)) {
    reset(object);
  } else {
    value.ThrowNotA(*this);
  }
}

void Type::Clear(void* object) const {
  if (reset != nullptr) reset(object);
  // A struct has all its plain fields cleared, other classes only those marked for it. Setters
  // aren't called, and statics belong to no single object.
  for (const Member& member : members)
    if (!member.isProperty && !member.isStatic && (isStruct || member.clearedFirst))
      member.type().Clear(member.At(object));
}

// The base must be fully described by now, since later additions to it aren't seen here. Its own
// bases are already among its members, so offsets add up over several levels.
void Type::AddBase(const Type& base, std::ptrdiff_t offset) {
  bases.push_back({&base, offset});
  for (Member member : base.members) {
    member.offset += offset;
    members.push_back(std::move(member));
  }
  for (Method method : base.methods) {
    method.offset += offset;
    methods.push_back(std::move(method));
  }
  // Each step is copied and wrapped, as it expects the address of the base part and not of the
  // whole object.
  for (const auto& step : base.afterReading)
    afterReading.push_back([step, offset](void* object) { step(static_cast<char*>(object) + offset); });
}

}  // namespace GantryEngine
