#pragma once

#include "tasks/locks/LockService.h"
#include "ui/common/Namespaces.h"

namespace Game {

enum class NestedType { Not, And, Or };
constexpr auto EnumTable(NestedType) {
  using enum NestedType;
  return EnumMembers<NestedType>({{"NOT", Not}, {"AND", And}, {"OR", Or}});
}

/// Combines other conditions. What is wrong with it shows only when it is evaluated.
class NestedUnlockDefinition final : public IUnlockDefinition {
public:
  static constexpr const char* NAME = "nested";

  /// The type is found by its exact name; any other text leaves the condition without one.
  explicit NestedUnlockDefinition(std::string_view typeName);

  std::string GetName() const override { return NAME; }
  std::string GetParamsStr() const override;
  /// How the conditions are combined.
  Optional<NestedType> GetNestedType() const { return nestedType; }
  /// The combined conditions, in the order in which they are evaluated.
  const Lock::Conditions& GetUnlockConditions() const { return unlockConditions; }
  void AddUnlockCondition(std::shared_ptr<const IUnlockDefinition> condition) {
    unlockConditions.push_back(std::move(condition));
  }

private:
  Optional<NestedType> nestedType;
  Lock::Conditions unlockConditions;
};

/// Raises an InvalidOperationException for a condition without children or type, and for a NOT of several.
class NestedUnlockChecker final : public UnlockChecker<NestedUnlockDefinition> {
  bool CheckCondition(const NestedUnlockDefinition& definition,
                      const IOperationContext* context) const override;
};

}  // namespace Game
