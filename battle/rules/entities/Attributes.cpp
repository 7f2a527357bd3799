/*
 * Turns a list of shared modifiers into one final value per attribute. A constant table supplies
 * each attribute's default, limits and whether more of it is good. Add and Remove change the list
 * by object identity and, if it really changed, recompute the whole cache that GetValue reads.
 */
#include "battle/rules/entities/Attributes.h"

#include <algorithm>

namespace GameBattle {

const Attribute& AttributeFactory::GetAttribute(AttributeType type) {
  constexpr auto more = AttributeEvaluationType::MoreIsBetter;
  constexpr auto less = AttributeEvaluationType::LessIsBetter;
  constexpr auto row = [](AttributeType rowType, int defaultValue, int max,
                          AttributeEvaluationType evaluation) {
    return Attribute{rowType, fint::CreateFromInt(defaultValue), fint::zero, fint::CreateFromInt(max),
                     evaluation};
  };
  // Rows are found by position, so they must stand in the order of the AttributeType numbers. A
  // new attribute needs its row at the matching index.
  static constexpr std::array attributes = {
      row(AttributeType::None, 0, 0, more),
      row(AttributeType::Health, 100, 9999, more),
      row(AttributeType::MoveSpeed, 1, 20, more),
      row(AttributeType::AttackDamage, 10, 9999, more),
      row(AttributeType::MainShipsAttackDamage, 10, 9999, more),
      row(AttributeType::AttackRange, 0, 9999, more),
      row(AttributeType::ViewRange, 0, 9999, more),
      row(AttributeType::Invisible, 0, 1, less),
      row(AttributeType::AttackDelay, 1, 9999, less),
      row(AttributeType::MovementFrozen, 0, 1, less),
      row(AttributeType::AttackFrozen, 0, 1, less),
  };
  // There is no range check: the type must be below COUNT.
  return attributes[static_cast<std::size_t>(type)];
}

bool AttributeModifier::IsNegative() const {
  const bool moreIsBetter =
      AttributeFactory::GetAttribute(attribute).evaluationType == AttributeEvaluationType::MoreIsBetter;
  // A modifier of zero is never negative. For AttackDelay, where less is better, +50 harms and -50
  // does not.
  return moreIsBetter ? modifier < fint::zero : modifier > fint::zero;
}

AttributeModifiers::AttributeModifiers() { UpdateCachedValues(); }

AttributeModifiers::AttributeModifiers(std::initializer_list<AttributeModifier> newModifiers) {
  // Each entry becomes an object of its own, so two equal entries both count.
  for (const AttributeModifier& modifier : newModifiers)
    modifiers.push_back(std::make_shared<const AttributeModifier>(modifier));
  UpdateCachedValues();
}

void AttributeModifiers::Add(const AttributeModifierPointer& modifier) { Add(std::vector{modifier}); }

void AttributeModifiers::Add(const std::vector<AttributeModifierPointer>& added) {
  // The list can only grow here, so its size tells whether anything was added. The search also
  // sees modifiers added earlier in the loop, so a pointer repeated in the input enters once.
  const std::size_t before = modifiers.size();
  for (const AttributeModifierPointer& modifier : added)
    if (std::find(modifiers.begin(), modifiers.end(), modifier) == modifiers.end())
      modifiers.push_back(modifier);
  if (modifiers.size() != before) UpdateCachedValues();
}

void AttributeModifiers::Remove(const std::vector<AttributeModifierPointer>& removed) {
  const std::size_t erased = std::erase_if(modifiers, [&](const AttributeModifierPointer& modifier) {
    return std::find(removed.begin(), removed.end(), modifier) != removed.end();
  });
  if (erased != 0) UpdateCachedValues();
}

void AttributeModifiers::UpdateCachedValues() {
  struct Sum {
    bool hasAbsolute = false;
    fint absolute;
    fint percent;
  };
  std::array<Sum, COUNT> sums{};
  for (const AttributeModifierPointer& modifier : modifiers) {
    Sum& sum = sums[static_cast<std::size_t>(modifier->attribute)];
    if (modifier->modifierType == AttributeModifierType::Percent) {
      sum.percent += modifier->modifier;
    } else {
      // Absolute modifiers add up with each other but replace the default. The flag tells a sum of
      // zero from having none at all.
      sum.hasAbsolute = true;
      sum.absolute += modifier->modifier;
    }
  }
  for (std::size_t i = 0; i < COUNT; i++) {
    const Attribute& attribute = AttributeFactory::GetAttribute(static_cast<AttributeType>(i));
    const fint base = sums[i].hasAbsolute ? sums[i].absolute : attribute.defaultValue;
    // Percentages are summed before they are applied, and a total below -100 counts as -100, so
    // the factor does not go negative.
    const fint factor = FMath::Max(fint::hundred + sums[i].percent, fint::zero);
    // Health with an absolute 200 and percentages of +50 and -20 gives 200 * 130 / 100 = 260.
    // MoveSpeed 10 with +150 gives 25, which is cut to its maximum of 20.
    cachedValues[i] = FMath::Clamp(base * factor / fint::hundred, attribute.minValue, attribute.maxValue);
  }
}

}  // namespace GameBattle
