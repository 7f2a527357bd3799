/*
 * Picks text ids for the two unit stats that are shown as words, and checks that a view entry has
 * a unit to describe.
 */
#include "model/views/UnitViewDefinition.h"

#include "base/Strings.h"
#include "model/catalogs/Catalogs.h"
#include "model/views/StatViewDefinition.h"

namespace GameCatalog {

void UnitViewDefinition::Describe(Class<UnitViewDefinition>& c) {
  c.Name("GameCatalog.Model.UnitViewDefinition").Extends<CardContentViewDefinition>();
}

std::string UnitViewDefinition::GetStatView(const IUnitDefinition& unit, const IUnitLevelDefinition& level,
                                            std::string_view property) const {
  if (EqualsIgnoreCase(property, "MoveSpeed"))
    return StatViewDefinition::GetSpeedLocalizationId(level.GetMoveSpeed().ToFloat());
  const auto& layers = unit.GetAttackLayerTargets();
  // Another property or a unit without target layers gives an empty string; the emptiness test
  // must also come before front() below.
  if (!EqualsIgnoreCase(property, "AttackLayerTargets") || layers.empty()) return {};
  // The number of layers decides here, not which ones they are.
  if (layers.size() > 1) return "TID_target_air_ground";
  return layers.front() == UnitLayerType::Air ? "TID_target_air" : "TID_target_ground";
}

void UnitViewDefinition::Validate(const Catalogs& catalogs) const {
  BaseCatalogEntry::Validate(catalogs);
  // A view has no separate reference to its unit: the shared id is the link.
  if (catalogs.GetUnits().FindById(GetId()) == nullptr)
    LogValidationError("No UnitDefinition with id " + GetId() + " found in Units catalog");
}

}  // namespace GameCatalog
