#pragma once

// How a class describes itself, in its own .cpp, where its private members can be named:
//
//   void ChestData::Describe(Class<ChestData>& c) {  // declared in the class as a static function
//     c.Name("GamePlayer.Model.ChestData").JsonFields()
//         .Field<&ChestData::id>("id")
//         .Field<&ChestData::slotNumber>("slotNumber").JsonDefault(-1)
//         .Property<&ChestData::GetId>("Id");
//   }
//
// A type that may not know of this, such as a number of the simulation, is described by a free function
// Describe(Class<T>&) in its namespace or in this one. Its declaration must be seen wherever the type is used
// as a Value or member, so it belongs into one header that those places include.

#include "base/Exceptions.h"
#include "engine/registry/Value.h"

namespace GantryEngine {

/// The result of a getter: objects, lists and maps that it refers to are not copied.
template <class R>
Value ValueOfResult(R&& result) {
  using T = std::remove_cvref_t<R>;
  if constexpr (std::is_same_v<T, std::string_view>)
    return Value(std::string(result));
  else if constexpr (std::is_pointer_v<T>)
    return Value(result);
  else if constexpr (std::is_lvalue_reference_v<R>)
    return TypeOf<T>().read(&result);
  else
    return Value(std::move(result));
}

/// The type that a getter's result is described as.
template <class R>
using Seen = std::conditional_t<
    std::is_same_v<std::remove_cvref_t<R>, std::string_view>, std::string,
    std::remove_cv_t<std::conditional_t<std::is_same_v<std::remove_cvref_t<R>, const Type*>, const Type*,
                                        std::remove_pointer_t<std::remove_cvref_t<R>>>>>;

/// Calls a setter with what its parameter makes of the value.
template <class T, class C, class R, class A>
void CallSetter(T& object, R (C::*setter)(A), const Value& value) {
  (object.*setter)(value.Get<std::remove_cvref_t<A>>());
}

template <class T>
class Class {
public:
  explicit Class(Type& described) : type(described) {}
  Class(const Class&) = delete;
  Class& operator=(const Class&) = delete;

  Class& Name(std::string fullName) {
    type.name = std::move(fullName);
    return *this;
  }
  /// Copied when it is read, and zero where other classes are none: vectors, colours, fixed-point numbers.
  Class& Struct() {
    type.isStruct = true;
    return *this;
  }

  // The JSON form. By itself a class has its public fields and properties in it, and a new object keeps what
  // its constructor gave to members that a text doesn't mention.

  /// Every field, and nothing else. A new object has zero, empty or none where a text mentions no field.
  Class& JsonFields() { return SetJsonForm(JsonForm::Fields); }
  /// Only the members with a JsonKey.
  Class& JsonOptIn() { return SetJsonForm(JsonForm::OptIn); }

  /// A described base class, whose members come before the own ones, or an interface.
  template <class B>
  Class& Extends();

  /// A field, also a private or static one.
  template <auto FIELD>
  Class& Field(std::string name);
  /// A getter, and a setter unless it can only be read. Static ones, too.
  template <auto GETTER, auto SETTER = nullptr>
  Class& Property(std::string name);
  /// A function that others call by name: without parameters, or with one text.
  template <auto FUNCTION>
  Class& Callable(std::string name, bool isPublic = true);

  // About the member just named.

  /// Unseen by scripts that read and by templates, and not in JSON by itself.
  Class& Private() {
    Last().isPublic = Last().authored = false;
    if (jsonForm == JsonForm::Plain) Last().jsonKey.clear();
    return *this;
  }
  /// Templates set it although it is private; with false, they don't though it is public.
  Class& Authored(bool value = true) {
    Last().authored = value;
    return *this;
  }
  /// Never part of a text for people. JSON has it: peers need it.
  Class& Secret() {
    Last().secret = true;
    return *this;
  }
  /// The key in the JSON form, by itself the member's name.
  Class& JsonKey(std::string key = "") {
    Last().jsonKey = key.empty() ? Last().name : std::move(key);
    return *this;
  }
  /// Not part of the JSON form.
  Class& JsonIgnore() {
    Last().jsonKey.clear();
    return *this;
  }
  /// With JsonFields: what the field of a new object holds when a text doesn't mention it.
  Class& JsonDefault(Value value) {
    Last().jsonDefault = std::make_shared<Value>(std::move(value));
    return *this;
  }
  template <std::derived_from<Note> N>
  Class& With(N note) {
    Last().notes.push_back(std::make_shared<N>(std::move(note)));
    return *this;
  }

  /// Runs when a JSON text has filled an object.
  template <auto FUNCTION>
  Class& AfterReading() {
    type.afterReading.push_back([](void* object) { (static_cast<T*>(object)->*FUNCTION)(); });
    return *this;
  }

private:
  enum class JsonForm { Plain, Fields, OptIn };

  Class& SetJsonForm(JsonForm form);
  Class& Add(Member member);
  Member& Last();

  Type& type;
  std::size_t inherited = 0;  // members of base classes
  JsonForm jsonForm = JsonForm::Plain;
};

template <class T>
template <class B>
Class<T>& Class<T>::Extends() {
  static_assert(std::derived_from<T, B>);
  static_assert(
      requires(B * b) { static_cast<T*>(b); }, "Virtual base classes have no fixed place");
  if (type.members.size() > inherited)
    throw Solvane::InvalidOperationException("Base classes come before members");
  // A place for an object that is never made: only addresses are compared.
  alignas(T) static char place[sizeof(T)];
  const auto offset = reinterpret_cast<char*>(static_cast<B*>(reinterpret_cast<T*>(place))) - place;
  type.AddBase(TypeOf<B>(), offset);
  inherited = type.members.size();
  return *this;
}

template <class T>
template <auto FIELD>
Class<T>& Class<T>::Field(std::string name) {
  Member member;
  member.name = std::move(name);
  member.authored = true;
  if constexpr (std::is_member_object_pointer_v<decltype(FIELD)>) {
    using F = std::remove_reference_t<decltype(std::declval<T&>().*FIELD)>;
    member.type = &TypeOf<F>;
    member.at = [](void* object) -> void* { return std::addressof(static_cast<T*>(object)->*FIELD); };
  } else {
    member.type = &TypeOf<std::remove_pointer_t<decltype(FIELD)>>;
    member.isStatic = true;
    member.at = [](void*) -> void* { return FIELD; };
  }
  return Add(std::move(member));
}

template <class T>
template <auto GETTER, auto SETTER>
Class<T>& Class<T>::Property(std::string name) {
  Member member;
  member.name = std::move(name);
  member.isProperty = true;
  if constexpr (std::is_member_function_pointer_v<decltype(GETTER)>) {
    member.type = &TypeOf<Seen<decltype((std::declval<T&>().*GETTER)())>>;
    member.get = [](void* object) { return ValueOfResult((static_cast<T*>(object)->*GETTER)()); };
  } else {
    member.type = &TypeOf<Seen<decltype(GETTER())>>;
    member.isStatic = true;
    member.get = [](void*) { return ValueOfResult(GETTER()); };
  }
  if constexpr (!std::is_null_pointer_v<decltype(SETTER)>)
    member.set = [](void* object, const Value& value) {
      CallSetter(*static_cast<T*>(object), SETTER, value);
    };
  return Add(std::move(member));
}

template <class T>
template <auto FUNCTION>
Class<T>& Class<T>::Callable(std::string name, bool isPublic) {
  Method method;
  method.name = std::move(name);
  method.isPublic = isPublic;
  if constexpr (std::invocable<decltype(FUNCTION), T&>) {
    method.call = [](void* object, const std::string&) { (static_cast<T*>(object)->*FUNCTION)(); };
  } else {
    method.takesText = true;
    method.call = [](void* object, const std::string& text) { (static_cast<T*>(object)->*FUNCTION)(text); };
  }
  type.methods.push_back(std::move(method));
  return *this;
}

template <class T>
Class<T>& Class<T>::SetJsonForm(JsonForm form) {
  if (type.members.size() > inherited)
    throw Solvane::InvalidOperationException("The JSON form comes before members");
  jsonForm = form;
  return *this;
}

template <class T>
Class<T>& Class<T>::Add(Member member) {
  if (type.FindMember(member.name) != nullptr)
    throw Solvane::DuplicateKeyException(type.name + "." + member.name);
  const bool everyField = jsonForm == JsonForm::Fields;
  if (!member.isStatic && (everyField ? !member.isProperty : jsonForm == JsonForm::Plain)) {
    member.jsonKey = member.name;
    member.clearedFirst = everyField;
  }
  type.members.push_back(std::move(member));
  return *this;
}

template <class T>
Member& Class<T>::Last() {
  if (type.members.size() == inherited) throw Solvane::InvalidOperationException("Name a member first");
  return type.members.back();
}

}  // namespace GantryEngine
