#pragma once

// The rule behind one card: whether it can be cast at a target, and what casting does. Decks keep cards to
// test a cast before it is sent; players build a fresh one for every card event.

#include <memory>
#include <vector>

#include "battle/rules/Forward.h"
#include "battle/rules/definitions/BattleEnumerations.h"

namespace GameBattle {

struct DeckCard;

struct CardCastInfo {
  Simulation* simulation = nullptr;
  Player* caster = nullptr;
  FVector2 targetPosition;
  int targetEntityId = -1;  // -1: none

  PlayerTeam GetCasterTeam() const;
  /// The side that a card acts for.
  PlayerTeam GetTargetTeam(const ICardDefinition& definition) const;
};

class Card {
public:
  virtual ~Card() = default;
  Card(const Card&) = delete;
  Card& operator=(const Card&) = delete;

  const ICardDefinition& GetDefinition() const { return definition; }
  const ICardLevelDefinition& GetLevelDefinition() const { return levelDefinition; }

  /// Whether the card can be cast there; never once the battle has been ended.
  bool CanCast(const CardCastInfo& castInfo);
  void Casting(const CardCastInfo& castInfo, fint remainingCastTime) {
    OnCasting(castInfo, remainingCastTime);
  }
  /// Casts the card, unless CanCast is false.
  void Cast(const CardCastInfo& castInfo) {
    if (CanCast(castInfo)) OnCast(castInfo);
  }
  void Update(const CardCastInfo& castInfo) { OnUpdate(castInfo); }
  void TimedOut(const CardCastInfo& castInfo) { OnTimedOut(castInfo); }
  void Remove() { OnRemove(); }

protected:
  Card(const ICardDefinition& card, const ICardLevelDefinition& cardLevel)
      : definition(card), levelDefinition(cardLevel) {}

  virtual bool OnCanCast(const CardCastInfo& castInfo) = 0;
  virtual void OnCasting(const CardCastInfo& castInfo, fint remainingCastTime) = 0;
  virtual void OnCast(const CardCastInfo& castInfo) = 0;
  virtual void OnUpdate(const CardCastInfo& castInfo) = 0;
  virtual void OnTimedOut(const CardCastInfo& castInfo) = 0;
  virtual void OnRemove() = 0;

private:
  const ICardDefinition& definition;
  const ICardLevelDefinition& levelDefinition;
};

/// Which cast a deployed unit came from.
struct CardSpawnUnitInfo {
  Card* card = nullptr;
  FVector2 castPosition;
  int unitIdx = 0;  // within the cast, from 0
};

/// Deploys units near a mothership or on the mothership track.
class CardSpawnUnit final : public Card {
public:
  static constexpr fint NearMotherShipDistanceTolerance = fint::CreateFromInt(10);  // metres

  CardSpawnUnit(const ICardDefinition& card, const ICardLevelDefinition& cardLevel) : Card(card, cardLevel) {}

  /// The units that the cast deployed; null for one that could not be placed.
  const std::vector<Unit*>& GetSpawnedUnits() const { return spawnedUnits; }

protected:
  bool OnCanCast(const CardCastInfo& castInfo) override;
  void OnCasting(const CardCastInfo&, fint) override {}
  void OnCast(const CardCastInfo& castInfo) override;
  void OnUpdate(const CardCastInfo&) override {}
  void OnTimedOut(const CardCastInfo&) override {}
  void OnRemove() override {}

private:
  Unit* SpawnUnit(const CardCastInfo& castInfo, FVector2 position, fint rotation, int index);

  std::vector<Unit*> spawnedUnits;
};

/// Uses a power-up, which is built with the card.
class CardPowerUp final : public Card {
public:
  CardPowerUp(const ICardDefinition& card, const ICardLevelDefinition& cardLevel,
              IPowerUpFactory& powerUpFactory);

  PowerUpUseInfo GetPowerUpUseInfo(const CardCastInfo& castInfo) const;
  /// The cast's target entity; null when it names none, or one that is gone.
  static WorldEntity* GetTargetEntity(const CardCastInfo& castInfo);

protected:
  bool OnCanCast(const CardCastInfo& castInfo) override;
  void OnCasting(const CardCastInfo& castInfo, fint remainingCastTime) override;
  void OnCast(const CardCastInfo& castInfo) override;
  void OnUpdate(const CardCastInfo& castInfo) override;
  void OnTimedOut(const CardCastInfo& castInfo) override;
  void OnRemove() override;

private:
  std::shared_ptr<PowerUp> powerUp;
};

namespace CardFactory {
/// Builds a card; null for an unknown action, or when its unit or power-up is missing or cannot be built.
std::shared_ptr<Card> GetCardFromDefinition(const ICardDefinition& definition,
                                            const ICardLevelDefinition& levelDefinition,
                                            IPowerUpFactory& powerUpFactory);
/// Whether there is a rule for such a card; a deck is refused for a single one without.
bool CanBeBuilt(const DeckCard& card);
}  // namespace CardFactory

}  // namespace GameBattle
