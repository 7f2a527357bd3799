#pragma once

#include <string>

#include "battle/rules/Forward.h"
#include "battle/rules/definitions/BattleEnumerations.h"
#include "engine/math/Vector.h"
#include "model/battle/BattleMessageType.h"

namespace GantryEngine {
class Transform;
}

namespace GameBattle {

/// What the battle facade and the view know of the screen that was active when the battle started. What the
/// screen does not override does nothing.
class IBattleScreen {
public:
  virtual ~IBattleScreen() = default;

  // The facade passes on what IPlayerListener hears of both teams.
  virtual void OnEffectActivated(PlayerEffect* /*effect*/) {}
  virtual void OnEffectDeactivated(PlayerEffect* /*effect*/) {}
  virtual void OnCardActivated(ActiveCard& /*activeCard*/) {}
  virtual void OnCardDeactivated(ActiveCard& /*activeCard*/) {}
  virtual void OnCardCastFailed(ActiveCard& /*activeCard*/) {}

  // The view reports what the screen is to show.
  /// Adds the overlay of an entity, whose view must exist.
  virtual void AddWorldEntityUI(const WorldEntity& /*entity*/) {}
  /// Removes the overlay of an entity, if it has one.
  virtual void RemoveWorldEntityUI(const WorldEntity& /*entity*/) {}
  /// A mothership or companion ship has left the battle, at a point of the scene.
  virtual void MainShipDestroyed(const Unit& /*victim*/, GantryEngine::Vector3 /*position*/) {}
  /// Shows the energy that a card has cost, where it lands.
  virtual void ShowDeployCost(const Player& /*player*/, const ActiveCard& /*activeCard*/) {}
  /// Shows the report of a hash mismatch.
  virtual void ShowSimulationError(std::string /*report*/) {}
  /// Shows a reaction of a team's captain.
  virtual void ShowBattleMessage(PlayerTeam /*team*/, BattleMessageType /*type*/) {}
  /// Moves a widget onto the screen, over a point of the scene.
  virtual void PlaceWidget(GantryEngine::Transform& /*widget*/, GantryEngine::Vector3 /*position*/) {}

  // The view marks on the field where the selected card may go.
  /// The card of the hand that is selected, or null.
  virtual const Card* GetSelectedCard() const { return nullptr; }
  /// The side for which it was selected; None without a selection.
  virtual PlayerTeam GetSelectedCardTeam() const { return PlayerTeam::None; }
};

}  // namespace GameBattle
