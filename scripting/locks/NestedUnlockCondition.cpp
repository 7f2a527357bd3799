/*
 * Evaluates a condition built from other conditions: the definition holds the children, and the
 * checker asks LockService about them and joins the answers. A child may be nested too.
 */
#include "scripting/locks/NestedUnlockCondition.h"

#include <algorithm>

namespace Game {

NestedUnlockDefinition::NestedUnlockDefinition(std::string_view typeName) {
  for (const auto& member : EnumTable(NestedType{}))
    if (member.name == typeName) nestedType = Just(member.value);
}

std::string NestedUnlockDefinition::GetParamsStr() const {
  return "NestedType " + Value(nestedType).ToString();
}

bool NestedUnlockChecker::CheckCondition(const NestedUnlockDefinition& definition,
                                         const IOperationContext* context) const {
  const Lock::Conditions& children = definition.GetUnlockConditions();
  // Must come before the combining, because all_of is true for an empty list and an AND without
  // children would hold.
  if (children.empty()) throw InvalidOperationException("No nested condition found");
  const auto holds = [context](const auto& child) {
    return LockService::Instance().CheckCondition(*child, context);
  };
  const Optional<NestedType> type = definition.GetNestedType();
  // Stops at the first child that fails, so later ones may not be evaluated.
  if (type == Just(NestedType::And)) return std::ranges::all_of(children, holds);
  if (type == Just(NestedType::Or)) return std::ranges::any_of(children, holds);
  // Past this check the type can only be Not.
  if (!type.IsPresent()) throw InvalidOperationException("Not suppoted nested condition type ");
  if (children.size() != 1)
    throw InvalidOperationException("Nested 'Not' condition supports only one nested condition");
  return !holds(children.front());
}

}  // namespace Game
