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

/// Wraps a getter's result in a Value, without copying objects, lists and maps that it refers to.
template <class R>
Value ValueOfResult(R&& result) {
  using T = std::remove_cvref_t<R>;
  if constexpr (std::is_same_v<T, std::string_view>)
    return Value(std::string(result));
  else if constexpr (std::is_pointer_v<T>)
    return Value(result);
  else if constexpr (std::is_lvalue_reference_v<R>)
    return TypeOf<T>().Read(&result);
  else
    return Value(std::move(result));
}

/// The type that a getter's result is described as.
template <class R>
using DescribedType = std::conditional_t<
    std::is_same_v<std::remove_cvref_t<R>, std::string_view>, std::string,
    std::remove_cv_t<std::conditional_t<std::is_same_v<std::remove_cvref_t<R>, const Type*>, const Type*,
                                        std::remove_pointer_t<std::remove_cvref_t<R>>>>>;

/// Calls a setter with the value as its parameter's type.
template <class T, class C, class R, class A>
void CallSetter(T& object, R (C::*setter)(A), const Value& value) {
  (object.*setter)(value.Get<std::remove_cvref_t<A>>());
}

/// The part of Class<T> that does not depend on T, so that it is compiled once.
class ClassBase {
public:
  explicit ClassBase(Type& described) : type(described) {}
  ClassBase(const ClassBase&) = delete;
  ClassBase& operator=(const ClassBase&) = delete;

protected:
  enum class JsonForm { Plain, Fields, OptIn };

  void SetJsonForm(JsonForm form);
  void AddBase(const Type& base, std::ptrdiff_t offset);
  void AddField(std::string_view name, TypeFn fieldType, bool isStatic, decltype(Member::at) at);
  void AddProperty(std::string_view name, TypeFn propertyType, bool isStatic, decltype(Member::get) get,
                   decltype(Member::set) set);
  void AddMethod(std::string_view name, bool isPublic, bool takesText, decltype(Method::call) call);
  Member& Last();

  Type& type;
  JsonForm jsonForm = JsonForm::Plain;

private:
  Member& AddMember(std::string_view name, TypeFn memberType, bool isProperty, bool isStatic);

  std::size_t inherited = 0;  // members of base classes
};

template <class T>
class Class : ClassBase {
public:
  using ClassBase::ClassBase;

  Class& Name(std::string_view fullName) {
    type.name = fullName;
    return *this;
  }
  /// Marks a value type, such as a vector or colour: it is copied when read, and defaults to zero rather than
  /// none.
  Class& Struct() {
    type.isStruct = true;
    return *this;
  }

  // The JSON form. By itself a class has its public fields and properties in it, and a new object keeps what
  // its constructor gave to members that a text doesn't mention.

  /// Serialises all fields and no properties. In a new object, fields that the JSON omits are zero, empty or
  /// none.
  Class& JsonFields() {
    SetJsonForm(JsonForm::Fields);
    return *this;
  }
  /// Serialises only the members with a JsonKey.
  Class& JsonOptIn() {
    SetJsonForm(JsonForm::OptIn);
    return *this;
  }

  /// Declares a described base class, whose members come first, or an interface.
  template <class B>
  Class& Extends();

  /// Declares a field, which may be private or static.
  template <auto FIELD>
  Class& Field(std::string_view name);
  /// Declares a property by its getter and optional setter; it may be static.
  template <auto GETTER, auto SETTER = nullptr>
  Class& Property(std::string_view name);
  /// Declares a method that can be called by name, without parameters or with one string.
  template <auto FUNCTION>
  Class& Callable(std::string_view name, bool isPublic = true);

  // These modify the member that was declared last.

  /// Hides the member from scripts and templates, and from JSON unless it is opted in.
  Class& Private() {
    Last().isPublic = Last().authored = false;
    if (jsonForm == JsonForm::Plain) Last().jsonKey.clear();
    return *this;
  }
  /// Says whether templates may set the member, regardless of its visibility.
  Class& Authored(bool value = true) {
    Last().authored = value;
    return *this;
  }
  /// Keeps the member out of logs and other readable text. It stays in JSON, which peers need.
  Class& Secret() {
    Last().secret = true;
    return *this;
  }
  /// Sets the member's JSON key; the default is its name.
  Class& JsonKey(std::string_view key = {}) {
    Last().jsonKey = key.empty() ? Last().name : key;
    return *this;
  }
  Class& JsonIgnore() {
    Last().jsonKey.clear();
    return *this;
  }
  /// With JsonFields, sets the field's value in a new object when the JSON omits it.
  Class& JsonDefault(Value value) {
    Last().jsonDefault = std::make_shared<Value>(std::move(value));
    return *this;
  }
  template <std::derived_from<Annotation> N>
  Class& With(N annotation) {
    Last().annotations.push_back(std::make_shared<N>(std::move(annotation)));
    return *this;
  }

  /// Declares a method that runs after an object has been deserialised from JSON.
  template <auto FUNCTION>
  Class& AfterReading() {
    type.afterReading.push_back([](void* object) { (static_cast<T*>(object)->*FUNCTION)(); });
    return *this;
  }
};

template <class T>
template <class B>
Class<T>& Class<T>::Extends() {
  static_assert(std::derived_from<T, B>);
  static_assert(
      requires(B * b) { static_cast<T*>(b); }, "Virtual base classes have no fixed place");
  // A place for an object that is never made: only addresses are compared.
  alignas(T) static char place[sizeof(T)];
  AddBase(TypeOf<B>(), reinterpret_cast<char*>(static_cast<B*>(reinterpret_cast<T*>(place))) - place);
  return *this;
}

template <class T>
template <auto FIELD>
Class<T>& Class<T>::Field(std::string_view name) {
  if constexpr (std::is_member_object_pointer_v<decltype(FIELD)>)
    AddField(name, &TypeOf<std::remove_reference_t<decltype(std::declval<T&>().*FIELD)>>, false,
             [](void* object) -> void* { return std::addressof(static_cast<T*>(object)->*FIELD); });
  else
    AddField(name, &TypeOf<std::remove_pointer_t<decltype(FIELD)>>, true,
             [](void*) -> void* { return FIELD; });
  return *this;
}

template <class T>
template <auto GETTER, auto SETTER>
Class<T>& Class<T>::Property(std::string_view name) {
  decltype(Member::set) set = nullptr;
  if constexpr (!std::is_null_pointer_v<decltype(SETTER)>)
    set = [](void* object, const Value& value) { CallSetter(*static_cast<T*>(object), SETTER, value); };
  if constexpr (std::is_member_function_pointer_v<decltype(GETTER)>)
    AddProperty(
        name, &TypeOf<DescribedType<decltype((std::declval<T&>().*GETTER)())>>, false,
        [](void* object) { return ValueOfResult((static_cast<T*>(object)->*GETTER)()); }, set);
  else
    AddProperty(
        name, &TypeOf<DescribedType<decltype(GETTER())>>, true, [](void*) { return ValueOfResult(GETTER()); },
        set);
  return *this;
}

template <class T>
template <auto FUNCTION>
Class<T>& Class<T>::Callable(std::string_view name, bool isPublic) {
  if constexpr (std::invocable<decltype(FUNCTION), T&>)
    AddMethod(name, isPublic, false,
              [](void* object, const std::string&) { (static_cast<T*>(object)->*FUNCTION)(); });
  else
    AddMethod(name, isPublic, true,
              [](void* object, const std::string& text) { (static_cast<T*>(object)->*FUNCTION)(text); });
  return *this;
}

}  // namespace GantryEngine
