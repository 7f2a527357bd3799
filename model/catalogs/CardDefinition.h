#pragma once

#include "model/catalogs/BaseCatalog.h"
#include "model/catalogs/CardLevelDefinition.h"
#include "model/catalogs/UnitDefinition.h"

namespace GameCatalog {

class CardViewDefinition;

/// A card: what it costs, where it may be dropped, and the unit or power-up that casting it brings.
class CardDefinition final : public BaseCatalogEntry, public ICardDefinition {
public:
  static void Describe(Class<CardDefinition>& c);

  const std::string& GetId() const override { return BaseCatalogEntry::GetId(); }
  int GetEnergyCost() const override { return energyCost; }
  CardActionType GetCardAction() const override { return cardAction; }
  CardRarity GetCardRarity() const override { return cardRarity; }
  CardTargetType GetCardTarget() const override { return cardTarget; }
  fint GetCardTargetRadius() const override { return cardTargetRadius; }
  TargetTeamType GetTargetTeam() const override { return targetTeam; }
  fint GetCastTime() const override { return castTime; }
  const std::string& GetUnitId() const { return unitId; }
  const std::string& GetPowerUpId() const { return powerUpId; }
  /// Screens and the offline server leave disabled cards out.
  bool Enabled() const override { return enabled; }
  /// The number of the first map on which the card can be found.
  int GetAvailableFromMapId() const override { return availableFromMapId; }

  const UnitDefinition* GetUnitDefinition() const override { return unitDefinition.get(); }
  const PowerUpDefinition* GetPowerUpDefinition() const override { return powerUpDefinition.get(); }
  /// The level at this position, counted from 0; outside the list, with a warning, the nearest one.
  const CardLevelDefinition* GetLevelDefinition(int level) const override {
    return PickLevel(levelDefinitions, level, "card");
  }
  /// Whether there is any level; without one GetLevelDefinition throws.
  bool HasLevels() const { return !levelDefinitions.empty(); }
  /// The card's view; when it has none, with a warning, an empty one.
  std::shared_ptr<CardViewDefinition> GetView() const;

  void Validate(const Catalogs& catalogs) const override;
  void InitDependencies(const Catalogs& catalogs) override;

private:
  void CheckUnitLevels(const Catalogs& catalogs) const;

  int energyCost = 0;
  CardActionType cardAction = CardActionType::None;
  CardRarity cardRarity = CardRarity::Common;
  CardTargetType cardTarget = CardTargetType::NearMothership;
  fint cardTargetRadius;
  TargetTeamType targetTeam = TargetTeamType::SameTeam;
  fint castTime;
  std::string unitId;
  std::string powerUpId;
  bool enabled = false;
  int availableFromMapId = 0;

  std::shared_ptr<UnitDefinition> unitDefinition;
  std::shared_ptr<PowerUpDefinition> powerUpDefinition;
  std::vector<std::shared_ptr<CardLevelDefinition>> levelDefinitions;
};

class CardsCatalog final : public BaseCatalog<CardDefinition>, public ICardsCatalog {
public:
  CardsCatalog() : BaseCatalog("CardsCatalog") {}

  /// The card for the rules; null unless it and its unit or power-up have levels, since the other player may
  /// name any.
  const CardDefinition* FindCardById(const std::string& id) const override;
  /// One card for each id, in the same order; null for an unknown id.
  EntryList FindByIds(const std::vector<std::string>& ids) const;
};

}  // namespace GameCatalog
