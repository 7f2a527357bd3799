/*
 * Adds aiming guns and a target ring to the common unit view. The guns are built from the
 * template's transforms in InitModel and driven in UpdateModelAnimator, each time after the base
 * version has run. MothershipView asks for a radius at every view update and shows or hides the
 * ring by the answer. ZeduMothershipView keeps its choice of gun in leftAims, which AimAt sets and
 * which the projectile's source and the attack trigger then read.
 */
#include "battle/view/units/MainShipViews.h"

#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/session/Battle.h"
#include "battle/view/BattleSimulationView.h"
#include "model/catalogs/GameConstants.h"
#include "model/game/GameData.h"

namespace Game {

void CompanionShipView::Describe(Class<CompanionShipView>& c) {
  c.Name("Game.View.CompanionShipView").Extends<UnitView>();
}

void ZeduCompanionShipView::Describe(Class<ZeduCompanionShipView>& c) {
  c.Name("Game.View.ZeduCompanionShipView").Extends<CompanionShipView>();
  c.Field<&ZeduCompanionShipView::cannonTransform>("cannonTransform");
  c.Field<&ZeduCompanionShipView::cannonMuzzle>("cannonMuzzle");
}

void ZeduCompanionShipView::InitModel() {
  CompanionShipView::InitModel();
  cannon = UnitViewCannon(cannonTransform, cannonMuzzle);
}

void ZeduCompanionShipView::UpdateModelAnimator() {
  CompanionShipView::UpdateModelAnimator();
  UpdateCannon(cannon);
}

// --- MothershipView ---

void MothershipView::Describe(Class<MothershipView>& c) {
  c.Name("Game.View.MothershipView").Extends<UnitView>().Field<&MothershipView::laser>("laser");
}

void MothershipView::OnViewUpdate() {
  if (const auto radius = GetTargetRadius())
    ShowValidTargetUnitFeedback(*radius);
  else
    HideValidTargetUnitFeedback();
}

std::optional<fint> MothershipView::GetTargetRadius() const {
  const MothershipUnit& ship = GetMothership();
  const IBattleScreen* screen = Battle::Instance().GetBattleScreen();
  const Card* card = screen == nullptr ? nullptr : screen->GetSelectedCard();
  // A card can only come from a screen, so past this check the screen is known to exist as well.
  if (card == nullptr || ship.Destroyed() || !ship.Alive()) return {};
  const ICardDefinition& definition = card->GetDefinition();
  const bool ownShip = ship.GetPlayerTeam() == screen->GetSelectedCardTeam();
  // A card for the same team fits only a ship of the team that selected it; a card for any other
  // target team fits only a ship of another team.
  if (ownShip != (definition.GetTargetTeam() == TargetTeamType::SameTeam)) return {};
  switch (definition.GetCardTarget()) {
    case CardTargetType::MainUnit: return definition.GetCardTargetRadius();
    case CardTargetType::NearMothership:
    case CardTargetType::NearMothershipNotOnTrack: {
      // Shrinks the ring by the way the ship can go during the cast delay and a half on top. With
      // radius 5, speed 1 and delay 1 it is 5 - 1 * 1.5 = 3.5, so a point inside the ring is still
      // within 5 after that move.
      const fint delay = GamePlayer::GameData::GetGameConstants().GetCardCastDelay() + fint::half;
      return definition.GetCardTargetRadius() - ship.GetMoveSpeed() * delay;
    }
    default: return {};
  }
}

// --- ZeduMothershipView ---

void ZeduMothershipView::Describe(Class<ZeduMothershipView>& c) {
  c.Name("Game.View.ZeduMothershipView").Extends<MothershipView>();
  c.Field<&ZeduMothershipView::leftCannonTransform>("leftCannonTransform");
  c.Field<&ZeduMothershipView::leftCannonMuzzle>("leftCannonMuzzle");
  c.Field<&ZeduMothershipView::rightCannonTransform>("rightCannonTransform");
  c.Field<&ZeduMothershipView::rightCannonMuzzle>("rightCannonMuzzle");
}

void ZeduMothershipView::InitModel() {
  MothershipView::InitModel();
  leftCannon = UnitViewCannon(leftCannonTransform, leftCannonMuzzle);
  rightCannon = UnitViewCannon(rightCannonTransform, rightCannonMuzzle);
}

void ZeduMothershipView::UpdateModelAnimator() {
  MothershipView::UpdateModelAnimator();
  // A ship that is gone leaves its guns and the aiming flag as they were.
  if (IsGone()) return;
  // The guns take a target only once a companion ship is lost; until then both are turned back.
  const WorldEntity* target = GetMothership().AllCompanionsAlive() ? nullptr : GetAttackableTarget();
  if (target == nullptr) {
    leftCannon.ResetRotation();
    rightCannon.ResetRotation();
  } else if (const auto view =
                 BattleSimulationView::Instance()->GetWorldEntityView(target).ValueOrDefault()) {
    AimAt(view->GetTransform().GetPosition());
  }
  leftCannon.Update();
  rightCannon.Update();
  // Depends on the target alone, so it is also true for a target that has no view to aim at.
  animable->SetAnimatorBool("aimingAtTarget", target != nullptr);
}

void ZeduMothershipView::AimAt(Vector3 point) {
  // The nearer gun aims and the other turns back. At equal distances the strict comparison picks
  // the right one.
  leftAims = Vector3::Distance(leftCannon.GetTransform().GetPosition(), point) <
             Vector3::Distance(rightCannon.GetTransform().GetPosition(), point);
  (leftAims ? rightCannon : leftCannon).ResetRotation();
  (leftAims ? leftCannon : rightCannon).AimAt(GetTransform().GetPosition(), point);
}

// Uses the gun of the last AimAt, or the right one if there has been none.
void ZeduMothershipView::OnSpawnProjectile(Projectile&) {
  animable->SetAnimatorTrigger(leftAims ? "attackLeft" : "attackRight");
}

}  // namespace Game
