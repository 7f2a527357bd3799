#pragma once

#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/text/Text.h"
#include "ui/common/Namespaces.h"
#include "ui/framework/tweens/Tweeners.h"

namespace GameBattle {
class BattleSimulation;
}

namespace Game {

class BattleScreen;

/// The battle screen's clock, and all that announces its phases: the last minute, the last 30 seconds, the
/// countdown and sudden death.
class BattleClockUI final : public Component {
public:
  static void Describe(Class<BattleClockUI>& c);

  /// Resets the clock for a battle, whose messages open on the given screen.
  void Init(Ref<BattleScreen> battleScreen, std::shared_ptr<const GameBattle::BattleSimulation> simulation);
  /// Shows the remaining time and its messages, whenever the whole second has changed.
  void Refresh();
  /// Stops the pulse of the sudden-death overlay where it is.
  void StopPulse() { suddenDeathTween.Stop(); }

private:
  void UpdateTimer(int seconds);
  void UpdateTimeMessages(int seconds);
  void AnnounceLastMinute();
  void AnnounceSuddenDeath();
  void StartSuddenDeathTween();

  Ref<SceneNode> timerNormalContainer, timerSuddenDeathContainer;
  Ref<Text> timerText;
  Ref<SceneNode> glow30SecondsLeft;
  Ref<Animator> lastMinuteTimerAnimator;
  Ref<TweenScale> suddenDeathTimerTweener;  // runs from the last minute on
  Ref<SceneNode> suddenDeathOverlayContainer;
  Ref<CanvasGroup> suddenDeathCanvasGroup;
  Ref<SceneNode> energyMultiplierContainer;
  Ref<Text> energyMultiplierText;

  Ref<BattleScreen> screen;
  std::shared_ptr<const GameBattle::BattleSimulation> battle;
  int lastTimerSeconds = -1;
  bool playingLastMinute = false, playingSuddenDeath = false;  // each is announced once
  Tween suddenDeathTween;
  float suddenDeathTweenTarget = 0;
};

}  // namespace Game
