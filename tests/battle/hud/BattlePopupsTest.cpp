/*
 * Drives the popups around a battle, from the search for an opponent through the introduction to
 * the result, and checks what they read, when they close and in which order. The fixture collects
 * the result of the finding popup and the start of the battle in one list, so a test can compare
 * their sequence. ScreensFlowManager keeps the single finding popup and hands over to the
 * introduction once a battle is started. The delay before the battle is a rule that has to be set
 * before Start.
 */
#include "battle/hud/popups/BattleEndedPopup.h"
#include "battle/hud/popups/BattleIntroPopup.h"
#include "battle/hud/popups/ScreensFlowManager.h"
#include "tests/battle/hud/BattleScreenFixture.h"
#include "tests/foundation/sound/FindSounds.h"

namespace Game {

class BattlePopupsTest : public BattleScreenFixture<BattleViewTest> {
protected:
  // When the popup closes, its result is noted, as in "finding Cancel". If one is open already,
  // that one is returned.
  Ref<BattleFindingPopup> ShowFinding() {
    return ScreensFlowManager::Instance().ShowBattleFindingPopup(
        "MapRime",
        [this](UIPopup&, UIPopupResult result) { events.push_back("finding " + EnumText(result)); });
  }
  void PressEscape() {
    // The release is queued with the press, so that the key is not still held at the next call.
    // The frames that follow take both in.
    for (const auto kind : {WindowEvent::Kind::KeyDown, WindowEvent::Kind::KeyUp})
      window.events.push_back({.kind = kind, .key = Key::Escape});
    Pass(0.1);
  }
  /// What the result popup reads, which is then closed by its button.
  std::string ReadResult(BattleEndedPopupParameters parameters) {
    const auto popup = ui->ShowPopup<BattleEndedPopup>(BattleEndedPopup::POPUP_NAME, parameters);
    Pass(1);
    std::string text = Read(popup->GetNode());
    // The text up to the first bar is the name of the result, such as "Victory", and a sound must
    // exist under it.
    EXPECT_FALSE(FindSounds(text.substr(0, text.find('|'))).empty())
        << "Each result has the music of its name";
    // Adds a group of letters for each captain, with x for a ship drawn in full and - for a dimmed
    // one: three ships and one give "xxx x--".
    for (const auto& captain : popup->GetNode().GetComponentsBelow<BattleEndedPopupCaptain>()) {
      text += " ";
      for (const auto& ship : captain->GetNode().GetComponentsBelow<CanvasGroup>())
        text += ship->alpha == 1 ? "x" : "-";
    }
    Tap(NodeAt(*popup, "Panel/BtnOk"));
    EXPECT_FALSE(popup);
    return text;
  }

  const Ref<UIManager> ui = UIManager::Instance();
  Lines events;
  // Declared after the list that its callback writes to, so it is destroyed first and cannot write
  // into a list that is gone.
  const Subscription started =
      Battle::Instance().onBattleStarted.Subscribe([this](Battle&, auto&) { events.push_back("started"); });
};

TEST_F(BattlePopupsTest, TheFindingPopupIsSingleAndCancelledOnlyWhileItsButtonWorks) {
  const auto popup = ShowFinding();
  EXPECT_EQ(ShowFinding(), popup);
  // Escape stands for the cancel button: it does nothing while the button is hidden, nor while the
  // popup is disabled, when a tap fails as well.
  popup->cancelButton->GetNode().SetActive(false);
  PressEscape();
  popup->cancelButton->GetNode().SetActive(true);
  ScreensFlowManager::Instance().DisableBattleFindingPopup();
  PressEscape();
  Tap(popup->cancelButton->GetNode());
  EXPECT_EQ(events, Lines{});

  popup->Enable();
  PressEscape();
  EXPECT_FALSE(ScreensFlowManager::Instance().GetBattleFindingPopup());
  const auto next = ShowFinding();
  Pass(0.5);  // until its curtain has lifted
  Tap(next->cancelButton->GetNode());
  // One cancel came from the key and one from the tap on the second popup; the earlier attempts
  // left nothing.
  EXPECT_EQ(events, (Lines{"finding Cancel", "finding Cancel"}));
}

TEST_F(BattlePopupsTest, TheIntroTakesOverFromTheFindingPopupAndLeavesAsTheBattleStarts) {
  rules.startTimeDelay = fint::CreateFromInt(3);
  ShowFinding();
  Start();
  EXPECT_EQ(events, Lines{});
  // Half a second before the start the finding popup has closed and the introduction is fully
  // visible. Another 0.6 s make 3.1 s, just past the delay of 3 s.
  Pass(2.5);
  EXPECT_EQ(events, Lines{"finding Close"});
  EXPECT_EQ(Read(ui->GetTopPopup()->GetNode()), "Planet 0|VS|Marisol|0|Old Barnaby|0");
  EXPECT_EQ(NodeAt(*ui->GetTopPopup(), "Panel").GetComponent<CanvasGroup>()->alpha, 1);
  Pass(0.6);
  EXPECT_FALSE(ui->ShowingAnyPopup());
  EXPECT_EQ(events, (Lines{"finding Close", "started"}));

  for (const auto& [map, place] : {std::pair{"MapSaffron", "Planet 2"}, {"MapTraining", "Training"}}) {
    const auto info = std::make_shared<BattleInfoData>();
    info->mapId = Just(std::string(map));
    EXPECT_EQ(Read(NodeAt(*BattleIntroPopup::Show(info), "Panel/Place")), place);
  }
}

TEST_F(BattlePopupsTest, TheFieldIsHiddenWhenTheFindingPopupClosesHoweverSlowTheFramesAre) {
  rules.startTimeDelay = fint::CreateFromInt(3);
  // Long frames could step over the moment at which the curtain covers the screen, so the change
  // of popups is tried at three lengths.
  for (const float frame : {1 / 60.0F, 0.25F, 0.4F}) {
    ShowFinding();
    Start();
    // The limit ends the loop if the popup never closes. Otherwise it stops right after the frame
    // that closed it, and the curtain is measured there.
    for (int frames = 0; frames < 60 && ScreensFlowManager::Instance().GetBattleFindingPopup(); ++frames)
      host.RunFrame(frame);
    EXPECT_GT(NodeAt(*ui->GetTopPopup(), "Panel/Curtain").GetComponent<Image>()->GetColor().a, 0.9F) << frame;
    stage.End();
  }
}

TEST_F(BattlePopupsTest, NoPopupIsLeftOverABattleWhoseStartIsCutShort) {
  const struct {
    int delayInHundredths;
    bool cancelled;
    Lines events;
  } cases[] = {{0, false, {"finding Close", "started"}},
               {10, false, {"finding Close", "started"}},
               {10, true, {"finding Close"}},
               {300, true, {"finding Close"}}};
  for (const auto& expected : cases) {
    rules.startTimeDelay = fint::CreateFromBase100(expected.delayInHundredths);
    ShowFinding();
    Start();
    if (expected.cancelled) ScreensFlowManager::Instance().CloseBattleStartPopups();
    Pass(1);
    EXPECT_FALSE(ui->ShowingAnyPopup()) << expected.delayInHundredths;
    // Takes the events out of the list, so that each case begins with an empty one.
    EXPECT_EQ(std::exchange(events, {}), expected.events) << expected.delayInHundredths;
    stage.End();
  }
}

TEST_F(BattlePopupsTest, TheResultShowsTrophiesAndRewardsOnlyAfterANetworkBattle) {
  using namespace GamePlayer;
  const auto gold = std::make_shared<RewardData>(RewardType::Gold, 20);
  ChestsData& chests = player->GetInventory().GetChests();
  chests.AddChest("courier_Cargo", 0);
  const auto cargo = std::make_shared<RewardData>(chests.GetChests()[0]);
  // The user is put on the second team, so the results would name the wrong winner if the popup
  // took the first team for the user's.
  constexpr auto OWN = PlayerTeam::Team2, RIVAL = PlayerTeam::Team1;
  Start({.user = OWN});
  // The gold and the 30 trophies are passed in, but neither is shown, as this battle is not played
  // over the network.
  EXPECT_EQ(ReadResult({OWN, 3, 1, {gold}, 30}), "Victory|Marisol|Winner|Old Barnaby|OK xxx x--");

  PlayOverNetwork();
  EXPECT_EQ(ReadResult({PlayerTeam::None, 1, 1, {}, 0}), "Tie|Marisol|Old Barnaby|OK x-- x--");
  EXPECT_EQ(ReadResult({RIVAL, 0, 2, {}, -24}), "Defeat|Marisol|Old Barnaby|Winner|Trophies|-24|OK --- xx-");
  const std::string victory = "Victory|Marisol|Winner|Old Barnaby|Rewards|";
  // With 0 trophies there is no entry for them, only the 20 gold.
  EXPECT_EQ(ReadResult({OWN, 1, 0, {gold}, 0}), victory + "20|OK x-- ---");
  while (chests.CanAddChest()) chests.AddChest("courier_Parcel", 0);
  // The player has no space for another courier now. As long as one is among the rewards, nothing
  // is said about it; the next result has none and explains why.
  EXPECT_EQ(ReadResult({OWN, 1, 0, {gold, cargo}, 30}), victory + "+30|20|Cargo|OK x-- ---");
  EXPECT_EQ(ReadResult({OWN, 1, 0, {gold}, 30}), victory + "+30|20|No room for a courier|OK x-- ---");

  BattleLogic::Instance()->SetAutoplay(true);
  const auto popup =
      ui->ShowPopup<BattleEndedPopup>(BattleEndedPopup::POPUP_NAME, BattleEndedPopupParameters());
  // With autoplay the result closes by itself after about a second: it is open at 0.9 s, closing
  // at 1.1 s and gone at 1.25 s.
  Pass(0.9);
  EXPECT_EQ(popup->GetState(), Solvane::UIState::Open);
  Pass(0.2);
  EXPECT_EQ(popup->GetState(), Solvane::UIState::Closing);
  Pass(0.15);  // it fades out
  EXPECT_FALSE(ui->ShowingAnyPopup());
}

TEST_F(BattlePopupsTest, RewardsStartWithTheTrophies) {
  using namespace GamePlayer;
  PlayOverNetwork();
  Start();
  std::vector<std::shared_ptr<RewardData>> rewards;
  // The list grows with every round, so the popup is shown with one, two and three rewards, each
  // time beside the trophies.
  for (const std::string type : {RewardType::Gold, RewardType::Gems, RewardType::Gold}) {
    rewards.push_back(std::make_shared<RewardData>(type, 20));
    const auto popup = ui->ShowPopup<BattleEndedPopup>(
        BattleEndedPopup::POPUP_NAME, BattleEndedPopupParameters(PlayerTeam::Team1, 1, 0, rewards, 30));
    Pass(1);
    // Gives the left and right edges in world coordinates, since the view and the cells lie under
    // different parents and their own coordinates cannot be compared.
    const auto edges = [&](const char* path) {
      const RectTransform& rect = RectTransform::Of(NodeAt(*popup, path));
      const auto at = [&](float x) { return rect.PointToWorld({x, 0, 0}).x; };
      return std::pair(at(rect.GetRect().x), at(rect.GetRect().GetXMax()));
    };
    const auto view = edges("Panel/Victory/View"), cells = edges("Panel/Victory/View/Content/Cells");
    // With one or two rewards the gaps on both sides must be equal. With three the row has to
    // begin at the left edge of the view, or its first cell would be out of sight.
    if (rewards.size() < 3)
      EXPECT_NEAR(cells.first - view.first, view.second - cells.second, 0.001F) << "centred";
    else
      EXPECT_NEAR(cells.first, view.first, 0.001F);
    popup->ForceClose();
  }
}

}  // namespace Game
