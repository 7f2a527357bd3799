#pragma once

// The arguments of the battle facade's events. What they refer to belongs to the simulation.

#include "battle/rules/Forward.h"
#include "battle/rules/definitions/BattleEnumerations.h"

namespace GameBattle {

class PlayerCardUsedEventArgs {
public:
  PlayerCardUsedEventArgs(Player& user, Card& usedCard) : player(user), card(usedCard) {}

  Player& GetPlayer() const { return player; }
  Card& GetCard() const { return card; }

private:
  Player& player;
  Card& card;
};

class CardActivatedEventArgs {
public:
  CardActivatedEventArgs(Player& caster, ActiveCard& card) : player(caster), activeCard(card) {}

  Player& GetPlayer() const { return player; }
  ActiveCard& GetActiveCard() const { return activeCard; }

private:
  Player& player;
  ActiveCard& activeCard;
};

class CardCastedEventArgs : public CardActivatedEventArgs {
public:
  CardCastedEventArgs(Player& caster, ActiveCard& card, int eventId)
      : CardActivatedEventArgs(caster, card), clientEventId(eventId) {}

  /// The number that the sender gave this use of the card.
  int GetClientEventId() const { return clientEventId; }

private:
  int clientEventId;
};

class UnitDestroyedEventArgs {
public:
  explicit UnitDestroyedEventArgs(Unit& destroyed) : unit(destroyed) {}

  Unit& GetUnit() const { return unit; }

private:
  Unit& unit;
};

class BattleStartedEventArgs {};

class BattleEndedEventArgs {
public:
  explicit BattleEndedEventArgs(PlayerTeam winner) : winningTeam(winner) {}

  /// None for a draw.
  PlayerTeam GetWinningTeam() const { return winningTeam; }

private:
  PlayerTeam winningTeam;
};

}  // namespace GameBattle
