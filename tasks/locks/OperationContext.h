#pragma once

// What the caller of a lock check hands down to the checkers: named values and flags.

#include <set>

#include "engine/registry/Value.h"
#include "foundation/Engine.h"

namespace Solvane {

/// A named flag of an operation. No two live flags have the same name.
class OperationFlag {
public:
  static const OperationFlag PayBribe, Overflow;

  /// Registers the flag; a name that is taken raises a DuplicateKeyException.
  explicit OperationFlag(std::string flagName);
  ~OperationFlag();
  OperationFlag(const OperationFlag&) = delete;
  OperationFlag& operator=(const OperationFlag&) = delete;

  /// The flag with this name, or null.
  static const OperationFlag* GetByName(std::string_view name);
  /// All flags, in the order of their creation.
  static const std::vector<const OperationFlag*>& GetValues();

  const std::string& GetName() const { return name; }
  std::string ToString() const { return name; }

private:
  std::string name;
};

class IOperationContext {
public:
  using Flags = std::set<const OperationFlag*>;

  virtual ~IOperationContext() = default;

  virtual std::vector<std::string> GetKeys() const = 0;
  virtual const Flags& GetFlags() const = 0;
  virtual bool ContainsKey(std::string_view key) const = 0;
  /// The value of a key; a missing key raises a KeyNotFoundException.
  virtual Value Get(std::string_view key) const = 0;
  template <class T>
  T Get(std::string_view key) const {
    return Get(key).Get<T>();
  }
  /// Stores or replaces a value.
  virtual void Put(std::string_view key, Value value) = 0;
  virtual bool HasFlag(const OperationFlag& flag) const = 0;
  virtual void AddFlag(const OperationFlag& flag) = 0;
};

class BasicOperationContext final : public IOperationContext {
public:
  static constexpr const char* CostKey = "cost";
  static constexpr const char* RewardKey = "reward";
  static constexpr const char* CapableKey = "capable";
  static constexpr const char* ItemKey = "item";
  static constexpr const char* TimeMachineKey = "timeMachine";

  BasicOperationContext() = default;
  explicit BasicOperationContext(Flags initialFlags) : flags(std::move(initialFlags)) {}

  using IOperationContext::Get;
  std::vector<std::string> GetKeys() const override;
  const Flags& GetFlags() const override { return flags; }
  bool ContainsKey(std::string_view key) const override { return values.Find(key) != nullptr; }
  Value Get(std::string_view key) const override;
  void Put(std::string_view key, Value value) override { values[key] = std::move(value); }
  bool HasFlag(const OperationFlag& flag) const override { return flags.contains(&flag); }
  void AddFlag(const OperationFlag& flag) override { flags.insert(&flag); }

private:
  NamedValues values;
  Flags flags;
};

}  // namespace Solvane
