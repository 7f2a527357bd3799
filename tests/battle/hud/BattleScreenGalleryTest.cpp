// Shows every message, reaction and popup of a battle, and fails on a text that was left unfilled.
// PICTURES=folder also saves a picture of each, 1080 wide and HUD_HEIGHT or 1920 high.

#include "battle/hud/messages/BattleMessages.h"
#include "battle/hud/popups/BattleEndedPopup.h"
#include "battle/hud/popups/ScreensFlowManager.h"
#include "foundation/localization/LocalizationManager.h"
#include "tests/battle/hud/BattleScreenFixture.h"
#include "tests/engine/drawing/PictureFile.h"

namespace Game {

// Every language is a test of its own. The constructor sets it before anything is shown, so no
// text is left over from another language.
class BattleScreenGallery : public BattleScreenFixture<BattlePictureTest>,
                            public testing::WithParamInterface<Language> {
protected:
  BattleScreenGallery() : BattleScreenFixture(1080, GetHeight()) {
    LocalizationManager::Instance()->SetCurrentLanguage(GetParam());
  }
  // Static, since the constructor needs the height for its base, before the object exists.
  // HUD_HEIGHT has to be a plain number: atoi turns other text into 0.
  static int GetHeight() {
    const char* height = std::getenv("HUD_HEIGHT");
    return height != nullptr ? std::atoi(height) : 1920;
  }

  /// Lets time pass in long frames.
  void Skip(float seconds) {
    // Rounded, so that a product just under a whole number doesn't lose a frame: 1.2 seconds are
    // 12 frames.
    for (long left = std::lround(seconds * 10); left > 0; --left) host.RunFrame(0.1F);
  }
  // Time passes first, so "after" counts from the previous look. The texts of all canvases are
  // checked even when no pictures are wanted, and a bad one doesn't stop the tour.
  void Look(const std::string& name, float after) {
    Skip(after);
    for (const auto* canvas : ui->GetCanvasManager().GetCanvases()) {
      const std::string texts = Read(canvas->GetTransform().GetNode());
      for (const char* mark : {"TID_", "{", "@%"})
        EXPECT_EQ(texts.find(mark), texts.npos) << name << ": " << texts;
    }
    if (WantsPictures())
      TakePicture().SavePng(GetPictureFile(name + "-" + EnumText(GetParam()) + std::to_string(GetHeight())));
  }
  void LookAtResult(const std::string& name, BattleEndedPopupParameters parameters) {
    const auto popup = ui->ShowPopup<BattleEndedPopup>(BattleEndedPopup::POPUP_NAME, parameters);
    Look(name, 1.2F);
    popup->ForceClose();
  }

  const Ref<UIManager> ui = UIManager::Instance();
};

TEST_P(BattleScreenGallery, ShowsEverything) {
  using namespace GamePlayer;
  PlayOverNetwork();
  // The fixture starts battles without a delay. These two seconds leave room for the intro's
  // picture at 1.2, and the Skip after it passes their end before the first cards are cast.
  rules.startTimeDelay = fint::CreateFromInt(2);
  if (GetParam() == Language::es) BattleLogic::Instance()->overrideOpponentName = "Almirante Mamut";
  ui->ShowScreen("LoadingBattleScreen", UIScreenShowMode::ClosePrevious);
  ScreensFlowManager::Instance().ShowBattleFindingPopup("MapTidewell", {});
  Look("finding", 0.5F);
  rules.lastMinuteDuration = fint::zero;
  rules.battleDuration = 32;
  Start({.map = WantsPictures() ? "MapTidewell" : ""});
  Look("intro", 1.2F);

  Skip(1);
  stage.Cast(PlayerTeam::Team1, "Card_Barge", {4, 4});
  stage.Cast(PlayerTeam::Team2, "Card_Barge", {6.5F, 12});
  stage.Cast(PlayerTeam::Team2, "Card_Needle", {3.5F, 12});
  Skip(2);
  // An own unit at full health shows no bar, so each barge loses a third.
  for (Unit* unit : stage.FindUnits("Barge")) Hurt(*unit, unit->GetHealth() / fint::CreateFromInt(3));
  Hurt(Mothership(PlayerTeam::Team1), fint::CreateFromInt(300));
  Sink(Companion(PlayerTeam::Team2));
  Look("score", 0.8F);
  Tap("Reactions/BtnReactions");
  Look("chat", 0.3F);
  Tap("Reactions/BtnReactions");
  // Goes through the enum itself, so a new message type gets its picture without a change here.
  for (const auto& reaction : EnumTable(BattleMessageType{})) {
    screen->ShowBattleMessage(PlayerTeam::Team1, reaction.value);
    screen->ShowBattleMessage(PlayerTeam::Team2, reaction.value);
    Look("reaction" + std::string(reaction.name), 0.5F);
  }

  Skip(2.6F);
  // Longer than the whole battle of 32 seconds, so the last minute begins at once, however much
  // time is left. Until here a length of zero held it back.
  rules.lastMinuteDuration = fint::CreateFromInt(60);
  Look("lastMinute", 1.5F);
  Look("energy", 1.7F);
  Skip(1);
  screen->ShowMessage("SuddenDeathOvertimeMessage", SuddenDeathOvertimeMessageParameters(60));
  Look("overtime", 0.7F);
  Sink(Companion(PlayerTeam::Team1));
  // Waits for the clock rather than for a fixed time, so changes to the steps above don't shift
  // the countdown's pictures. The limit of 30 seconds lets a stuck clock fail the assertion below
  // instead of hanging the test.
  for (int tenths = 0; tenths < 300 && Read("TopBar/Clock") != "0:12"; ++tenths) Skip(0.1F);
  ASSERT_EQ(Read("TopBar/Clock"), "0:12");
  Look("countdownStart", 0.7F);
  Look("countdown", 8.6F);
  for (int tenths = 0; tenths < 300 && !stage.Running().PlayingSuddenDeath(); ++tenths) Skip(0.1F);
  ASSERT_TRUE(stage.Running().PlayingSuddenDeath());
  Look("suddenDeath", 0.6F);
  Look("extraTime", 1.8F);
  Skip(1.5F);
  ui->ShowTutorialWidget("TutorialHelpMessageAfterTime");
  ui->ShowTutorialWidget("TutorialDragBattleCardWidget");
  Look("tutorial", 2.3F);
  ui->ClearAllTutorialWidgets();
  const auto fleet = ui->ShowPopup("TutorialFleetDescPopup");
  Look("fleet", 0.4F);
  fleet->ForceClose();
  screen->ShowSimulationError("Step 1240: the hashes differ.\nOwn: 9f2c41d7\nOther: 03be88a1");
  Look("mismatch", 0.1F);
  Tap("Mismatch/Header/Close");
  EXPECT_EQ(Read("Mismatch"), "");
  Sink(Mothership(PlayerTeam::Team2));
  Look("over", 0.8F);

  Skip(1.5F);
  const auto gold = std::make_shared<RewardData>(RewardType::Gold, 20);
  // Fills every slot before the results: the victory shows the first chest as a reward, and the
  // result after it is the one with no slot left.
  ChestsData& chests = player->GetInventory().GetChests();
  while (chests.CanAddChest()) chests.AddChest("courier_Vault", 0);
  LookAtResult("victory",
               {PlayerTeam::Team1, 3, 1, {gold, std::make_shared<RewardData>(chests.GetChests()[0])}, 30});
  LookAtResult("slotsFull", {PlayerTeam::Team1, 1, 0, {}, 30});
  LookAtResult("defeat", {PlayerTeam::Team2, 1, 2, {}, -24});
  LookAtResult("tie", {PlayerTeam::None, 1, 1, {}, 0});
}

INSTANTIATE_TEST_SUITE_P(Languages, BattleScreenGallery, testing::Values(Language::en, Language::es));

}  // namespace Game
