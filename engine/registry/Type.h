#pragma once

// What the program knows about its own classes while it runs: settings, server records, templates, scripts
// and stat lines name them and their members in text. Classes describe themselves (see Class.h); everything
// else is read off the C++ type. Whole documents are worked on by address; single values travel as a Value.

#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <variant>
#include <vector>

namespace GantryEngine {

template <class T>
class Class;
class Component;
class Object;
class Value;
struct Type;

/// Maps a C++ type to its description; TypeOf.h has the specialisations.
template <class T>
struct TypeTrait;
template <class T>
concept Describable = requires {
  TypeTrait<T>::kind;
};

/// The one description of a C++ type, made on first use.
template <class T>
const Type& TypeOf();

/// A lazy reference to a type, since records may hold lists of themselves.
using TypeFn = const Type& (*)();

/// The class with this C++ identity if it is registered, or null.
const Type* RegisteredClass(const std::type_info& identity);

enum class Kind {
  Any,  // a Value: holds whatever comes
  Bool,
  Integer,
  Float,
  Enumeration,
  Text,
  Class,     // has members; also interfaces and what lives in the scene
  Optional,  // one item or none: Optional, std::shared_ptr
  List,
  Map,        // from text
  Reference,  // Ref to a scene object or resource
  Callback,   // std::function
  TypeName,   // const Type*
};

/// The base of metadata on a member, such as its XML name.
struct Annotation {
  virtual ~Annotation() = default;
};

struct Member {
  std::string name;
  TypeFn type;
  bool isProperty = false;
  bool isPublic = true;
  bool isStatic = false;
  bool authored = false;                                       // templates set it, copies of a node keep it
  bool secret = false;                                         // kept out of logs
  std::vector<std::shared_ptr<const Annotation>> annotations;  // in the order in which they were declared

  std::string jsonKey;                       // empty: not part of the JSON form
  bool clearedFirst = false;                 // a new object that JSON fills has no constructor's value here,
  std::shared_ptr<const Value> jsonDefault;  // but this, if there is one

  /// A field's address in an object of the class it was found in; null for properties.
  void* At(void* object) const { return at == nullptr ? nullptr : at(static_cast<char*>(object) + offset); }
  bool ReadOnly() const { return isProperty && set == nullptr; }

  /// Reads the member of an object. None and destroyed objects raise a NullReferenceException.
  Value Get(const Value& object) const;
  /// Writes the member of an object. The value must have the member's type: see Convert.
  void Set(const Value& object, const Value& value) const;

  template <class N>
  const N* FindAnnotation() const {
    for (const auto& annotation : annotations)
      if (const auto* found = dynamic_cast<const N*>(annotation.get())) return found;
    return nullptr;
  }

  // Filled by Class<T>.
  std::ptrdiff_t offset = 0;  // of the declaring class within the one that lists the member
  void* (*at)(void* object) = nullptr;
  Value (*get)(void* object) = nullptr;
  void (*set)(void* object, const Value& value) = nullptr;
};

/// A method that can be called by name, without arguments or with one string (animation events).
struct Method {
  std::string name;
  bool isPublic = true;
  bool takesText = false;
  std::ptrdiff_t offset = 0;
  void (*call)(void* object, const std::string& text) = nullptr;

  void Call(const Value& object, const std::string& text = {}) const;
};

struct Enumerator {
  std::string_view name;
  std::int64_t value;
};

using Number = std::variant<std::int64_t, std::uint64_t, double>;

/// Untyped access to a Bool, Integer, Float or Enumeration.
struct NumberAccess {
  Number (*get)(const void* number);
  /// Stores a number; returns false and changes nothing when it doesn't fit.
  bool (*set)(void* number, Number value);
};

struct ListAccess {
  std::size_t (*count)(const void* list);
  void* (*at)(void* list, std::size_t index);
  void* (*append)(void* list);
};

struct MapAccess {
  void (*each)(void* map, const std::function<void(const std::string& key, void* item)>& action);
  void* (*at)(void* map, const std::string& key);  // made when it is missing
};

struct OptionalAccess {
  bool shares;                                              // others may hold the item, too: std::shared_ptr
  std::shared_ptr<void> (*get)(void* optional);             // the item, or null
  void (*set)(void* optional, std::shared_ptr<void> item);  // null for none
};

struct ReferenceAccess {
  Object* (*get)(const void* reference);         // null when there is none or it is destroyed
  void (*set)(void* reference, Object* target);  // none when the target is no such object
};

/// What an object with virtual functions is behind its declared class.
struct Identity {
  const std::type_info& type;
  void* object;
  Object* sceneObject;  // null when it is none
};

struct Base {
  const Type* type;
  std::ptrdiff_t offset;
};

struct Type {
  // Out of line, since every described type would compile them again.
  Type();
  Type(Type&&) noexcept;
  ~Type();

  std::string name;  // the full dotted one; empty for what nobody looks up
  Kind kind = Kind::Class;
  TypeFn item = nullptr;  // what an Optional, List, Map or Reference is of
  bool isStruct = false;  // copied when it is read, and zero where other classes are none

  std::vector<Base> bases;      // the direct ones, interfaces too
  std::vector<Member> members;  // inherited ones first
  std::vector<Method> methods;  // inherited ones first
  std::vector<Enumerator> enumerators;
  std::vector<std::function<void(void* object)>> afterReading;

  NumberAccess number{};
  ListAccess list{};
  MapAccess map{};
  OptionalAccess optional{};
  ReferenceAccess reference{};

  /// Constructs an object; null for abstract classes and scene objects.
  std::shared_ptr<void> (*make)() = nullptr;
  /// Resets an object to its default-constructed state.
  void (*reset)(void* object) = nullptr;
  void (*copy)(void* target, const void* source) = nullptr;
  /// Whether a Reference, Callback or TypeName was given a value; null for other kinds.
  bool (*hasValue)(const void* object) = nullptr;
  /// Null for classes without virtual functions.
  Identity (*identify)(void* object) = nullptr;
  /// The class's own ToString, or null.
  std::string (*text)(const void* object) = nullptr;

  std::unique_ptr<Component> (*makeComponent)() = nullptr;
  /// Casts a scene object to this class or interface, or gives null.
  void* (*fromObject)(Object& object) = nullptr;

  /// A new object with the same value; none if the type can't be copied.
  Value Clone(const void* object) const;
  /// Wraps an object in a Value: classes, lists and maps by reference, everything else by copy.
  Value Read(const void* object) const;
  /// Assigns a Value to an object. Another type raises an InvalidCastException.
  void Write(void* object, const Value& value) const;

  /// The type's name without its namespace.
  std::string_view GetShortName() const;
  /// The type's name for messages, also for unnamed types: "GamePlayer.Model.ChestData[]".
  std::string GetText() const;

  const Member* FindMember(std::string_view name) const;
  const Method* FindMethod(std::string_view name) const;
  /// Finds an enumerator by name: an exact match first, then ignoring case.
  const Enumerator* FindEnumerator(std::string_view name) const;
  const Enumerator* FindEnumerator(std::int64_t value) const;

  /// Whether this type is `other` or derives from it.
  bool Is(const Type& other) const;
  /// Upcasts an object of this type to `base`, or gives null.
  void* Cast(void* object, const Type& base) const;

  /// Makes an object zero, empty or none throughout, whatever its constructor gives.
  void Clear(void* object) const;

  /// Inherits the members and methods of a base class.
  void AddBase(const Type& base, std::ptrdiff_t offset);
};

}  // namespace GantryEngine
