#pragma once

// Every number of an entity that effects may change is an attribute. An entity holds modifiers, not numbers:
// its own values enter as absolute modifiers when it is created, effects add and remove theirs. Values are
// read far more often than modifiers change, so each change computes them all.

#include <array>
#include <initializer_list>
#include <memory>
#include <vector>

#include "battle/rules/Forward.h"

namespace GameBattle {

enum class AttributeType {
  None = 0,
  Health = 1,
  MoveSpeed = 2,
  AttackDamage = 3,
  MainShipsAttackDamage = 4,
  AttackRange = 5,
  ViewRange = 6,
  Invisible = 7,
  AttackDelay = 8,
  MovementFrozen = 9,
  AttackFrozen = 10,
  COUNT = 11
};

enum class AttributeModifierType { Absolute = 0, Percent = 1 };
enum class AttributeEvaluationType { MoreIsBetter = 0, LessIsBetter = 1 };

struct Attribute {
  AttributeType type;
  fint defaultValue;  // without an absolute modifier
  fint minValue;
  fint maxValue;
  AttributeEvaluationType evaluationType;
};

namespace AttributeFactory {
const Attribute& GetAttribute(AttributeType type);
}

struct AttributeModifier {
  AttributeType attribute = AttributeType::None;
  fint modifier;  // the value, or percentage points: 50 is +50 %
  AttributeModifierType modifierType = AttributeModifierType::Absolute;

  /// Whether it harms its carrier.
  bool IsNegative() const;
};

/// Modifiers are compared by identity: a set holds the same object once, but two equal objects twice.
using AttributeModifierPointer = std::shared_ptr<const AttributeModifier>;

class AttributeModifiers {
public:
  /// Starts with every attribute at its default.
  AttributeModifiers();
  AttributeModifiers(std::initializer_list<AttributeModifier> newModifiers);

  void Add(const AttributeModifierPointer& modifier);
  void Add(const std::vector<AttributeModifierPointer>& added);
  void Add(const AttributeModifiers& other) { Add(other.modifiers); }
  void Remove(const std::vector<AttributeModifierPointer>& removed);
  void Remove(const AttributeModifiers& other) { Remove(other.modifiers); }

  fint GetValue(AttributeType type) const { return cachedValues[static_cast<std::size_t>(type)]; }
  const std::vector<AttributeModifierPointer>& GetModifiers() const { return modifiers; }

private:
  static constexpr std::size_t COUNT = static_cast<std::size_t>(AttributeType::COUNT);

  void UpdateCachedValues();

  std::vector<AttributeModifierPointer> modifiers;  // in the order they were added
  std::array<fint, COUNT> cachedValues;
};

}  // namespace GameBattle
