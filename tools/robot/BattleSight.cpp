/*
 * Reads a running battle from the simulation, the session logic and the hud, and plans one card
 * drag for a robot. FindMove goes round the hand for a card, ChooseTarget gives that card a point
 * of the battlefield, and GetAim turns the point into the share of the screen where the finger
 * must end. The other queries read the simulation that the Battle singleton holds, and Robot and
 * Rival use them to see when to play, how long to go on and who has won.
 */
#include "tools/robot/BattleSight.h"

#include "battle/hud/BattleScreen.h"
#include "battle/hud/hand/BattleCardUI.h"
#include "battle/hud/hand/BattleDeckUI.h"
#include "battle/rules/entities/WorldEntityManager.h"
#include "battle/rules/units/MainShipUnit.h"
#include "battle/rules/units/UnitUtils.h"
#include "battle/session/Battle.h"
#include "battle/session/BattleLogic.h"
#include "battle/view/BattleCamera.h"
#include "battle/view/BattleSimulationView.h"
#include "battle/view/WorldView.h"
#include "engine/drawing/Drawing.h"
#include "tools/robot/Robot.h"
#include "tools/robot/Sight.h"
#include "ui/framework/UIManager.h"

namespace Robots::BattleSight {

using namespace Game;

namespace {

/// Attacks go to the enemy nearest to the mothership, and all else three metres towards it. Only a ship for
/// the ring starts at the rear of the enemy fleet, which it then overtakes.
std::optional<FVector2> ChooseTarget(const ICardDefinition& card) {
  const BattleSimulation& battle = *Battle::Instance().GetBattleSimulation();
  const BattleLogic& logic = *BattleLogic::Instance();
  const MothershipUnit* ship = UnitUtils::GetMothership(battle, logic.GetPlayerTeam()).ValueOrDefault();
  if (ship == nullptr) return {};
  const MothershipUnit* prey =
      UnitUtils::GetMothership(battle, logic.GetOpponentPlayerTeam()).ValueOrDefault();
  const bool forRing =
      card.GetCardTarget() == CardTargetType::Track && card.GetCardAction() == CardActionType::SpawnUnit;
  // Without an opposing mothership a ship for the ring falls through to the rule of the nearest
  // enemy.
  if (forRing && prey != nullptr) return prey->GetFutureTrackPosition(fint::CreateFromInt(-8));  // seconds
  const auto* enemy = ship->FindClosestWorldObject(
      battle.GetEntitiesManager()->GetPlayerTeamUnits(logic.GetOpponentPlayerTeam()));
  if (enemy == nullptr) return {};
  if (card.GetTargetTeam() == TargetTeamType::OpponentTeam) return enemy->GetPosition();
  // With the ship at (0, 0) and the enemy at (0, 10) the direction is (0, 1) and the target (0,
  // 3). The length is fixed, so an enemy two metres away is overshot by one.
  return ship->GetPosition() + (enemy->GetPosition() - ship->GetPosition()).GetNormalized() * fint::three;
}

}  // namespace

// The simulation and the session must agree: a simulation that has started does not count until
// the session's own state is Playing too.
bool IsPlaying() {
  const auto& battle = Battle::Instance().GetBattleSimulation();
  return battle && battle->BattleStarted() && !battle->BattleFinished() &&
         BattleLogic::Instance()->GetState() == BattleState::Playing;
}

// Needs an existing simulation, so ask only while a battle is known to run, as Spar does inside
// FollowBattle.
float GetBattleTime() { return Battle::Instance().GetBattleSimulation()->GetBattleTime().ToFloat(); }

// Rival subtracts this from its rank: from rank 3 a win leads to 2 and a loss to 4, while a tie
// leaves it at 3.
int GetOutcome() {
  const auto& battle = Battle::Instance().GetBattleSimulation();
  const PlayerTeam winner = battle ? battle->GetBattleResult().winningPlayerTeam : PlayerTeam::None;
  if (winner == PlayerTeam::None) return 0;
  return winner == BattleLogic::Instance()->GetPlayerTeam() ? 1 : -1;
}

std::string DescribeResult() {
  const auto& battle = Battle::Instance().GetBattleSimulation();
  if (!battle || !battle->BattleFinished()) throw StepFailure("no battle has finished");
  const BattleResult& result = battle->GetBattleResult();
  const PlayerTeam winner = result.winningPlayerTeam;
  // Reads like "a tie, 1:1 at step 3600". The score puts Team1 first on either client, not the
  // local player, or the two lines could not match.
  const std::string text = (winner == PlayerTeam::None ? "a tie" : EnumText(winner) + " wins") + ", " +
                           std::to_string(result.GetKilledMainShips(PlayerTeam::Team1)) + ":" +
                           std::to_string(result.GetKilledMainShips(PlayerTeam::Team2)) + " at step " +
                           std::to_string(result.finishedOnStep);
  const BattleLogic& flow = *BattleLogic::Instance();
  if (flow.IsSinglePlayer()) return text;
  const int equal = BattleSimulationView::Instance()->GetHashes().CountEqual(result.finishedOnStep);
  // The division drops the interval that was cut short: a battle that ends on step 1050 with a
  // hash every 100 steps has 10 due.
  const int due = result.finishedOnStep / flow.GetBattleInfo()->GetStepsBetweenHashes();
  if (equal < due)
    throw StepFailure("only " + std::to_string(equal) + " of " + std::to_string(due) + " hashes are equal");
  return text + "; all " + std::to_string(equal) + " hashes are equal";
}

std::optional<Move> FindMove(int firstSlot) {
  const auto screen = FindActiveScreen<BattleScreen>();
  if (!screen) return {};
  const auto& views = screen->deckUI->GetCards();
  for (std::size_t i = 0; i < views.size(); ++i) {
    // Wraps round the hand: from slot 3 of four cards the order is 3, 0, 1, 2. A first slot just
    // past the end is welcome, and an empty hand never gets as far as the remainder.
    const std::size_t slot = (firstSlot + i) % views.size();
    const BattleCardUI& view = *views[slot];
    const auto pixel = FindTouchPoint(view.button->GetNode());
    if (!pixel || !view.button->interactable) continue;
    // Giving up here, instead of trying the next card, lets the robot save for this one. Otherwise
    // cheaper cards could use up what it needs.
    if (!screen->deckUI->CanPlayCard(*view.GetCard())) return {};
    if (const auto target = ChooseTarget(view.GetCard()->GetDefinition()))
      return Move{int(slot), *pixel, GetAim(*target)};
  }
  return {};
}

// While a card is dragged the game deploys it at an offset from the pointer, so the finger has to
// aim that much beside the point. The result is what Robot::MoveTo expects: on a screen 1000
// pixels wide that begins at 0, pixel 250 becomes 0.25 and is turned back into 250 there.
Vector2 GetAim(FVector2 point) {
  const Vector3 pixel = BattleCamera::Instance()->cam->WorldToScreen(WorldView::ToVector3(point));
  const Vector2 finger =
      Vector2{pixel.x, pixel.y} - UseCardGesturesHandler::GetDeployPointerPositionOffsetWhenDragging();
  const Rect screen = GetDrawing().GetScreenRect();
  return {(finger.x - screen.x) / screen.width, (finger.y - screen.y) / screen.height};
}

}  // namespace Robots::BattleSight
