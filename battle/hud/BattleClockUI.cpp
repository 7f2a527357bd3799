/*
 * Turns the simulation's remaining time into the clock display and its announcements. Refresh may
 * run every frame but passes on just the changes of the whole second, first to the display and
 * then to the messages. Init has to come first, as it supplies the simulation and the screen that
 * the rest uses, and clears the flags that keep a phase from being announced twice.
 */
#include "battle/hud/BattleClockUI.h"

#include "battle/hud/BattleScreen.h"
#include "battle/hud/messages/BattleMessages.h"
#include "battle/rules/BattleSimulation.h"
#include "battle/session/BattleLogic.h"
#include "engine/registry/Format.h"
#include "foundation/utils/DateTimeHelper.h"
#include "model/catalogs/GameConstants.h"
#include "model/game/GameData.h"

namespace Game {

using namespace GameBattle;

namespace {

constexpr int COUNTDOWN_WARNING_SECOND = 12;
constexpr int COUNTDOWN_FIRST_SECOND = 10;
constexpr float OVERLAY_DIM_ALPHA = 0.4F;
constexpr float OVERLAY_PULSE_SECONDS = 0.5F;

fint GetLast30SecsDuration() { return GamePlayer::GameData::GetGameConstants().GetLast30SecsDuration(); }

SplitMessageParameters SecondsLeftMessage(fint seconds) {
  return {"TTID_seconds", "TID_seconds_left", NamedValues{{"seconds", seconds.ToString()}}};
}

}  // namespace

void BattleClockUI::Describe(Class<BattleClockUI>& c) {
  using C = BattleClockUI;
  c.Name("Game.UI.BattleClockUI").Extends<Component>();
  c.Field<&C::timerNormalContainer>("timerNormalContainer");
  c.Field<&C::timerSuddenDeathContainer>("timerSuddenDeathContainer");
  c.Field<&C::timerText>("timerText").Field<&C::glow30SecondsLeft>("glow30SecondsLeft");
  c.Field<&C::lastMinuteTimerAnimator>("lastMinuteTimerAnimator");
  c.Field<&C::suddenDeathTimerTweener>("suddenDeathTimerTweener");
  c.Field<&C::suddenDeathOverlayContainer>("suddenDeathOverlayContainer");
  c.Field<&C::suddenDeathCanvasGroup>("suddenDeathCanvasGroup");
  c.Field<&C::energyMultiplierContainer>("energyMultiplierContainer");
  c.Field<&C::energyMultiplierText>("energyMultiplierText");
}

void BattleClockUI::Init(Ref<BattleScreen> battleScreen, std::shared_ptr<const BattleSimulation> simulation) {
  screen = battleScreen;
  battle = std::move(simulation);
  energyMultiplierContainer->SetActive(false);
  const float multiplier = BattleLogic::GetRulesOrDefault()->lastMinuteEnergyMultiplier.ToFloat();
  energyMultiplierText->SetText(Format("{0:0.##}", std::array{Value(multiplier)}));
  // No second shown during a battle equals -1, so the first Refresh fills in the display.
  lastTimerSeconds = -1;
  playingLastMinute = playingSuddenDeath = false;
  suddenDeathTweenTarget = 0;
}

void BattleClockUI::Refresh() {
  const fint remaining = battle->PlayingSuddenDeath() ? battle->GetRemainingSuddenDeathBattleTime()
                                                      : battle->GetRemainingBattleTime();
  const int seconds = remaining.ToInt();
  // Stores the new second and compares the old one in a single step. The messages rely on this
  // guard: they test for equal seconds and would otherwise open again on each frame of that
  // second.
  if (std::exchange(lastTimerSeconds, seconds) == seconds) return;
  UpdateTimer(seconds);
  UpdateTimeMessages(seconds);
}

void BattleClockUI::UpdateTimer(int seconds) {
  const bool suddenDeath = battle->PlayingSuddenDeath();
  timerNormalContainer->SetActive(!suddenDeath);
  timerSuddenDeathContainer->SetActive(suddenDeath);
  suddenDeathOverlayContainer->SetActive(suddenDeath);
  timerText->SetText(DateTimeHelper::FormatClock(float(seconds), true, false));
  glow30SecondsLeft->SetActive(seconds <= GetLast30SecsDuration().ToInt());
}

void BattleClockUI::UpdateTimeMessages(int seconds) {
  // The phases come from the simulation, while the messages below go by the displayed second, and
  // so they also appear during sudden death, counted on its own clock.
  if (!playingLastMinute && battle->PlayingLastMinute()) AnnounceLastMinute();
  if (!playingSuddenDeath && battle->PlayingSuddenDeath()) AnnounceSuddenDeath();
  if (seconds == GetLast30SecsDuration().ToInt())
    screen->ShowMessage("SplitMessage", SecondsLeftMessage(GetLast30SecsDuration()));
  // At 12 the warning opens, 11 stays silent, 10 down to 1 each show their number, and 0 shows
  // nothing.
  if (seconds == COUNTDOWN_WARNING_SECOND)
    screen->ShowMessage("CountdownStartMessage");
  else if (seconds >= 1 && seconds <= COUNTDOWN_FIRST_SECOND)
    screen->ShowMessage("CountdownMessage", CountdownMessageParameters(seconds));
}

void BattleClockUI::AnnounceLastMinute() {
  playingLastMinute = true;
  energyMultiplierContainer->SetActive(true);
  // Not const, because ShowMessage writes the callback into the parameters it is given.
  auto secondsLeft = SecondsLeftMessage(BattleLogic::GetRulesOrDefault()->lastMinuteDuration);
  // The second message waits for the first to close. The battle may have finished by then, hence
  // the check inside the callback.
  screen->ShowMessage("SplitMessage", secondsLeft, Bound(this, [this](UIMessage&) {
                        if (!battle->BattleFinished()) screen->ShowMessage("LastMinuteMultiplierMessage");
                      }));
  suddenDeathTimerTweener->SetEnabled(true);
  lastMinuteTimerAnimator->SetTrigger("lastMinute");
}

void BattleClockUI::AnnounceSuddenDeath() {
  playingSuddenDeath = true;
  const SplitMessageParameters extraTime(
      "TTID_extra_time_seconds", "TID_trivia_powerup_02",
      NamedValues{{"seconds", battle->GetManager()->GetSuddenDeathDuration().ToInt()}});
  // The extra time is copied into the callback, which runs after this method has returned.
  screen->ShowMessage("SuddenDeathMessage", Bound(this, [this, extraTime](UIMessage&) {
                        if (!battle->BattleFinished()) screen->ShowMessage("SplitMessage", extraTime);
                      }));
  StartSuddenDeathTween();
}

void BattleClockUI::StartSuddenDeathTween() {
  // Ends the chain of tweens, since each one starts its successor through this method.
  if (battle->BattleFinished() || !screen->OpeningOrOpen()) return;
  // From the initial 0 the target goes to 1, then 0.4, 1, 0.4 and so on, half a second each, so a
  // full pulse takes one second. Comparing floats exactly works here because the target is
  // assigned and never computed.
  suddenDeathTweenTarget = suddenDeathTweenTarget == 1 ? OVERLAY_DIM_ALPHA : 1;
  suddenDeathTween = Tween::Alpha(*suddenDeathCanvasGroup, suddenDeathTweenTarget, OVERLAY_PULSE_SECONDS);
  suddenDeathTween.SetOnComplete(Bound(this, [this] { StartSuddenDeathTween(); })).Start();
}

}  // namespace Game
