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

bool PowerUpDefinition::HasLevels() const {
  return !levelDefinitions.empty() && std::ranges::all_of(nestedOwners, [](const auto& nested) {
    return nested == nullptr || nested->HasLevels();
  });
}

void PowerUpDefinition::Validate(const Catalogs& catalogs) const {
  BaseCatalogEntry::Validate(catalogs);
  if (amount > MAX_SPAWN_AMOUNT) LogValidationError("Invalid amount: " + std::to_string(amount));
  if (powerUpType == PowerUpType::Boomerang) CheckMetres(radius, "radius");
}

void PowerUpDefinition::InitDependencies(const Catalogs& catalogs) {
  levelDefinitions = catalogs.GetPowerUpsLevels().FindAllLevelsByPowerUpId(GetId());
  if (levelDefinitions.empty()) LogValidationError("Missing level definitions for power up " + GetId());
  nestedPowerUps.clear();
  nestedOwners.clear();
}

namespace {

/// Linking, stat lines and battles walk all that a power-up leads to by recursion. A long chain would exhaust
/// the stack, and one that doubles at each step would never be finished. Nor would a battle survive units
/// that multiply by spawning others.
constexpr int MOST_TRIGGERED = 500;

/// Counts all that a card or a power-up leads to, circles left out, and gives up beyond the limit.
class TriggeredCount {
public:
  TriggeredCount(const Catalogs& allCatalogs, const BaseCatalogEntry& first)
      : catalogs(allCatalogs), origin(first) {}

  /// Counts a power-up once, and the units that it spawns as often as it is used.
  void AddPowerUp(const PowerUpDefinition* powerUp, int uses) {
    if (powerUp == nullptr || std::ranges::count(path, powerUp) > 0) return;
    Add(1);
    path.push_back(powerUp);
    for (const std::string& id : powerUp->GetNestedPowerUpIds())
      AddPowerUp(catalogs.GetPowerUps().FindById(id).get(), uses);
    const bool spawns = powerUp->GetPowerUpType() == PowerUpType::SpawnUnit;
    AddUnits(powerUp->GetUnitId(), spawns ? uses * powerUp->GetAmount() : 0);
    path.pop_back();
  }

  void AddUnits(const std::string& unitId, int amount) {
    const auto unit = catalogs.GetUnits().FindById(unitId);
    if (unit == nullptr) return;
    Add(amount);
    for (const PowerUpDefinition* triggered :
         {unit->GetSpawnPowerUpDefinition(), unit->GetAttackPowerUpDefinition(),
          unit->GetDeathPowerUpDefinition()})
      AddPowerUp(triggered, amount);
  }

private:
  void Add(int amount) {
    count += amount;
    if (count > MOST_TRIGGERED)
      throw ArgumentException(origin.GetId() + " leads to too many power-ups and units");
  }

  const Catalogs& catalogs;
  const BaseCatalogEntry& origin;
  std::vector<const PowerUpDefinition*> path;
  int count = 0;
};

/// The most units that one cast of a card spawns, at any level.
int GetMostUnits(const CardDefinition& card, const Catalogs& catalogs) {
  int most = 0;
  if (card.GetCardAction() == CardActionType::SpawnUnit)
    for (const auto& level : catalogs.GetCardsLevels().FindAllLevelsByCardId(card.GetId()))
      most = std::max(most, level->GetUnitsAmount());
  return most;
}

}  // namespace

void PowerUpsCatalog::OnInitDependencies(const Catalogs& catalogs) {
  for (const auto& powerUp : entries) TriggeredCount(catalogs, *powerUp).AddPowerUp(powerUp.get(), 1);
  for (const auto& card : catalogs.GetCards().GetEntries())
    TriggeredCount(catalogs, *card).AddUnits(card->GetUnitId(), GetMostUnits(*card, catalogs));
  Visits visits;
  for (const auto& powerUp : entries) Link(*powerUp, catalogs, visits);

  // A battle would stop short at the unit that triggers one without levels.
  for (const auto& unit : catalogs.GetUnits().GetEntries())
    for (auto* link :
         {&unit->spawnPowerUpDefinition, &unit->attackPowerUpDefinition, &unit->deathPowerUpDefinition})
      if (*link != nullptr && !(*link)->HasLevels()) link->reset();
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
