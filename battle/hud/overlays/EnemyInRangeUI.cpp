/*
 * Switches a warning on over an opposing ship while the player drags a card whose ships it could
 * attack at the drop point. OnInit decides once whether the entity can warn and disables the
 * component otherwise. After that OnUpdate asks ThreatensDraggedUnit afresh, which reads the drag
 * from the deck's gesture handler and takes the verdict from the ship's brain.
 */
#include "battle/hud/overlays/EnemyInRangeUI.h"

#include "battle/hud/BattleScreen.h"
#include "battle/hud/hand/BattleDeckUI.h"
#include "battle/hud/hand/BattleGesturesUI.h"
#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/units/TrackUnit.h"
#include "battle/session/Battle.h"
#include "battle/session/BattleLogic.h"
#include "battle/view/objects/WorldEntityView.h"
#include "ui/framework/UIManager.h"

namespace Game {

void EnemyInRangeUI::Describe(Class<EnemyInRangeUI>& c) {
  c.Name("Game.UI.EnemyInRangeUI").Extends<WorldEntityChildUI>();
  c.Field<&EnemyInRangeUI::warningContainer>("warningContainer");
}

void EnemyInRangeUI::OnInit() {
  warningContainer->SetActive(false);
  const Unit* shown = EntityAs<Unit>(worldEntityView->GetWorldEntity());
  const bool usesWarning = IsLive(shown) && shown->Alive() && EntityAs<TrackUnit>(shown) == nullptr &&
                           shown->GetPlayerTeam() != BattleLogic::Instance()->GetPlayerTeam();
  SetEnabled(usesWarning);
  if (!usesWarning) return;
  // This pointer aims at the unit but shares ownership of the simulation, so the unit stays
  // readable for as long as the overlay holds it.
  unit = {Battle::Instance().GetBattleSimulation(), shown};
  if (const auto screen = FindActiveScreen<BattleScreen>()) deckUI = screen->deckUI;
}

void EnemyInRangeUI::OnUpdate() { warningContainer->SetActive(ThreatensDraggedUnit()); }

bool EnemyInRangeUI::ThreatensDraggedUnit() const {
  // A missing battle screen at OnInit leaves deckUI null, which simply means no warning.
  if (!IsLive(unit.get()) || !deckUI || !deckUI->HasSelectedCard()) return false;
  const UseCardGesturesHandler& handler = deckUI->battleGesturesUI->GetCardUsageGesturesHandler();
  const ICardDefinition& card = deckUI->GetSelectedCard()->GetDefinition();
  if (!handler.IsActive() || card.GetCardAction() != CardActionType::SpawnUnit) return false;
  const Optional<FVector2> target = handler.GetCurrentDragWorldPosition();
  if (!target.IsPresent()) return false;

  const IUnitDefinition& dragged = *card.GetUnitDefinition();
  const FVector2 position = target.ValueOrDefault();
  UnitBrain& brain = unit->GetBrain();
  // All three must agree: a drop point within range still gives no warning if the brain rejects
  // the player's team or cannot attack there.
  return brain.ValidTargetTeamFilter(dragged, BattleLogic::Instance()->GetPlayerTeam()) &&
         brain.IsTargetInActionRange(dragged, position) && brain.CanAttackTarget(dragged, position);
}

}  // namespace Game
