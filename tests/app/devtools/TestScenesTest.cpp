// The battle sandbox and the viewer of previews. With PICTURES set to a folder, the tests take pictures.

#include "battle/hud/hand/BattleDeckUI.h"
#include "battle/rules/entities/WorldEntityManager.h"
#include "battle/rules/players/ActiveCard.h"
#include "battle/rules/units/MainShipUnit.h"
#include "battle/session/Battle.h"
#include "battle/session/BattleLogic.h"
#include "battle/view/BattleEditor.h"
#include "devtools/CyclicSelection.h"
#include "devtools/battletest/BattleTestLogic.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/preferences/Preferences.h"
#include "engine/ui/Canvas.h"
#include "menus/cards/CardInfoPreview.h"
#include "model/game/GameData.h"
#include "model/views/CardViewDefinition.h"
#include "tests/app/ClientTest.h"
#include "tests/server/SampleReplies.h"
#include "tests/server/TestHttpServer.h"
#include "tools/robot/BattleSight.h"
#include "tools/robot/Sight.h"
#include "ui/framework/UIManager.h"

using namespace Game;
using Robots::FindShown;

namespace {

class TestSceneTest : public ClientTest {
protected:
  explicit TestSceneTest(std::string scene) : ClientTest({.client = {.scene = std::move(scene)}}) {}
};

class BattleSandbox : public TestSceneTest {
protected:
  BattleSandbox() : TestSceneTest("BattleTest") {
    listening = Battle::Instance().onCardCasted.Subscribe([this](Battle&, const CardCastedEventArgs& cast) {
      const ActiveCard& card = cast.GetActiveCard();
      casts.push_back(DescribeCast(cast.GetPlayer().GetPlayerTeam(), card.GetDefinition().GetId(),
                                   card.GetLevelDefinition().GetLevel()));
    });
  }

  static std::string DescribeCast(PlayerTeam team, const std::string& cardId, int level) {
    return EnumText(team) + " " + cardId + " " + std::to_string(level);
  }
  static WorldEntityManager& GetEntities() {
    return *Battle::Instance().GetBattleSimulation()->GetEntitiesManager();
  }
  static std::size_t CountEntities() {
    return GetEntities().GetPlayerTeamEntities(PlayerTeam::Team1).size() +
           GetEntities().GetPlayerTeamEntities(PlayerTeam::Team2).size();
  }

  void WaitForBattle() {
    robot.Wait("BattleTestBattleScreen");
    robot.WaitUntil(Robots::BattleSight::IsPlaying, "the battle's start");
  }
  void WaitForNextBattle() {
    robot.Wait("LoadingScreen");
    WaitForBattle();
  }

  std::vector<std::string> casts;
  Subscription listening;
};

TEST_F(BattleSandbox, CastsEveryCardForBothTeamsAndClearsTheField) {
  WaitForBattle();
  const std::size_t mainShips = CountEntities();
  std::vector<std::string> expected;
  for (const auto& card : GetCardsSortedById()) {
    Play(R"(tap OpponentSelector/PrevLevelButton
            drag PlayerSelector/Card/Button 0.5 0.4
            drag OpponentSelector/Card/Button 0.5 0.7
            tap PlayerSelector/NextCardButton
            tap OpponentSelector/NextCardButton)");
    expected.push_back(DescribeCast(PlayerTeam::Team1, card->GetId(), 0));
    expected.push_back(DescribeCast(PlayerTeam::Team2, card->GetId(), 7));
    if (card->GetId() == "Card_Shoal") TakePicture("sandbox");
  }
  robot.WaitUntil([&] { return casts.size() == expected.size(); }, "the last cast");
  std::ranges::sort(casts);
  std::ranges::sort(expected);
  EXPECT_EQ(casts, expected);
  robot.Expect("PlayerSelector", "Anchor");  // the list has wrapped

  EXPECT_GT(CountEntities(), mainShips);
  Play("tap SettingsButton\ntap ClearUnitsButton\npass 2");
  EXPECT_EQ(CountEntities(), mainShips);
  for (const Unit* unit : GetEntities().GetUnits()) {
    EXPECT_TRUE(unit->IsMainShip());
    EXPECT_EQ(unit->GetHealth(), unit->GetMaxHealth());
  }
}

TEST_F(BattleSandbox, ADraggedCardFadesAndReturns) {
  WaitForBattle();
  const Ref<SceneNode> card = FindShown("OpponentSelector/Card").at(0);
  const auto hand = FindShown("Hand").at(0)->GetComponent<BattleDeckUI>();
  robot.Press("OpponentSelector/Card/Button");
  robot.MoveTo({0.74F, (165 + 126) / 1920.0F});  // half the way to the top of its area
  EXPECT_NEAR(card->GetComponent<CanvasGroup>()->alpha, 0.5, 0.05);
  EXPECT_NEAR(card->GetTransform().GetLocalScale().x, 0.5, 0.05);
  EXPECT_EQ(hand->GetSelectedCardTeam(), PlayerTeam::Team2);
  robot.Release();
  EXPECT_EQ(card->GetComponent<CanvasGroup>()->alpha, 1);
  EXPECT_EQ(card->GetTransform().GetLocalScale().x, 1);
  EXPECT_NEAR(card->GetTransform().GetLocalPosition().y, 0, 0.01);
  EXPECT_FALSE(hand->HasSelectedCard());
}

TEST_F(BattleSandbox, ChoicesSurviveAReloadAndTheRulesDoNot) {
  Preferences& stored = GetPreferences();
  stored.SetText("BattleTestSelectedMapId", "MapThatIsGone");
  stored.SetText("PlayerBattleTestSelectedCardId", "Card_ThatIsGone");
  stored.SetText("OpponentBattleTestSelectedCardId", "Card_Swift");
  stored.SetInt("OpponentBattleTestCardCard_SwiftLevel", 99);
  WaitForBattle();
  const BattleLogic& flow = *BattleLogic::Instance();
  EXPECT_EQ(flow.GetBattleInfo()->GetMapId(), "MapTidewell");
  Play(R"(expect PlayerSelector Anchor
          expect OpponentSelector Swift
          expect OpponentSelector "Lv 8"
          tap OpponentSelector/NextLevelButton
          tap PlayerSelector/PrevCardButton
          tap PlayerSelector/NextLevelButton
          tap SettingsButton
          tap HealthBars/Toggle
          tap Dummy/Toggle)");
  const FVector2 moored = GetEntities().GetUnits().at(0)->GetPosition();
  Play("tap LoadMapButton\npass 1\nexpect BattleTestSettingsPopup Tidewell");  // the running map: no reload
  EXPECT_NE(GetEntities().GetUnits().at(0)->GetPosition(), moored);
  EXPECT_TRUE(BattleEditor::GetDebugSettings().HPBarsVisible());
  EXPECT_FALSE(BattleEditor::GetDebugSettings().HPValueVisible());
  TakePicture("sandbox-settings");

  Play("tap Map/NextButton\nexpect BattleTestSettingsPopup Saffron\ntap LoadMapButton");
  WaitForNextBattle();
  EXPECT_EQ(flow.GetBattleInfo()->GetMapId(), "MapSaffron");
  EXPECT_TRUE(flow.GetBattleConfiguration()->dummyMainShips);
  Play(R"(expect PlayerSelector Urchin
          expect PlayerSelector "Lv 2"
          expect OpponentSelector Swift
          expect OpponentSelector "Lv 1")");
}

TEST_F(BattleSandbox, EveryWayToTheMenuLeadsToANewBattle) {
  robot.Wait("BattleFindingPopup");
  robot.Tap("BtnCancel");
  WaitForNextBattle();

  Play("tap BtnExit\ntap MessagePopup/Yes");
  WaitForNextBattle();

  GetEntities().GetPlayerTeamMotherships(PlayerTeam::Team2).at(0)->DestroySelfEntity();
  robot.Wait("BattleEndedPopup", 20);
  Play("pass 4\ntap BattleEndedPopup/BtnOk");
  WaitForNextBattle();

  for (int error = 0; error < 3; ++error) GamePlayer::GameData::GetConnectionStats().IncrementLoginErrors();
  BattleTestLogic::Instance()->Reload();
  Play("wait MessagePopup\nexpect MessagePopup \"No connection\"\ntap BtnOk");
  WaitForNextBattle();
}

TEST_F(ClientTest, TheSandboxSettingsOpenBeforeAnyBattle) {
  robot.Wait("MainScreen");
  UIManager::Instance()->ShowPopup("BattleTestSettingsPopup");
  Play("tap Dummy/Toggle\ntap ClearUnitsButton\ntap LoadMapButton\nback\ngone BattleTestSettingsPopup");
}

TEST(BattleSandboxOnline, LogsInAgainAfterAServerNotice) {
  TestHttpServer http;
  Robots::Robot robot{{.client = {.server = http.GetUrl(), .scene = "BattleTest"}}};
  GetHost().AddToFrame(FrameStep::Input, [&] { http.Poll(); });
  http.On("/v1/login", {.body = SampleReplies::Login()});
  http.Once("/v1/login",
            {.body = R"({"serverStatus": {"status": "Down", "statusDescription": "TID_loading"}})"});
  robot.Wait("MessagePopup");
  robot.Tap("BtnOk");
  robot.Wait("BattleTestBattleScreen");
  EXPECT_EQ(http.requests.size(), 2U);  // the catalogs are the packaged ones
  robot.End();
}

class PreviewViewer : public TestSceneTest {
protected:
  PreviewViewer() : TestSceneTest("AnimationsTest") {}

  static CardPreview& GetPreview() {
    return *FindShown("Viewer").at(0)->GetComponent<CardInfoPreview>()->GetCardPreview();
  }
  static bool PreviewUses(const std::string& material) {
    const auto wanted = GetResources().Load<Material>(material);
    return std::ranges::any_of(GetPreview().GetNode().GetComponentsBelow<MeshRenderer>(),
                               [&](const auto& renderer) { return renderer->GetSharedMaterial() == wanted; });
  }
};

TEST_F(PreviewViewer, ShowsEveryPreviewWithoutAPlayer) {
  robot.Wait("AnimationsTestCardInfoPopup");
  EXPECT_EQ(GamePlayer::GameData::GetPlayer(), nullptr);
  for (const auto& card : GetCardsSortedById()) {
    SCOPED_TRACE(card->GetId());
    EXPECT_TRUE(GetPreview().GetNode().GetName().starts_with(card->GetView()->GetPreview()));
    const int units = card->GetLevelDefinition(0)->GetUnitsAmount();
    EXPECT_EQ(FindShown("Tags/Units").empty(), units <= 1);
    if (units > 1) robot.Expect("Tags/Units", std::to_string(units));
    Play("tap Team/Toggle\ntap SpawnButton\npass 1");
    TakePicture("preview-" + card->GetId());
    Play("tap IdleActionButton\ntap Stage/Preview\ntap NextButton");
  }
  Play("expect Header Anchor\ntap PrevButton\nexpect Header Urchin");
  EXPECT_EQ(GetPreferences().GetText("selectedAnimationTestCardId"), "Card_Urchin");
}

TEST_F(PreviewViewer, OpensWithTheStoredCardAndTeamAndSavesTheCamera) {
  GetPreferences().SetText("selectedAnimationTestCardId", "Card_Barge");
  GetPreferences().SetInt("animationTestUserTeam", 2);
  Play("wait AnimationsTestCardInfoPopup\nexpect Header Barge");
  EXPECT_TRUE(PreviewUses("Materials/Rival"));
  robot.Tap("Team/Toggle");
  EXPECT_TRUE(PreviewUses("Materials/Own"));
  EXPECT_EQ(GetPreferences().GetInt("animationTestUserTeam"), 1);

  const Ref<Camera> view = GetPreview().GetNode().GetComponentInParents<Canvas>()->GetCamera();
  const Vector3 moved = view->GetTransform().GetPosition() + Vector3{0.5F, 0, 0};
  view->GetTransform().SetPosition(moved);
  view->fieldOfView = 20;
  Play("tap SaveCameraButton\nexpect FloatingMessage \"Camera saved until you quit\"");
  robot.Pass(0.3);
  TakePicture("preview-saved");
  robot.Tap("NextButton");
  EXPECT_NE(view->fieldOfView, 20);
  robot.Tap("PrevButton");
  EXPECT_EQ(view->fieldOfView, 20);
  EXPECT_NEAR(view->GetTransform().GetPosition().x, moved.x, 0.001);
}

}  // namespace
