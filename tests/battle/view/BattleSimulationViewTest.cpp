/*
 * Runs real battles with their views on a BattleStage and checks that showing a battle neither
 * changes its outcome nor leaves objects behind. Commands enter through the view as they would
 * from a peer, and failures are read from the logged errors. The stage's rules are shared, so
 * tests adjust them before starting a battle, and each battle must be ended before the next.
 * Further tests cover hash comparison, catching up, picking cells, deploy positions and stored
 * debug settings.
 */
#include "battle/rules/units/MainShipUnit.h"
#include "battle/session/connection/BattleConnectionClientConnectorSingleplayer.h"
#include "battle/view/BattleEditor.h"
#include "battle/view/fx/FxFactory.h"
#include "model/game/GameData.h"
#include "tests/battle/view/BattleViewTest.h"

namespace Game {
namespace {

using enum PlayerTeam;

FVector2 Metres(float x, float y) {
  return {fint::CreateFromFloat_Warning(x), fint::CreateFromFloat_Warning(y)};
}

/// Stands in for the view of a battle that nobody watches.
struct UnseenBattle : IBattleView {
  void SimulationHashStored(int step, const std::string& hash, const std::string&) override {
    hashes[step] = hash;
  }
  void EntityAdded(SimulationEntity&) override {}
  void EntityDestroyed(SimulationEntity&) override {}
  void SimulationInitialized() override {}
  void StartBattle() override {}
  void CardActivated(Player&, ActiveCard&) override {}
  void CardCastFailed(Player&, ActiveCard&, int) override {}
  void CardCasted(Player&, ActiveCard&, int) override {}
  void PowerUpCreated(PowerUp&) override {}

  // Keyed by step and sorted, so the last entry gives the latest step that was hashed.
  std::map<int, std::string> hashes;
};

class BattleSimulationViewTest : public BattleViewTest {
protected:
  /// Lets the computers play cards as fast as they can, against main ships that last.
  void HurryComputers() {
    stage.rules->energyPerSecond = fint::CreateFromInt(3);
    stage.rules->aiMinDelayBetweenTurns = fint::one;
    stage.rules->aiMaxDelayBetweenTurns = fint::CreateFromInt(2);
  }
  // Uses coarse frames of 0.1 seconds, ten to a second, to keep long battles cheap.
  void PassQuickly(int seconds) {
    for (int frame = 0; frame < seconds * 10; ++frame) host.RunFrame(0.1F);
  }
  void ReceiveHash(int step, const std::string& hash) {
    BattleCommandSimulationHash command;
    command.step = step;
    command.hash = hash;
    stage.View().OnBattleCommandReceived(command);
  }
  static std::size_t CountPlayingSounds() {
    return SoundManager::Instance()->GetNode().GetComponentsBelow<SoundChannel>().size();
  }
  // Counts transforms in the persistent scene, one standing for each node, so that a leftover
  // object shows as a higher number.
  static std::size_t CountNodes() {
    std::size_t count = 0;
    for (const Transform* root : GetScenes().GetPersistent().GetRoots())
      count += root->GetNode().GetComponentsBelow<Transform>(true).size();
    return count;
  }
};

TEST_F(BattleSimulationViewTest, ViewsLeaveTheHashesAlone) {
  // Static, so that the lambda below can use it without a capture and still convert to a plain
  // function pointer.
  static UnseenBattle unseen;
  HurryComputers();
  const auto finder = +[]() -> IBattleView* { return BattleSimulationView::Instance().Get(); };
  Battle::SetViewFinder([]() -> IBattleView* { return &unseen; });
  stage.Start();
  // The battle looks up its view while starting and keeps it, so the normal finder can return at
  // once and serve the next battle.
  Battle::SetViewFinder(finder);
  // Grants 1200 steps and then runs them in a single update, without any frames. The number of
  // hashes is checked afterwards, because an empty set would make the comparison below pass for
  // nothing.
  stage.Running().HandleTimeCommand(1200);
  stage.Running().Update(fint::CreateFromInt(60));
  stage.End();
  ASSERT_GT(unseen.hashes.size(), 20U);

  // The same seed and rules again, now with the real view. The recorded hashes are delivered up
  // front as if from a peer, and each is compared when the battle reaches its step; the loop runs
  // 40 steps past the last one unless the battle finishes first.
  stage.Start();
  for (const auto& [step, hash] : unseen.hashes) ReceiveHash(step, hash);
  const int lastStep = unseen.hashes.rbegin()->first;
  while (stage.Running().GetSimulation()->GetSimulationTime().GetStep() <= lastStep + 40 &&
         !stage.Running().BattleFinished())
    PassQuickly(1);
  EXPECT_EQ(GetErrors(), Lines());

  // The comparison is awake: it does object to a wrong hash.
  stage.End();
  stage.Start({.seed = 2});
  for (const auto& [step, hash] : unseen.hashes) ReceiveHash(step, hash);
  PassQuickly(12);
  ASSERT_FALSE(GetErrors().empty());
  EXPECT_TRUE(GetErrors().front().starts_with("Error: Simulation hash mismatch at step "));
}

TEST_F(BattleSimulationViewTest, ThreeBattlesLeaveNothingBehind) {
  HurryComputers();
  // Lets the stage settle before the nodes are counted, as this count is the baseline for all
  // three battles.
  Pass(0.1);
  const std::size_t nodes = CountNodes();
  for (const int seed : {1, 2, 3}) {
    stage.Start({.user = seed == 2 ? Team2 : Team1, .seed = seed});
    // A weak pointer does not keep the simulation alive, so it expires only when nothing else owns
    // it any more.
    const std::weak_ptr simulation = stage.Running().GetSimulation();
    PassQuickly(25);
    EXPECT_GT(CountNodes(), nodes + 100);
    EXPECT_GT(CountPlayingSounds(), 0U);
    if (seed != 2) {  // which is cancelled in full swing
      stage.Running().ForceWin(Team1);
      PassQuickly(1);
      EXPECT_TRUE(stage.Running().BattleFinished());
    }
    stage.End();
    // End has already called this; a second call must do no harm.
    stage.View().EndBattle();
    EXPECT_TRUE(stage.View().GetTransform().GetChildren().empty());
    EXPECT_TRUE(FxFactory::Instance()->GetFxsRoot()->GetChildren().empty());
    PassQuickly(4);  // sounds ring out
    EXPECT_EQ(CountNodes(), nodes);
    EXPECT_TRUE(simulation.expired());
    EXPECT_EQ(CountPlayingSounds(), 0U);
  }
  EXPECT_EQ(GetErrors(), Lines());
}

TEST_F(BattleSimulationViewTest, SurvivesWhatThePeerSends) {
  StartQuietBattle();
  BattleCommandPlayerEvent garbage;
  garbage.eventDataJson = "{\"type\": [";
  // Unreadable event data must cost one logged error, not an exception that ends the test.
  stage.View().OnBattleCommandReceived(garbage);
  EXPECT_EQ(GetErrors().size(), 1U);

  logged.clear();
  // Ten thousand hashes for distant steps, one of 60000 characters and a second one for step 0 may
  // together cause a single error. It must stay under 500 characters, so the long hash cannot be
  // written out in full.
  for (int step = 0; step < 10000; ++step) ReceiveHash(1000000 + step, "far");
  ReceiveHash(0, std::string(60000, 'x'));
  ReceiveHash(0, "again");
  ASSERT_EQ(GetErrors().size(), 1U);
  EXPECT_LT(GetErrors().front().size(), 500U);
}

TEST(SimulationHashes, ComparesOnceWhicheverComesFirst) {
  SimulationHashes hashes;
  // For step 40 the received hash comes first, so the message is returned when the own one is
  // added. For step 80 the own hash comes first and matches; the differing one that follows is
  // ignored, as that step has been compared.
  EXPECT_FALSE(hashes.AddReceived(40, "b"));
  EXPECT_EQ(hashes.AddOwn(40, "a", "ships"),
            "Simulation hash mismatch at step 40, own hash: a, received hash: b\n"
            "Simulation objects description at step 40:\nships\n");
  EXPECT_FALSE(hashes.AddOwn(80, "a", ""));
  EXPECT_FALSE(hashes.AddReceived(80, "a"));
  EXPECT_FALSE(hashes.AddReceived(80, "b"));

  // This makes 16200, so 16201 received hashes are waiting when the own one arrives. The latest
  // must still be there to compare.
  const int nineMinutes = 9 * 60 * 30;
  for (int step = 0; step <= nineMinutes; ++step) hashes.AddReceived(step, "b");
  EXPECT_TRUE(hashes.AddOwn(nineMinutes, "a", "ships"));
}

TEST_F(BattleSimulationViewTest, TimeRunsFasterToCatchUp) {
  StartQuietBattle();
  BattleCommandTime grant;
  // Far ahead of a battle that has just begun, so a single update is enough to raise the time
  // scale to 100.
  grant.timeStep = 3000;
  stage.View().OnBattleCommandReceived(grant);
  stage.View().OnUpdate();
  EXPECT_EQ(GetTime().GetTimeScale(), 100);
}

TEST_F(BattleSimulationViewTest, FindsTheCellUnderAFingerFromBothSides) {
  for (const PlayerTeam user : {Team1, Team2}) {
    StartQuietBattle({.user = user});
    // The camera moves in at the start of a battle, so time passes before it is used for
    // conversion.
    Pass(1.5);
    const Camera& camera = *BattleCamera::Instance()->cam;
    const Vector3 pixel = camera.WorldToScreen({3.7F, 0, 1.2F});
    // The point lies on one half of the screen for Team1 and on the other for Team2, which shows
    // that the camera faces the other way.
    EXPECT_EQ(pixel.y < 960, user == Team1);
    FVector2 cell;
    EXPECT_TRUE(stage.View().GetWorldView().GetWorldPositionAtScreenPosition(pixel, cell));
    // The result is snapped to the grid: 3.7 becomes 3.5 and 1.2 becomes 1. World z serves as the
    // simulation's y.
    EXPECT_EQ(cell, Metres(3.5F, 1));
    EXPECT_FALSE(stage.View().GetWorldView().GetWorldPositionAtScreenPosition({540, 1915, 0}, cell));
    // A miss also resets the cell to zero, so the one found before does not linger.
    EXPECT_EQ(cell, FVector2());
    stage.End();
  }
}

TEST_F(BattleSimulationViewTest, DeploysNearTheMothershipWhereThereIsRoom) {
  stage.rules->dummyMainShips = true;
  StartQuietBattle();
  const IUnitDefinition* barge = GameCatalog::Catalogs::Instance().GetUnits().FindUnitById("Barge");
  const FVector2 ship = stage.View().GetClosestAvailableTrackUnit({}, Team1, true)->GetPosition();
  const auto find = [](FVector2 point, const IUnitDefinition* unit, int radius, bool excludeTrack = false) {
    return BattleStage::View().GetClosestAvailableNearMothershipDeployPosition(
        Team1, point, unit, fint::CreateFromInt(radius), fint::one, excludeTrack);
  };
  EXPECT_EQ(find(Metres(5.2F, 3.2F), barge, 4), Just(Metres(5, 3)));
  // A point with negative x gives nothing, while one too far along the map is pulled back towards
  // the ship, to between 2 and 4 metres from it for a radius of 4.
  EXPECT_FALSE(find(Metres(-1, 3), barge, 4).IsPresent());
  const fint pulledIn = FVector2::Distance(find(Metres(5, 15), barge, 4).ValueOrDefault(), ship);
  EXPECT_TRUE(pulledIn > fint::CreateFromInt(2) && pulledIn < fint::CreateFromInt(4));

  // The beacon in the middle is in a ship's way, but not in that of a power-up.
  EXPECT_LT(find(Metres(5, 8), barge, 12).ValueOr(Metres(5, 8)).y, fint::CreateFromInt(7));
  EXPECT_EQ(find(Metres(5, 8), nullptr, 12), Just(Metres(5, 8)));
  // With the track excluded, the ship's own position offers no place within 4, whether for a ship
  // or for a power-up, which is passed as a null unit.
  for (const IUnitDefinition* unit : {barge, static_cast<const IUnitDefinition*>(nullptr)}) {
    EXPECT_FALSE(find(ship, unit, 4, true).IsPresent());
    EXPECT_TRUE(find(Metres(5, 3.5F), unit, 5, true).IsPresent());
  }

  EXPECT_EQ(stage.View().GetClosestAvailableTrackUnit(Metres(5, 8), barge), nullptr);
  EXPECT_EQ(stage.View().GetClosestAvailableTrackUnit(ship, barge)->GetPosition(), ship);
  stage.Running().ForceWin(Team2);
  Pass(0.2);
  // This is the spot found at the start of the test; once the battle is won, nothing can be
  // deployed there.
  EXPECT_FALSE(find(Metres(5, 3), barge, 4).IsPresent());
}

TEST_F(BattleSimulationViewTest, OnlyDevelopersGetTheirStoredSettings) {
  GetPreferences().SetText("BattleEditorDebugSettings", R"({"HPBarsVisible": true})");
  GetPreferences().SetText("SinglePlayerDebugSettings", R"({"playerLevel": 7})");
  // A reference to the static settings, so it shows the level change from 0 to 7 without being
  // read again.
  const auto& singlePlayer = BattleConnectionClientConnectorSingleplayer::debugSettings;
  EXPECT_FALSE(BattleEditor::GetDebugSettings().HPBarsVisible());
  EXPECT_EQ(singlePlayer.playerLevel, 0);

  GamePlayer::GameData::Init("id", "token", "TESTER", nullptr);
  // Resetting loads the stored text again, now that the account is a tester's. ShapeVisible is
  // absent from that text and is still true, so stored settings need not be complete.
  BattleEditor::ResetDebugSettings();
  EXPECT_TRUE(BattleEditor::GetDebugSettings().HPBarsVisible());
  EXPECT_TRUE(BattleEditor::GetDebugSettings().ShapeVisible());
  EXPECT_EQ(singlePlayer.playerLevel, 7);

  BattleEditor::GetDebugSettings().SetShapeColor({1, 1, 0, 1});
  BattleEditor::SaveDebugSettings();
  // Since resetting reads from the preferences, the colour survives only because it was saved
  // first.
  BattleEditor::ResetDebugSettings();
  EXPECT_EQ(BattleEditor::GetDebugSettings().GetShapeColor(), (Color{1, 1, 0, 1}));
}

}  // namespace
}  // namespace Game
