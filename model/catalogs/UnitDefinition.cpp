/*
 * Links a unit to its levels and to the power-ups it triggers, and checks its data against the
 * other catalogs. InitDependencies replaces ids with held pointers, which the getters in the
 * header hand out; before it runs they are null and the level list is empty. It reads the per-unit
 * lists that UnitsLevelsCatalog::OnInit builds, so that must have run first.
 */
#include "model/catalogs/UnitDefinition.h"

#include "foundation/simulation/FixedPointTypes.h"
#include "model/catalogs/Catalogs.h"
#include "model/views/ViewCatalogs.h"

namespace GameCatalog {

void UnitDefinition::Describe(Class<UnitDefinition>& c) {
  c.Name("GameCatalog.Model.UnitDefinition")
      .Extends<BaseCatalogEntry>()
      .Extends<IUnitDefinition>()
      .Field<&UnitDefinition::unitType>("UnitType")
      .Field<&UnitDefinition::targetTeam>("TargetTeam")
      .Field<&UnitDefinition::layer>("Layer")
      .Field<&UnitDefinition::attackLayerTargets>("AttackLayerTargets")
      .Field<&UnitDefinition::groupId>("GroupId")
      .Field<&UnitDefinition::size>("Size")
      .Field<&UnitDefinition::attackAnimationDuration>("AttackAnimationDuration")
      .Field<&UnitDefinition::attackType>("AttackType")
      .Field<&UnitDefinition::attackBehavior>("AttackBehavior")
      .Field<&UnitDefinition::attackTargets>("AttackTargets")
      .Field<&UnitDefinition::attackGroupPriorities>("AttackGroupPriorities")
      .Field<&UnitDefinition::attackDamageType>("AttackDamageType")
      .Field<&UnitDefinition::spawnPowerUpId>("SpawnPowerUpId")
      .Field<&UnitDefinition::attackPowerUpId>("AttackPowerUpId")
      .Field<&UnitDefinition::deathPowerUpId>("DeathPowerUpId");
  // These are linked, computed or looked up from the fields above, so they stay out of the JSON.
  c.Property<&UnitDefinition::GetSpawnPowerUpDefinition>("SpawnPowerUpDefinition").JsonIgnore();
  c.Property<&UnitDefinition::GetAttackPowerUpDefinition>("AttackPowerUpDefinition").JsonIgnore();
  c.Property<&UnitDefinition::GetDeathPowerUpDefinition>("DeathPowerUpDefinition").JsonIgnore();
  c.Property<&UnitDefinition::GetMovementCollisionMask>("MovementCollisionMask").JsonIgnore();
  c.Property<&UnitDefinition::GetView>("View").JsonIgnore();
}

std::shared_ptr<UnitViewDefinition> UnitDefinition::GetView() const {
  return ViewCatalogs::Instance().GetUnits().FindById(GetId());
}

void UnitDefinition::Validate(const Catalogs& catalogs) const {
  BaseCatalogEntry::Validate(catalogs);
  // The stored value is checked here, while GetSize passes it through LimitMetres.
  CheckMetres(size, "size");
  // A priority is valid when at least one unit, this one included, has it as its groupId. An empty
  // list passes.
  for (const std::string& group : attackGroupPriorities)
    if (std::ranges::none_of(catalogs.GetUnits().GetEntries(),
                             [&](const auto& unit) { return unit->groupId == group; }))
      LogValidationError("Attacking group priority not found in any unit: " + group);
}

void UnitDefinition::InitDependencies(const Catalogs& catalogs) {
  // Assigning replaces the list, so a second run doesn't append. Its order decides what
  // GetLevelDefinition returns for each position.
  levelDefinitions = catalogs.GetUnitsLevels().FindAllLevelsByUnitId(GetId());
  // This only logs: the unit stays in the catalog, but UnitsCatalog::FindUnitById returns null for
  // it.
  if (levelDefinitions.empty()) LogValidationError("Missing level definitions for unit " + GetId());
  // An empty id means no power-up and gives null without a lookup.
  const auto link = [&](const std::string& powerUpId) {
    return powerUpId.empty() ? nullptr : catalogs.GetPowerUps().FindById(powerUpId);
  };
  spawnPowerUpDefinition = link(spawnPowerUpId);
  attackPowerUpDefinition = link(attackPowerUpId);
  deathPowerUpDefinition = link(deathPowerUpId);
}

}  // namespace GameCatalog
