/*
 * Builds the runtime Type for a C++ type and picks its accessors at compile time. TypeOf<T> goes
 * through DescriptionOf, which makes one static Type for T: it takes the kind from TypeTrait<T>,
 * lets DescribeBasics add construction and copying, then lets Fill add what that kind needs. The
 * accessors cast a void* straight back to T without a check, so a Type may only be used with
 * addresses of objects of exactly its own T. Containers store the address of TypeOf for their item
 * instead of calling it, which lets a record hold a list of itself.
 */
#pragma once

// Which C++ types can be described, and how. Included by Value.h.

#include <cmath>
#include <concepts>
#include <limits>
#include <map>
#include <type_traits>
#include <utility>

#include "base/Enumeration.h"
#include "base/Optional.h"
#include "engine/registry/Class.h"
#include "engine/registry/MathTypes.h"
#include "engine/registry/OrderedMap.h"

namespace GantryEngine {

template <class T>
std::unique_ptr<T> MakeComponent();  // in engine/scene/Component.h

template <class T>
concept SelfDescribed = requires(Class<T>& c) {
  T::Describe(c);
};
template <class T>
concept DescribedBeside = requires(Class<T>& c) {
  Describe(c);
};
/// A class with a description, or an interface, which resolves to the dynamic class of its object.
template <class T>
concept DescribedClass = std::is_class_v<T> &&
    (SelfDescribed<T> || DescribedBeside<T> || std::is_polymorphic_v<T>);

/// Fills in the operations that all kinds share, as far as T supports them.
template <class T>
void DescribeBasics(Type& type) {
  // Abstract classes fail the first test and scene objects the second, so make and reset both stay
  // null for them.
  if constexpr (std::is_default_constructible_v<T> && !std::derived_from<T, Object>) {
    type.make = []() -> std::shared_ptr<void> { return std::make_shared<T>(); };
    if constexpr (std::is_move_assignable_v<T>)
      type.reset = [](void* object) { *static_cast<T*>(object) = T(); };
  }
  if constexpr (std::is_copy_constructible_v<T> && std::is_copy_assignable_v<T>)
    type.copy = [](void* target, const void* source) {
      T copy = *static_cast<const T*>(source);  // the source may be a part of the target
      *static_cast<T*>(target) = std::move(copy);
    };
}

// Numbers. Each size has one C++ type: the <cstdint> one.

template <class T>
constexpr std::string_view NUMBER_NAME = "";
template <>
inline constexpr std::string_view NUMBER_NAME<bool> = "bool";
template <>
inline constexpr std::string_view NUMBER_NAME<std::int8_t> = "sbyte";
template <>
inline constexpr std::string_view NUMBER_NAME<std::uint8_t> = "byte";
template <>
inline constexpr std::string_view NUMBER_NAME<std::int16_t> = "short";
template <>
inline constexpr std::string_view NUMBER_NAME<std::uint16_t> = "ushort";
template <>
inline constexpr std::string_view NUMBER_NAME<std::int32_t> = "int";
template <>
inline constexpr std::string_view NUMBER_NAME<std::uint32_t> = "uint";
template <>
inline constexpr std::string_view NUMBER_NAME<std::int64_t> = "long";
// "long" and "ulong" mean 64 bits here, even on platforms where the C++ long has 32.
template <>
inline constexpr std::string_view NUMBER_NAME<std::uint64_t> = "ulong";
template <>
inline constexpr std::string_view NUMBER_NAME<float> = "float";
template <>
inline constexpr std::string_view NUMBER_NAME<double> = "double";

template <class T>
concept NamedNumber = !NUMBER_NAME<T>.empty();

// Widens to one of three types without loss: float and double become a double, std::uint64_t stays
// as it is because its upper half doesn't fit a signed number, and the rest, bool included,
// becomes an std::int64_t.
template <class T>
Number GetNumber(const void* number) {
  const T value = *static_cast<const T*>(number);
  if constexpr (std::is_floating_point_v<T>)
    return static_cast<double>(value);
  else if constexpr (std::is_same_v<T, std::uint64_t>)
    return value;
  else
    return static_cast<std::int64_t>(value);
}

/// Stores a number if T can hold it: no fraction in an integer, nothing out of range.
template <class T>
bool SetNumber(void* target, Number number) {
  return std::visit(
      [target](auto value) {
        using From = decltype(value);
        // Only 0 and 1 make a bool. 2, 0.5 and NaN are refused, while 1.0 is accepted.
        if constexpr (std::is_same_v<T, bool>) {
          if (value != 0 && value != 1) return false;
        } else if constexpr (std::is_same_v<From, double> && std::is_integral_v<T>) {
          // The lowest value is a power of two, and so is the highest plus one: both are exact.
          constexpr double lowest = static_cast<double>(std::numeric_limits<T>::min());
          // Halving first keeps the sum within T. For std::int8_t, 127 / 2 + 1 is 64, and doubled
          // it gives 128, the first value that is too high.
          constexpr double end = static_cast<double>(std::numeric_limits<T>::max() / 2 + 1) * 2;
          // The range test comes first because converting a double that T can't hold is undefined.
          // It is written as a negation so that NaN, which fails both comparisons, is refused as
          // well. For std::int8_t, 127.0 passes, 127.5 fails on its fraction and 128.0 on the
          // range.
          if (!(value >= lowest && value < end) || value != std::trunc(value)) return false;
        } else if constexpr (std::is_integral_v<T>) {
          // Compares by mathematical value. A plain comparison would turn -1 into a huge unsigned
          // number.
          if (!std::in_range<T>(value)) return false;
        } else if constexpr (std::is_same_v<T, float> && std::is_same_v<From, double>) {
          // 1e39 is refused because it would become infinite as a float, but infinity and NaN
          // themselves pass. Lost precision is no reason to refuse: whole numbers reach a float or
          // double without any test, so 16777217 is stored in a float as 16777216.
          if (std::isfinite(value) && !std::isfinite(static_cast<float>(value))) return false;
        }
        *static_cast<T*>(target) = static_cast<T>(value);
        return true;
      },
      number);
}

template <NamedNumber T>
struct TypeTrait<T> {
  static constexpr Kind kind = std::is_same_v<T, bool>       ? Kind::Bool
                               : std::is_floating_point_v<T> ? Kind::Float
                                                             : Kind::Integer;
  static void Fill(Type& type) {
    type.name = NUMBER_NAME<T>;
    type.isStruct = true;
    type.number = {&GetNumber<T>, &SetNumber<T>};
  }
};

template <Solvane::NamedEnum E>
struct TypeTrait<E> {
  static constexpr Kind kind = Kind::Enumeration;
  static void Fill(Type& type) {
    using U = std::underlying_type_t<E>;
    type.isStruct = true;
    // Enumerations are read and written through their underlying type, which also sets the range.
    // With std::uint8_t beneath, 300 is refused, while 200 is stored even if no enumerator has
    // that value.
    type.number = {[](const void* number) { return GetNumber<U>(number); },
                   [](void* target, Number number) {
                     // Left uninitialised, since SetNumber writes it whenever it returns true and
                     // the target is touched only after that.
                     U value;
                     if (!SetNumber<U>(&value, number)) return false;
                     *static_cast<E*>(target) = static_cast<E>(value);
                     return true;
                   }};
    static constexpr auto table = EnumTable(E{});
    // Enumerator keeps a view of the name and no copy, so the text has to outlive this call.
    for (const auto& member : table)
      type.enumerators.push_back({member.name, static_cast<std::int64_t>(member.value)});
  }
};

template <>
struct TypeTrait<std::string> {
  static constexpr Kind kind = Kind::Text;
  static void Fill(Type& type) { type.name = "string"; }
};

template <>
struct TypeTrait<Value> {
  static constexpr Kind kind = Kind::Any;
  static void Fill(Type& type) { type.name = "object"; }
};

template <>
struct TypeTrait<const Type*> {
  static constexpr Kind kind = Kind::TypeName;
  static void Fill(Type& type) {
    type.name = "type";
    type.hasValue = [](const void* name) { return *static_cast<const Type* const*>(name) != nullptr; };
  }
};

// The signature isn't recorded in the Type. Each signature has a Type of its own, and only code
// that knows R and A can call the function.
template <class R, class... A>
struct TypeTrait<std::function<R(A...)>> {
  static constexpr Kind kind = Kind::Callback;
  static void Fill(Type& type) {
    type.hasValue = [](const void* f) { return *static_cast<const std::function<R(A...)>*>(f) != nullptr; };
  }
};

// Containers and references.

template <Describable T>
struct TypeTrait<Solvane::Optional<T>> {
  static_assert(TypeTrait<T>::kind != Kind::Any && TypeTrait<T>::kind != Kind::Optional &&
                    TypeTrait<T>::kind != Kind::Reference,
                "An item that may be none by itself can't be told from a missing one");
  static constexpr Kind kind = Kind::Optional;
  static void Fill(Type& type) {
    using Holder = Solvane::Optional<T>;
    type.item = &TypeOf<T>;
    // Setting copies the item into the Optional, so later changes to the caller's object don't
    // reach it.
    type.optional = {false,
                     [](void* optional) {
                       std::shared_ptr<void> item;
                       static_cast<Holder*>(optional)->IfPresent([&item](const T& value) {
                         // Shares ownership with an empty pointer: the result isn't null, but its
                         // use_count is 0. It points into the Optional and is valid only while
                         // that keeps its item. Value::BelongTo recognises such pointers by the
                         // count and ties them to their owner.
                         item = std::shared_ptr<void>(std::shared_ptr<void>(), const_cast<T*>(&value));
                       });
                       return item;
                     },
                     [](void* optional, std::shared_ptr<void> item) {
                       *static_cast<Holder*>(optional) =
                           item == nullptr ? Holder() : Solvane::Just(*static_cast<T*>(item.get()));
                     }};
  }
};

template <Describable T>
struct TypeTrait<std::shared_ptr<T>> {
  static constexpr Kind kind = Kind::Optional;
  static void Fill(Type& type) {
    type.item = &TypeOf<T>;
    // Unlike with Optional, both directions share the item and keep it alive. The cast back
    // adjusts no address, so the item given to set must point at a T, not at some other base of
    // the same object.
    type.optional = {
        true,
        [](void* pointer) -> std::shared_ptr<void> { return *static_cast<std::shared_ptr<T>*>(pointer); },
        [](void* pointer, std::shared_ptr<void> item) {
          *static_cast<std::shared_ptr<T>*>(pointer) = std::static_pointer_cast<T>(std::move(item));
        }};
  }
};

// T isn't required to be Describable here as it is for the containers. The check happens in
// DescriptionOf, once TypeOf<T> is instantiated.
template <class T>
struct TypeTrait<Ref<T>> {
  static constexpr Kind kind = Kind::Reference;
  static void Fill(Type& type) {
    type.item = &TypeOf<T>;
    type.reference = {[](const void* reference) {
                        return static_cast<const Ref<T>*>(reference)->template As<Object>().Get();
                      },
                      [](void* reference, Object* target) {
                        *static_cast<Ref<T>*>(reference) = Ref<Object>(target).As<T>();
                      }};
    // Asks something else than whether get gives an object: a Ref whose target was destroyed still
    // has a value, though get returns null for it.
    type.hasValue = [](const void* reference) { return static_cast<const Ref<T>*>(reference)->HasValue(); };
  }
};

template <Describable T>
struct TypeTrait<std::vector<T>> {
  static_assert(!std::is_same_v<T, bool>, "std::vector<bool> has no elements to point at");
  static constexpr Kind kind = Kind::List;
  static void Fill(Type& type) {
    using List = std::vector<T>;
    type.item = &TypeOf<T>;
    // The index isn't checked and must be below the count. Appending may move the elements, so
    // addresses obtained from at or from an earlier append must not be used after it.
    type.list = {[](const void* list) { return static_cast<const List*>(list)->size(); },
                 [](void* list, std::size_t index) -> void* { return &(*static_cast<List*>(list))[index]; },
                 [](void* list) -> void* { return &static_cast<List*>(list)->emplace_back(); }};
  }
};

template <class Map>
void FillMap(Type& type) {
  type.item = &TypeOf<typename Map::mapped_type>;
  // The action gets the address of the stored item, not of a copy, so it can change items in
  // place, as Copier::Redirect does.
  type.map = {[](void* map, const std::function<void(const std::string&, void*)>& action) {
                for (auto& [key, item] : *static_cast<Map*>(map)) action(key, &item);
              },
              [](void* map, const std::string& key) -> void* { return &(*static_cast<Map*>(map))[key]; }};
}
template <Describable T>
struct TypeTrait<std::map<std::string, T>> {
  static constexpr Kind kind = Kind::Map;
  static void Fill(Type& type) { FillMap<std::map<std::string, T>>(type); }
};
template <Describable T>
struct TypeTrait<OrderedMap<T>> {
  static constexpr Kind kind = Kind::Map;
  static void Fill(Type& type) { FillMap<OrderedMap<T>>(type); }
};

template <DescribedClass T>
struct TypeTrait<T> {
  static constexpr Kind kind = Kind::Class;
  static void Fill(Type& type) {
    if constexpr (requires(const T& object) {
                    { object.ToString() } -> std::convertible_to<std::string>;
                  })
      type.text = [](const void* object) -> std::string { return static_cast<const T*>(object)->ToString(); };
    if constexpr (std::is_polymorphic_v<T>) {
      // A dynamic_cast can also cross over to an interface that has nothing to do with Object, as
      // long as the object's real class implements it.
      type.fromObject = [](Object& object) -> void* { return dynamic_cast<T*>(&object); };
      // The type and the address belong together: dynamic_cast to void* gives the start of the
      // complete object, which is what typeid names. If T is a second base at offset 8, the
      // address reported lies 8 bytes before the one passed in.
      type.identify = [](void* object) {
        T* held = static_cast<T*>(object);
        return Identity{typeid(*held), dynamic_cast<void*>(held), dynamic_cast<Object*>(held)};
      };
    }
    if constexpr (std::is_base_of_v<Component, T> && std::is_default_constructible_v<T>)
      type.makeComponent = []() -> std::unique_ptr<Component> { return MakeComponent<T>(); };
    // Describe writes through c into the Type. A static T::Describe takes precedence over a free
    // function, and an interface with neither ends up without members.
    Class<T> c(type);
    if constexpr (SelfDescribed<T>)
      T::Describe(c);
    else if constexpr (DescribedBeside<T>)
      Describe(c);
  }
};

template <class T>
Type& DescriptionOf() {
  static_assert(Describable<T>,
                "Not described: give the class a Describe function, the enumeration an EnumTable, or include "
                "the header that declares them");
  // The language runs this initialiser once, even when threads race for it. Asking for the same T
  // again while it runs is undefined, so a Fill must refer to types that may lead back to T by
  // TypeFn. The local may also be moved into the static, so nothing should keep its address.
  static Type type = [] {
    Type made;
    made.kind = TypeTrait<T>::kind;
    DescribeBasics<T>(made);
    TypeTrait<T>::Fill(made);
    return made;
  }();
  return type;
}

template <class T>
const Type& TypeOf() {
  return DescriptionOf<T>();
}

// The types that nearly every description names are compiled once, in Class.cpp.
extern template const Type& TypeOf<bool>();
// Each of these lines needs its instantiation there, or code that uses the type may not link.
extern template const Type& TypeOf<std::int32_t>();
extern template const Type& TypeOf<std::int64_t>();
extern template const Type& TypeOf<float>();
extern template const Type& TypeOf<double>();
extern template const Type& TypeOf<std::string>();
extern template const Type& TypeOf<Value>();
extern template const Type& TypeOf<Vector2>();
extern template const Type& TypeOf<Vector3>();
extern template const Type& TypeOf<Color>();
extern template const Type& TypeOf<std::vector<std::string>>();

}  // namespace GantryEngine
