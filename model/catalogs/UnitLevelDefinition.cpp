/*
 * Checks a unit's numbers at one level and groups the levels by unit. UnitsLevelsCatalog::OnInit
 * builds the lists that UnitDefinition::InitDependencies takes over, while each level points back
 * through a weak pointer, so that unit and levels don't keep each other alive.
 */
#include "model/catalogs/UnitLevelDefinition.h"

#include "base/Strings.h"
#include "foundation/simulation/FixedPointTypes.h"
#include "model/catalogs/Catalogs.h"

namespace GameCatalog {

void UnitLevelDefinition::Describe(Class<UnitLevelDefinition>& c) {
  c.Name("GameCatalog.Model.UnitLevelDefinition")
      .Extends<BaseCatalogEntry>()
      .Extends<IUnitLevelDefinition>()
      .Field<&UnitLevelDefinition::unitId>("UnitId")
      .Field<&UnitLevelDefinition::level>("Level")
      .Field<&UnitLevelDefinition::health>("Health")
      .Field<&UnitLevelDefinition::moveSpeed>("MoveSpeed")
      .Field<&UnitLevelDefinition::attackSplashDamageRadius>("AttackSplashDamageRadius")
      .Field<&UnitLevelDefinition::attackDamage>("AttackDamage")
      .Field<&UnitLevelDefinition::mainShipsAttackDamage>("MainShipsAttackDamage")
      .Field<&UnitLevelDefinition::attackDelay>("AttackDelay")
      .Field<&UnitLevelDefinition::attackRange>("AttackRange")
      .Field<&UnitLevelDefinition::viewRange>("ViewRange")
      .Field<&UnitLevelDefinition::lifetime>("Lifetime")
      .Field<&UnitLevelDefinition::projectileSpeed>("ProjectileSpeed")
      .Field<&UnitLevelDefinition::powerUpLevel>("PowerUpLevel")
      .Field<&UnitLevelDefinition::effectParameters>("EffectParameters");
  // Both are worked out from other members, so they stay out of the JSON: damage 90 with a delay
  // of 1.5 gives a DPS of 60.
  c.Property<&UnitLevelDefinition::GetDPS>("DPS").JsonIgnore();
  c.Property<&UnitLevelDefinition::GetUnitDefinition>("UnitDefinition").JsonIgnore();
}

std::map<std::string, std::string> UnitLevelDefinition::GetEffectParameters() const {
  std::map<std::string, std::string> parameters;
  // Parts after the second are ignored, and a repeated key keeps its last value: "a:1,b:2:3,a:4"
  // gives a=4 and b=2.
  for (const std::string_view piece : Split(effectParameters, ','))
    if (const auto parts = Split(piece, ':'); parts.size() >= 2) parameters[std::string(parts[0])] = parts[1];
  return parameters;
}

void UnitLevelDefinition::Validate(const Catalogs& catalogs) const {
  BaseCatalogEntry::Validate(catalogs);
  if (health <= fint::zero) LogValidationError("Invalid health (must be above 0)");
  CheckMetres(moveSpeed, "move speed");
  // Asks the catalog instead of unitDefinition, so the check doesn't depend on linking having run.
  const auto unit = catalogs.GetUnits().FindById(unitId);
  if (unitId.empty() || unit == nullptr) LogValidationError("Invalid unit id: " + unitId);
  // Projectile speed matters for ranged units alone. A null unit has been reported above and is
  // skipped here.
  if (unit != nullptr && unit->GetAttackType() == AttackType::Ranged && projectileSpeed <= fint::zero)
    LogValidationError("Invalid projectile speed: " + projectileSpeed.ToString());
}

void UnitLevelDefinition::InitDependencies(const Catalogs& catalogs) {
  // An unknown id leaves the weak pointer empty, and GetUnitDefinition then returns null.
  unitDefinition = catalogs.GetUnits().FindById(unitId);
}

void UnitsLevelsCatalog::OnInit(const Catalogs&) {
  // Without this, a second run would list each level twice.
  entriesByUnitIdAndLevel.clear();
  // Keeps the order of the entries and ignores their Level: levels 3 and 1, in that order, land at
  // positions 0 and 1.
  for (const auto& entry : entries) entriesByUnitIdAndLevel[entry->GetUnitId()].push_back(entry);
}

}  // namespace GameCatalog
