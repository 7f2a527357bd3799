#pragma once

// Objects that others hold by checked handles: nodes, components, resources. Who owns the object decides when
// it ends; from that moment every Ref to it reads as none, whether or not its memory is still there.

#include <concepts>
#include <cstdint>
#include <string>
#include <vector>

#include "base/Exceptions.h"

namespace GantryEngine {

class Object {
public:
  Object();
  virtual ~Object();
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;

  /// False once the object has been destroyed, though others may still be inside its functions.
  bool Alive() const { return generations[slot] == generation; }

  /// The object's text in log lines and scripts: its name, and for a component its class.
  virtual std::string ToString() const = 0;

protected:
  /// Marks the object as destroyed: every Ref to it becomes none.
  void EndLife();

private:
  template <class T>
  friend class Ref;

  static std::vector<std::uint32_t> generations;  // by slot; a slot's number changes when its object ends

  std::uint32_t slot;
  std::uint32_t generation;
};

/// Whether U is T, or a class derived from it.
template <class U, class T>
concept SubclassOf = std::convertible_to<U*, T*>;

/// A checked handle that does not own. It reads as none once its target has been destroyed, and using it then
/// throws a NullReferenceException. T may also be an interface that the object's class implements.
template <class T>
class Ref {
public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  template <SubclassOf<T> U>
  Ref(U* object) : target(object) {
    if (object == nullptr) return;
    const Object* life = object;
    slot = life->slot;
    generation = life->generation;
  }
  template <SubclassOf<T> U>
  Ref(const Ref<U>& other) : target(other.target), slot(other.slot), generation(other.generation) {}

  /// The target, or null when there is none or it is gone.
  T* Get() const { return target != nullptr && Object::generations[slot] == generation ? target : nullptr; }
  explicit operator bool() const { return Get() != nullptr; }
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (T* live = Get()) return *live;
    throw Solvane::NullReferenceException(target == nullptr ? "A reference that is none was used"
                                                            : "A reference to a destroyed object was used");
  }

  /// Whether the handle was given a target, even one that has been destroyed since.
  bool HasValue() const { return target != nullptr; }

  /// Casts the handle to another class or interface; none when the target is not one.
  template <class U>
  Ref<U> As() const {
    Ref<U> result;
    if (T* live = Get()) {
      result.target = dynamic_cast<U*>(live);
      result.slot = slot;
      result.generation = generation;
    }
    return result;
  }

  /// A destroyed target equals none.
  template <class U>
  friend bool operator==(const Ref& a, const Ref<U>& b) {
    return a.Get() == b.Get();
  }
  friend bool operator==(const Ref& a, std::nullptr_t) { return a.Get() == nullptr; }

private:
  template <class U>
  friend class Ref;

  T* target = nullptr;
  std::uint32_t slot = 0;
  std::uint32_t generation = 0;
};

}  // namespace GantryEngine
