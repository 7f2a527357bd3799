#pragma once

// Any object with its dynamic type. Scripts and member paths hand them around.
//
//   Value()                      none; also what a null pointer or an absent Optional gives
//   Value("text"), Value(2.5F)   a number, text or struct of its own
//   Value(sharedRecord)          the record itself, as the class it really is
//   Value(ref), Value(&node)     a scene object; from its end on it has a value, but isn't alive
//
// A copy means the same object: scripts compare identity. What has no description doesn't compile into a
// Value, above all no bare lambda: callbacks travel as the std::function type that their reader asks for.

#include "engine/registry/OrderedMap.h"
#include "engine/registry/Type.h"
#include "engine/scene/Object.h"

namespace GantryEngine {

class Value {
public:
  Value() = default;
  Value(std::nullptr_t) {}
  Value(const char* text);
  template <class T>
  requires(!std::same_as<T, Value> && Describable<T>) Value(T object);
  /// Refers to a scene object, or to another object that outlives the Value.
  template <class T>
  requires(std::is_class_v<T>&& Describable<std::remove_const_t<T>>) Value(T* object);

  // A destroyed scene object still has a value, but is not alive.
  bool HasValue() const { return type != nullptr; }
  bool Alive() const { return object != nullptr && (!life.HasValue() || life); }

  /// The dynamic type of the object; null for none.
  const Type* GetType() const { return type; }

  /// The object as its class, a base or an interface; null when it is none, destroyed or something else.
  template <class T>
  T* As() const {
    return static_cast<T*>(As(TypeOf<T>()));
  }
  void* As(const Type& wanted) const;

  /// The value as a number, string, Ref, std::shared_ptr, Optional or Value. It converts nothing: another
  /// type raises an InvalidCastException.
  template <class T>
  T Get() const;

  /// Whether both are the same object, or both none. Equal numbers or texts that were made apart are not.
  bool SameObject(const Value& other) const;

  /// The text for log lines and scripts: True, 4, 2.5, an enumerator's name, the object's ToString or the
  /// name of its class. None is "".
  std::string ToString() const;

  /// Wraps an untyped object with its type, for reflection code.
  Value(const Type& objectType, std::shared_ptr<void> held) : type(&objectType), object(std::move(held)) {}
  /// The object's address; null unless it is alive.
  void* GetAddress() const { return Alive() ? object.get() : nullptr; }
  /// Ties a non-owning value to its owner's lifetime.
  void BelongTo(const Value& whole);

private:
  friend struct Type;

  /// Refers to an object of the declared class as what it really is.
  void Hold(const Type& declared, void* held, std::shared_ptr<void> owner = nullptr);
  /// Like As, but what is alive and something else raises an InvalidCastException.
  void* Find(const Type& wanted) const;
  [[noreturn]] void ThrowNotA(const Type& wanted) const;

  const Type* type = nullptr;
  std::shared_ptr<void> object;  // owns it, shares it or only points at it
  Ref<Object> life;              // the scene object that it is or belongs to
  bool isPart = false;
};

using NamedValues = OrderedMap<Value>;

template <class T>
requires(!std::same_as<T, Value> && Describable<T>) Value::Value(T value) {
  constexpr Kind kind = TypeTrait<T>::kind;
  if constexpr (kind == Kind::Optional || kind == Kind::Reference || kind == Kind::Callback ||
                kind == Kind::TypeName) {
    *this = TypeOf<T>().Read(&value);  // it may be none
  } else {
    type = &TypeOf<T>();
    object = std::make_shared<T>(std::move(value));
  }
}

template <class T>
requires(std::is_class_v<T>&& Describable<std::remove_const_t<T>>) Value::Value(T* pointer) {
  if (pointer != nullptr)
    Hold(TypeOf<std::remove_const_t<T>>(), const_cast<std::remove_const_t<T>*>(pointer));
}

template <class T>
T Value::Get() const {
  if constexpr (std::is_pointer_v<T> && !std::is_same_v<T, const Type*>) {
    return static_cast<T>(Find(TypeOf<std::remove_const_t<std::remove_pointer_t<T>>>()));
  } else {
    T result{};
    TypeOf<T>().Write(&result, *this);
    return result;
  }
}

}  // namespace GantryEngine

#include "engine/registry/TypeOf.h"  // what the templates above need, wherever they are used
