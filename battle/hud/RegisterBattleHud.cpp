/*
 * Adds the classes of the battle HUD to a registry: the screens and reactions, the hand, the
 * overlays, the messages and the popups. An Add call takes only the type; the reaction and hand
 * classes give their name, base and fields in a static Describe. A new HUD class needs its own
 * line here.
 */
#include "battle/hud/RegisterBattleHud.h"

#include "battle/hud/BattleClockUI.h"
#include "battle/hud/BattleScreen.h"
#include "battle/hud/LoadingBattleScreen.h"
#include "battle/hud/Reactions.h"
#include "battle/hud/hand/BattleCardUI.h"
#include "battle/hud/hand/BattleDeckUI.h"
#include "battle/hud/hand/BattleGesturesUI.h"
#include "battle/hud/messages/BattleMessages.h"
#include "battle/hud/messages/DestroyMainShipIcon.h"
#include "battle/hud/messages/TutorialWidgets.h"
#include "battle/hud/overlays/EnemyInRangeUI.h"
#include "battle/hud/overlays/HealthBarUI.h"
#include "battle/hud/popups/BattleEndedPopup.h"
#include "battle/hud/popups/BattleEndedPopupRewardItem.h"
#include "battle/hud/popups/BattleFindingPopup.h"
#include "battle/hud/popups/BattleIntroPopup.h"

namespace Game {

void RegisterBattleHud(Registry& r) {
  r.Add<LoadingBattleScreen>();
  r.Add<BattleScreen>();
  r.Add<BattleClockUI>();
  // The face is a class of its own because both ReactionButton and CaptainReaction refer to one.
  r.Add<ReactionFace>();
  r.Add<ReactionButton>();
  r.Add<ReactionsSelector>();
  r.Add<CaptainReaction>();

  r.Add<BattleDeckUI>();
  // BattleCardUI names this class as its base in Describe.
  r.Add<DraggableCardUI>();
  r.Add<BattleCardUI>();
  // Its gesture handler has no entry, since it is a plain member that this class builds itself.
  r.Add<BattleGesturesUI>();

  r.Add<WorldEntitiesContainerUI>();
  r.Add<WorldEntityUIFactory>();
  r.Add<WorldEntityUI>();
  r.Add<WorldEntityChildUI>();
  r.Add<HealthBarUI>();
  r.Add<TeamHealthBarUI>();
  r.Add<EnemyInRangeUI>();

  r.Add<BattleMessage>();
  r.Add<CountdownMessage>();
  r.Add<SplitMessage>();
  r.Add<LastMinuteMultiplierMessage>();
  r.Add<SuddenDeathOvertimeMessage>();
  r.Add<DestroyMainShipIcon>();
  r.Add<TutorialDragBattleCardWidget>();
  r.Add<TutorialHelpMessageAfterTime>();
  r.Add<TutorialFleetDescPopup>();

  r.Add<BattleFindingPopup>();
  r.Add<BattleIntroPopup>();
  r.Add<BattleIntroPlayerInfo>();
  r.Add<BattleEndedPopup>();
  r.Add<BattleEndedPopupParameters>();
  r.Add<BattleEndedPopupCaptain>();
  r.Add<BattleEndedPopupRewardItem>();
  r.Add<BattleEndedPopupRewardItemsContainerUI>();
}

}  // namespace Game
