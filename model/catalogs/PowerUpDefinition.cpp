#include "model/catalogs/PowerUpDefinition.h"

#include "foundation/simulation/FixedPointTypes.h"
#include "model/catalogs/Catalogs.h"
#include "model/views/ViewCatalogs.h"

namespace GameCatalog {

void PowerUpDefinition::Describe(Class<PowerUpDefinition>& c) {
  c.Name("GameCatalog.Model.PowerUpDefinition")
      .Extends<BaseCatalogEntry>()
      .Extends<IPowerUpDefinition>()
      .Field<&PowerUpDefinition::powerUpType>("PowerUpType")
      .Field<&PowerUpDefinition::nestedPowerUpIds>("NestedPowerUpIds")
      .Field<&PowerUpDefinition::onlyOnce>("OnlyOnce")
      .Field<&PowerUpDefinition::width>("Width")
      .Field<&PowerUpDefinition::radius>("Radius")
      .Field<&PowerUpDefinition::boost>("Boost")
      .Field<&PowerUpDefinition::speed>("Speed")
      .Field<&PowerUpDefinition::attackDelay>("AttackDelay")
      .Field<&PowerUpDefinition::trackObjectId>("TrackObjectId")
      .Field<&PowerUpDefinition::unitId>("UnitId")
      .Field<&PowerUpDefinition::projectileId>("ProjectileId")
      .Field<&PowerUpDefinition::amount>("Amount");
  c.Property<&PowerUpDefinition::GetNestedOwners>("NestedPowerUps").JsonIgnore();
  c.Property<&PowerUpDefinition::GetView>("View").JsonIgnore();
}

std::shared_ptr<PowerUpViewDefinition> PowerUpDefinition::GetView() const {
  const auto view = ViewCatalogs::Instance().GetPowerUps().FindById(GetId());
  return view != nullptr ? view : std::make_shared<PowerUpViewDefinition>();
}

void PowerUpDefinition::Validate(const Catalogs& catalogs) const {
  BaseCatalogEntry::Validate(catalogs);
  if (amount > MAX_SPAWN_AMOUNT) LogValidationError("Invalid amount: " + std::to_string(amount));
}

void PowerUpDefinition::InitDependencies(const Catalogs& catalogs) {
  levelDefinitions = catalogs.GetPowerUpsLevels().FindAllLevelsByPowerUpId(GetId());
  if (levelDefinitions.empty()) LogValidationError("Missing level definitions for power up " + GetId());
  nestedPowerUps.clear();
  nestedOwners.clear();
}

namespace {

/// Linking, stat lines and battles walk all that a power-up leads to by recursion. A long chain would exhaust
/// the stack, and one that doubles at each step would never be finished.
constexpr int MOST_POWER_UPS_TRIGGERED = 500;

/// Counts a power-up and all that it leads to, circles left out, and gives up beyond the limit.
void CountTriggered(const PowerUpDefinition* powerUp, const Catalogs& catalogs,
                    std::vector<const PowerUpDefinition*>& path, int& count) {
  if (powerUp == nullptr || std::ranges::count(path, powerUp) > 0) return;
  path.push_back(powerUp);
  if (++count > MOST_POWER_UPS_TRIGGERED)
    throw ArgumentException("Power up " + path.front()->GetId() + " leads to too many others");
  for (const std::string& id : powerUp->GetNestedPowerUpIds())
    CountTriggered(catalogs.GetPowerUps().FindById(id).get(), catalogs, path, count);
  if (const auto unit = catalogs.GetUnits().FindById(powerUp->GetUnitId()))
    for (const PowerUpDefinition* triggered :
         {unit->GetSpawnPowerUpDefinition(), unit->GetAttackPowerUpDefinition(),
          unit->GetDeathPowerUpDefinition()})
      CountTriggered(triggered, catalogs, path, count);
  path.pop_back();
}

}  // namespace

void PowerUpsCatalog::OnInitDependencies(const Catalogs& catalogs) {
  for (const auto& powerUp : entries) {
    std::vector<const PowerUpDefinition*> path;
    int count = 0;
    CountTriggered(powerUp.get(), catalogs, path, count);
  }
  Visits visits;
  for (const auto& powerUp : entries) Link(*powerUp, catalogs, visits);
}

bool PowerUpsCatalog::Link(PowerUpDefinition& powerUp, const Catalogs& catalogs, Visits& visits) {
  Visit& visit = visits[&powerUp];
  if (visit != Visit::NotYet) return visit == Visit::Done;
  visit = Visit::OnPath;

  for (const std::string& id : powerUp.nestedPowerUpIds) {
    const auto nested = FindById(id);
    if (nested != nullptr && !Link(*nested, catalogs, visits)) {
      powerUp.LogValidationError("Circular reference to power up " + id);
      continue;
    }
    powerUp.nestedPowerUps.push_back(nested.get());
    powerUp.nestedOwners.push_back(nested);
  }
  if (const auto unit = catalogs.GetUnits().FindById(powerUp.unitId))
    for (auto* link :
         {&unit->spawnPowerUpDefinition, &unit->attackPowerUpDefinition, &unit->deathPowerUpDefinition}) {
      // A copy, since the walk may come to the same unit again and cut this link.
      const auto triggered = *link;
      if (triggered == nullptr || Link(*triggered, catalogs, visits)) continue;
      unit->LogValidationError("Circular reference to power up " + triggered->GetId());
      link->reset();
    }

  visit = Visit::Done;
  return true;
}

}  // namespace GameCatalog
