/*
 * Runs the tutorial's dragging hand and its delayed hint. StartDrag ends the previous cycle, looks
 * up the player's mothership and starts ShowAndDrag, which calls StartDrag again when it is done,
 * so the loop goes on until something stops it. OnUpdate compares the gesture handler's state with
 * its own flag, hides the hand while the player drags and begins a fresh cycle afterwards.
 */
#include "battle/hud/messages/TutorialWidgets.h"

#include "battle/hud/BattleScreen.h"
#include "battle/hud/hand/BattleGesturesUI.h"
#include "battle/rules/units/MainShipUnit.h"
#include "battle/rules/units/UnitUtils.h"
#include "battle/session/Battle.h"
#include "battle/session/BattleLogic.h"
#include "battle/view/WorldView.h"
#include "ui/framework/UIManager.h"

namespace Game {

using namespace GameBattle;

void TutorialDragBattleCardWidget::Describe(Class<TutorialDragBattleCardWidget>& c) {
  using W = TutorialDragBattleCardWidget;
  c.Name("Game.UI.TutorialDragBattleCardWidget").Extends<UITutorialWidget>();
  c.Field<&W::container>("container").Field<&W::animable>("animable").Field<&W::destination>("destination");
  c.Field<&W::showDelay>("showDelay").Field<&W::delay>("delay");
  c.Field<&W::duration>("duration").Field<&W::hideDelay>("hideDelay");
}

void TutorialDragBattleCardWidget::StartDrag() {
  dragAnim.Stop();
  StopAllRoutines();  // two cycles side by side would pull the hand back and forth
  const auto battle = Battle::Instance().GetBattleSimulation();
  const Ref<BattleScreen> screen = FindActiveScreen<BattleScreen>();
  // Without a battle, a screen or a mothership the loop ends here; the end of a player's drag can
  // start it again.
  if (!battle || !screen) return;
  UnitUtils::GetMothership(*battle, BattleLogic::Instance()->GetPlayerTeam())
      .IfPresent([&](const MothershipUnit* mothership) {
        StartRoutine(ShowAndDrag(
            screen->GetUIPositionFromWorldPosition(WorldView::ToVector3(mothership->GetPosition()))));
      });
}

Routine TutorialDragBattleCardWidget::ShowAndDrag(Vector3 mothership) {
  GetTransform().SetPosition(initialPosition);
  animable->SetAnimatorTrigger("show");
  co_yield Seconds{showDelay};
  // The destination is read when the tween is made, so one that a script sets later counts from
  // the next cycle.
  dragAnim = Tween::Position(GetTransform(),
                             destination ? destination->GetTransform().GetPosition() : mothership, duration);
  // With the default times a cycle takes about 0.4 + 0.5 + 1.3 + 0.9 = 3.1 seconds.
  dragAnim.SetEase(EaseType::SineInOut).SetDelay(delay).Start();
  while (dragAnim.Running()) co_yield Frame{};
  animable->SetAnimatorTrigger("hide");
  co_yield Seconds{hideDelay};
  // Has to stay the last step, because StartDrag stops all routines, this one included.
  StartDrag();
}

void TutorialDragBattleCardWidget::OnUpdate() {
  const Ref<BattleScreen> screen = FindActiveScreen<BattleScreen>();
  // Goes on only when the player's drag has just begun or ended, so the cycle is not restarted
  // every frame.
  if (!screen || screen->battleGesturesUI->GetCardUsageGesturesHandler().Dragging() == dragging) return;
  dragging = !dragging;
  container->SetActive(!dragging);
  if (dragging) return;
  GetTransform().SetPosition(initialPosition);
  StartDrag();
}

void TutorialDragBattleCardWidget::StopAllTweens() {
  StopTween(dragAnim);
  UITutorialWidget::StopAllTweens();
}

void TutorialDragBattleCardWidget::OnClose() {
  // Otherwise a waiting cycle could call StartDrag again after the close.
  StopAllRoutines();
  UITutorialWidget::OnClose();
}

void TutorialHelpMessageAfterTime::Describe(Class<TutorialHelpMessageAfterTime>& c) {
  using W = TutorialHelpMessageAfterTime;
  c.Name("Game.UI.TutorialHelpMessageAfterTime").Extends<UITutorialWidget>();
  c.Field<&W::container>("container").Field<&W::text>("text").Field<&W::delay>("delay");
}

void TutorialHelpMessageAfterTime::OnUpdate() {
  // The container's state serves as the flag: time counts only while it is hidden. elapsedTime is
  // not reset, so a hint hidden again after the delay returns at the next update.
  if (container->Active()) return;
  elapsedTime += GetTime().GetDeltaTime();
  if (elapsedTime >= delay) container->SetActive(true);
}

void TutorialFleetDescPopup::Describe(Class<TutorialFleetDescPopup>& c) {
  c.Name("Game.UI.TutorialFleetDescPopup").Extends<UIPopup>();
}

}  // namespace Game
