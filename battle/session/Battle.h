#pragma once

// The battle facade: it owns the running simulation, passes what happens in it on to the view and the screen,
// and raises the events that scripts and reactions listen to.
//
//   if (const auto battle = Battle::Instance().GetBattleSimulation()) battle->Update(deltaTime);
//
// All that the rules read, catalogs included, lives as long as the battle's Simulation object.

#include "battle/rules/BattleSimulation.h"
#include "battle/rules/players/Player.h"
#include "battle/rules/powerups/PowerUpFactory.h"
#include "battle/session/BattleEventArgs.h"
#include "battle/session/IBattleScreen.h"
#include "battle/session/IBattleView.h"
#include "engine/scene/Event.h"
#include "foundation/singletons/Singleton.h"
#include "model/battle/BattleConfigurationData.h"
#include "model/battle/BattleInfoData.h"

namespace GameBattle {

class Battle final : public Solvane::Singleton<Battle>,
                     public IBattlePlayerEventsHandlerListener,
                     public IPlayerListener,
                     public IPowerUpCreatedListener {
public:
  template <class Args>
  using BattleEvent = GantryEngine::Event<Battle&, const Args&>;

  /// The local player has played a card from the hand, and its use is sent next.
  BattleEvent<PlayerCardUsedEventArgs> onPlayerCardUsed;
  /// A card use of either team has entered the simulation.
  BattleEvent<CardActivatedEventArgs> onCardActivated;
  /// A card of either team has been cast.
  BattleEvent<CardCastedEventArgs> onCardCasted;
  /// A unit has left the simulation.
  BattleEvent<UnitDestroyedEventArgs> onUnitDestroyed;
  /// The battle screen's intro is over.
  BattleEvent<BattleStartedEventArgs> onBattleStarted;
  /// The battle screen has seen the battle end.
  BattleEvent<BattleEndedEventArgs> onBattleEnded;

  /// Sets the function that gives the view, which must outlive the battle. Without a view a battle runs
  /// unseen.
  static void SetViewFinder(IBattleView* (*finder)()) { findView = finder; }

  /// The running battle; null outside one. Keep a copy across calls that may end it.
  const std::shared_ptr<BattleSimulation>& GetBattleSimulation() const { return battleSimulation; }
  /// The view of battles, or null.
  static IBattleView* GetBattleSimulationView() { return findView == nullptr ? nullptr : findView(); }
  /// The screen that was active when the last battle started; null without one, and once it is gone.
  IBattleScreen* GetBattleScreen() const { return battleScreen.Get(); }

  /// Builds and starts a battle in place of any running one. What the rules refuse is thrown, and there is no
  /// battle then.
  void StartBattle(std::shared_ptr<BattleInfoData> battleInfoData,
                   const DeckConfiguration& playerDeckConfiguration, PlayerTeam playerTeam,
                   const DeckConfiguration& opponentDeckConfiguration,
                   std::shared_ptr<BattleConfigurationData> battleConfiguration);
  /// Destroys the simulation's entities, which the view hears of, and then drops it.
  void EndBattle();
  /// Whether the opponent is the computer, on this phone or inside the simulation.
  bool IsPlayingAgainstBot() const;

  void PlayerCardUsed(Player& player, Card& card) { onPlayerCardUsed.Raise(*this, {player, card}); }
  void OnUnitDestroyed(Unit& unit) { onUnitDestroyed.Raise(*this, UnitDestroyedEventArgs(unit)); }
  void OnBattleStarted() { onBattleStarted.Raise(*this, {}); }
  /// Raises onBattleEnded with the winner of the running battle, if there is a battle.
  void OnBattleEnded();

  // The simulation calls these.
  void OnEventAdded(const BattlePlayerEventData&) override {}
  void OnEventHandled(const BattlePlayerEventData&) override {}
  void OnEffectActivated(Player& player, PlayerEffect* effect) override;
  void OnEffectDeactivated(Player& player, PlayerEffect* effect) override;
  void OnCardActivated(Player& player, ActiveCard& activeCard) override;
  void OnCardDeactivated(Player& player, ActiveCard& activeCard) override;
  void OnCardCastFailed(Player& player, ActiveCard& activeCard, int clientEventId) override;
  void OnCardCasted(Player& player, ActiveCard& activeCard, int clientEventId) override;
  void PowerUpCreated(PowerUp& powerUp) override;

private:
  static inline IBattleView* (*findView)() = nullptr;

  std::shared_ptr<BattleSimulation> battleSimulation;
  GantryEngine::Ref<IBattleScreen> battleScreen;
};

}  // namespace GameBattle
