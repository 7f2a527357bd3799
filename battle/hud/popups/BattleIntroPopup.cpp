/*
 * Runs the entrance and exit of the popup that presents both players. Show opens it, and
 * OnPopupInit fills the labels and plates and starts Enter, which closes the finding popup after
 * showDuration. HideIntro cuts Enter short and starts Leave, which waits for the outro, calls back
 * and closes. Both are routines of this popup, so StopAllRoutines ends whichever is running.
 */
#include "battle/hud/popups/BattleIntroPopup.h"

#include "battle/hud/popups/ScreensFlowManager.h"
#include "battle/session/BattleLogic.h"
#include "foundation/localization/LocalizationHelper.h"
#include "foundation/sound/SoundManager.h"
#include "model/catalogs/Catalogs.h"
#include "model/catalogs/GameConstants.h"
#include "model/game/GameData.h"
#include "ui/common/CountFromOne.h"
#include "ui/framework/UIManager.h"

namespace Game {

void BattleIntroPlayerInfo::Describe(Class<BattleIntroPlayerInfo>& c) {
  c.Name("Game.UI.BattleIntroPlayerInfo").Extends<Component>();
  c.Field<&BattleIntroPlayerInfo::nameText>("nameText")
      .Field<&BattleIntroPlayerInfo::rankingText>("rankingText");
}

void BattleIntroPlayerInfo::Show(const GameBattle::BattlePlayerData* player, std::string playerName) {
  nameText->SetText(std::move(playerName));
  rankingText->SetText(std::to_string(player != nullptr ? player->GetRank() : 0));
}

void BattleIntroPopup::Describe(Class<BattleIntroPopup>& c) {
  using P = BattleIntroPopup;
  c.Name("Game.UI.BattleIntroPopup").Extends<UIPopup>();
  c.Field<&P::playerInfo>("playerInfo")
      .Field<&P::opponentInfo>("opponentInfo")
      .Field<&P::animator>("animator");
  c.Field<&P::showDuration>("showDuration").Field<&P::hideDuration>("hideDuration");
  c.Field<&P::introSFX>("introSFX").Field<&P::outroSFX>("outroSFX");
}

Ref<BattleIntroPopup> BattleIntroPopup::Show(std::shared_ptr<const GameBattle::BattleInfoData> battleInfo) {
  return UIManager::Instance()->ShowPopup<BattleIntroPopup>(
      POPUP_NAME, BattleIntroPopupParameters(std::move(battleInfo)));
}

void BattleIntroPopup::OnPopupInit(const BattleIntroPopupParameters& parameters) {
  // The battle info is needed from here on, so the caller of Show must not pass null.
  const std::string& mapId = parameters.battleInfo->GetMapId();
  const bool training = mapId == GamePlayer::GameData::GetGameConstants().GetTrainingMapId();
  const auto map = GameCatalog::Catalogs::Instance().GetMaps().FindById(mapId);
  // stadiumNumber falls back to 0 when the catalogue has no map with this id; the popup opens all
  // the same.
  const NamedValues values{{"introType", training ? "training" : "default"},
                           {"stadiumNumber", map ? CountFromOne(map->GetMapNumber()) : 0}};
  for (const auto& panel : GetPanelNodes()) {
    LocalizationHelper::RefreshTemplateLabels(*panel, values);
    LocalizationHelper::RefreshIndexesFromText(*panel, values);
  }

  const auto logic = GameBattle::BattleLogic::Instance();
  // Show turns the rank into text and keeps no pointer, so the bare pointers need to last only for
  // the call.
  playerInfo->Show(logic->GetPlayerBattleInfo().get(), logic->GetPlayerName());
  opponentInfo->Show(logic->GetOpponentBattleInfo().get(), logic->GetOpponentName());
  StartRoutine(Enter());
}

Routine BattleIntroPopup::Enter() {
  // The entrance waits for the opening frame to end, so the trigger and the sound come after
  // OnPopupInit has filled the popup.
  co_yield EndOfFrame{};
  animator->SetTrigger("in");
  SoundManager::Instance()->PlaySoundClip(introSFX);
  co_yield Frame{};  // the battle's first frame is slow, and the curtain falls only after it
  // The count starts after the extra frame: with a showDuration of 1.5 the finding popup closes
  // about 1.5 seconds later, however long that frame took.
  co_yield Seconds{showDuration};
  ScreensFlowManager::Instance().CloseBattleFindingPopup();
}

void BattleIntroPopup::HideIntro(std::function<void()> onHideCompleted) {
  // A start delay may be too short for the entrance, which must not leave the finding popup over the battle.
  StopAllRoutines();
  // Enter may already have closed the finding popup, so this can be the second call.
  ScreensFlowManager::Instance().CloseBattleFindingPopup();
  // Leave must start after StopAllRoutines, which would otherwise end it too and lose the
  // callback.
  StartRoutine(Leave(std::move(onHideCompleted)));
}

Routine BattleIntroPopup::Leave(std::function<void()> onHideCompleted) {
  SoundManager::Instance()->PlaySoundClip(outroSFX);
  animator->SetTrigger("out");
  co_yield Seconds{hideDuration};
  // The callback may be empty. It runs before ClosePopup, while the popup and its blocker are
  // still there, and before OnClosing stops the routines, this one included.
  if (onHideCompleted) onHideCompleted();
  ClosePopup(UIPopupResult::Close);
}

void BattleIntroPopup::OnClosing() {
  StopAllRoutines();  // an intro that is closed early starts no battle
  UIPopup::OnClosing();
}

}  // namespace Game
