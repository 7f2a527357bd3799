#include "battle/hud/RegisterBattleHud.h"

#include "battle/hud/LoadingBattleScreen.h"
#include "battle/hud/Reactions.h"
#include "battle/hud/messages/BattleMessages.h"
#include "battle/hud/popups/BattleEndedPopup.h"
#include "battle/hud/popups/BattleEndedPopupRewardItem.h"
#include "battle/hud/popups/BattleFindingPopup.h"
#include "battle/hud/popups/BattleIntroPopup.h"

namespace Game {

void RegisterBattleHud(Registry& r) {
  r.Add<LoadingBattleScreen>();
  r.Add<ReactionFace>();
  r.Add<ReactionButton>();
  r.Add<ReactionsSelector>();
  r.Add<CaptainReaction>();

  r.Add<BattleMessage>();
  r.Add<CountdownMessage>();
  r.Add<SplitMessage>();
  r.Add<LastMinuteMultiplierMessage>();
  r.Add<SuddenDeathOvertimeMessage>();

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
