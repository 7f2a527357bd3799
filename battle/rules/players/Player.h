#pragma once

// One side of the battle: turns card events into active cards and runs them, and carries the effects that act
// on the player as a whole. It never checks energy: what reaches it is cast.

#include <memory>
#include <string>
#include <vector>

#include "battle/rules/effects/EffectRoles.h"
#include "simulation/kernel/SimulationManager.h"

namespace GameBattle {

/// `effect` is none when it is not a PlayerEffect.
class IPlayerListener {
public:
  virtual ~IPlayerListener() = default;
  virtual void OnEffectActivated(Player& player, PlayerEffect* effect) = 0;
  virtual void OnEffectDeactivated(Player& player, PlayerEffect* effect) = 0;
  virtual void OnCardActivated(Player& player, ActiveCard& activeCard) = 0;
  virtual void OnCardDeactivated(Player& player, ActiveCard& activeCard) = 0;
  virtual void OnCardCastFailed(Player& player, ActiveCard& activeCard, int clientEventId) = 0;
  virtual void OnCardCasted(Player& player, ActiveCard& activeCard, int clientEventId) = 0;
};

class Player final : public EffectTarget, public PowerUpCaster {
public:
  Player(PlayerTeam team, int level, IPlayerListener* playerListener)
      : EffectTarget(team), playerLevel(level), listener(playerListener) {}

  /// Resolves a definition's "same" or "opponent" team relative to the owner's team.
  static PlayerTeam GetTargetTeam(PlayerTeam ownerTeam, TargetTeamType targetTeam);

  void Init(Simulation& battleSimulation);
  /// Starts the cast of a card. An unknown card is logged and ignored, on both phones alike.
  void AddActiveCard(FVector2 position, int entityId, const std::string& cardId, int cardLevel,
                     int clientEventId);
  void Update();
  void OnBattleFinished() { Destroy(); }
  void Destroy();

  PlayerTeam GetPlayerTeam() const final { return playerTeam; }
  int GetPlayerLevel() const { return playerLevel; }

  void AddEffect(Effect& effect) override;
  void RemoveEffect(Effect& effect) override;
  void OnEffectCastedOnTarget(EffectTarget&, Effect&) override {}
  void OnEffectRemovedFromTarget(EffectTarget&, Effect&) override {}

private:
  /// Builds a card from the catalog; null for an unknown one.
  std::shared_ptr<Card> BuildCard(const std::string& cardId, int cardLevel) const;
  void UpdateActiveCards();
  void UpdateActiveCard(ActiveCard& activeCard);
  void UpdateEffects();
  void RemoveActiveCard(ActiveCard& activeCard);
  void RemoveAllActiveCards();
  void RemoveAllEffects();

  int playerLevel;
  std::vector<Effect*> activeEffects;
  std::vector<ActiveCard*> activeCards;  // in order of activation
  IPlayerListener* listener;
  BattleManager* battleManager = nullptr;
  BattleContext* battleContext = nullptr;
  Simulation* simulation = nullptr;
  IPowerUpFactory* powerUpFactory = nullptr;
  std::vector<Effect*> activeEffectsCopy;   // scratch
  std::vector<ActiveCard*> tmpActiveCards;  // scratch
};

struct PlayerManagerParameters : SimulationParameters {
  std::vector<std::shared_ptr<Player>> players;
};

class PlayersManager final : public SimulationManager {
public:
  static constexpr std::string_view NAME = "GameBattle.Simulation.PlayersManager";

  /// The first player of that team, or none.
  Player* GetPlayer(PlayerTeam playerTeam) const;
  void OnBattleFinished();

protected:
  void OnInit(const SimulationParameters* parameters) override;
  void OnDestroy() override;
  void OnUpdate() override;

private:
  std::vector<std::shared_ptr<Player>> players;  // the last one is neutral: team None
};

}  // namespace GameBattle
