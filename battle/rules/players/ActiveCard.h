#pragma once

#include <memory>

#include "battle/rules/players/Card.h"

namespace GameBattle {

enum class ActiveCardUpdateResult { Updated = 0, Casted = 1, WaitingCast = 2, CastFailed = 3 };

/// One handled card event: waits for the cast delay, casts or fails, and keeps its power-up updated as long
/// as that lasts.
class ActiveCard {
public:
  ActiveCard(std::shared_ptr<Card> card, const CardCastInfo& castInfo, int clientEventId);

  ActiveCardUpdateResult Update(fint deltaTime);
  void Remove() { card->Remove(); }

  bool IsCasted() const { return casted; }
  bool IsActive() const { return casted && remainingTime > fint::zero; }
  int GetClientEventId() const { return clientEventId; }
  Card& GetCard() const { return *card; }
  const ICardDefinition& GetDefinition() const { return card->GetDefinition(); }
  const ICardLevelDefinition& GetLevelDefinition() const { return card->GetLevelDefinition(); }
  /// The duration of the card's power-up; 0 without one.
  fint GetDuration() const;
  /// The target entity's position while it exists, else the cast's.
  FVector2 GetTargetPosition() const;

private:
  CardCastInfo castInfo;
  std::shared_ptr<Card> card;
  fint remainingCastTime;
  bool casted = false;
  fint remainingTime;
  int clientEventId;
};

}  // namespace GameBattle
