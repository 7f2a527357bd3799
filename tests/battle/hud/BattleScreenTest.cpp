/*
 * Plays whole battles under the battle screen and checks what a player would read, feel and tap
 * against what happened in the battle. A test first sets the rules, then calls Start, sinks or
 * hurts ships or taps, lets time pass and reads the texts that are shown at that moment. Times
 * matter throughout, since messages, icons and reactions come and go on their own. A network
 * battle runs against a server in memory, and Connect has to come before Start, because the kind
 * of battle is chosen for the next one.
 */
#include "battle/hud/Reactions.h"
#include "battle/hud/messages/DestroyMainShipIcon.h"
#include "battle/hud/overlays/HealthBarUI.h"
#include "battle/view/BattleEditor.h"
#include "engine/network/memory/MemoryUdp.h"
#include "server/account/Settings.h"
#include "tests/battle/hud/BattleScreenFixture.h"
#include "tests/battle/session/SampleCommands.h"
#include "tests/battle/session/SessionTest.h"

namespace Game {

class BattleScreenTest : public BattleScreenFixture<BattleViewTest> {
protected:
  BattleScreenTest() : BattleScreenFixture(WithMemoryNetwork()) {}

  /// Links the client to a server that only greets and listens.
  PlainPeer Connect() {
    const auto client = BattleConnectionClient::Instance();
    PlayOverNetwork();
    PlainPeer server{GetUdp().StartServer({client->connectionKey}, "127.0.0.1", 7000, 1)};
    client->Connect("battle.example:7000");
    // The order counts: a frame sends the client's request, the poll lets the server take it, and
    // only then is there a peer to greet. The second wait brings the greeting to the client.
    Pass(0.1);
    server.Poll();
    server.Send(SAMPLE_COMMANDS[2].json);
    Pass(0.1);
    EXPECT_TRUE(client->Connected());
    return server;
  }
  void StayInBackground(float seconds) {
    // Pause comes in a frame of no length and Resume in one that lasts the whole stay, so the time
    // away arrives in a single piece. Each stay starts from the same set moment.
    SetNow(Time::Moment{std::chrono::hours(1)});
    window.events.push_back({.kind = WindowEvent::Kind::Pause});
    host.RunFrame(0);
    window.events.push_back({.kind = WindowEvent::Kind::Resume});
    host.RunFrame(seconds);
  }

  /// A unit's health bar as its side, its texts and, if it has a length, how full it is: "Own 1|900 [50%]".
  std::string DescribeBar(const Unit& unit) const {
    // Needs a unit that still has an item on the screen; a sunk one has none. A side without a bar
    // adds nothing, so an empty result means that no bar is shown.
    std::string shown;
    for (const std::string side : {"Own", "Rival"}) {
      const SceneNode& bar = NodeAt(*screen->entitiesContainerUI->GetUIItem(&unit), "Health/" + side);
      const auto fill = bar.GetComponentBelow<UIFillBySize>();
      if (!fill) continue;
      shown += side + " " + Read(bar);
      // A bar can show its texts without a length, as a mothership does at first: that gives "Own
      // 1" with no percentage.
      if (fill->totalSize > 0) shown += " [" + std::to_string(std::lround(fill->fillAmount * 100)) + "%]";
    }
    return shown;
  }
  /// The messages that open in the next seconds, with the clock's time except for the countdown.
  Lines ListMessages(int seconds) {
    // Looks after every tenth of a second and lists a message in the frame where it is first
    // found, so the clock's time beside it is the time of its opening.
    Lines timeline;
    for (int frame = 0; frame < seconds * 10; ++frame) {
      host.RunFrame(0.1F);
      for (const auto& message : screen->GetNode().GetComponentsBelow<UIMessage>()) {
        if (std::ranges::count(seen, message) > 0) continue;
        seen.push_back(message);
        const std::string text = Read(message->GetNode());
        const bool isCount = message->GetNode().GetName().starts_with("CountdownMessage");
        // A countdown message is cut at the first bar, which leaves its number. The clock is left
        // out there, as the number already tells the time.
        timeline.push_back(isCount ? text.substr(0, text.find('|')) : Read("TopBar/Clock") + " " + text);
      }
    }
    return timeline;
  }
  static std::string HealthOf(const Unit& unit) { return std::to_string(unit.GetHealth().ToInt()); }

private:
  // Kept between calls, so a second ListMessages reports only what has opened since the first,
  // even if older messages are still on the screen.
  std::vector<Ref<UIMessage>> seen;

  // Static, because it makes the argument for the base before the object exists. Only the UDP
  // backend is replaced, so that client and server meet within the process.
  static Backends WithMemoryNetwork() {
    Backends backends = Backends::Headless();
    backends.udp = std::make_unique<MemoryUdp>();
    return backends;
  }
};

TEST_F(BattleScreenTest, AnnouncesEveryPhaseOfADrawnBattleOnce) {
  rules.battleDuration = 37;
  // The last minute is shortened to 35 of the battle's 37 seconds, so it opens after two seconds,
  // and its message names 35 instead of 60.
  rules.lastMinuteDuration = fint::CreateFromInt(35);
  // Six fifths is the 1.2 that the deck bar shows at the end; before the last minute it shows no
  // multiplier.
  rules.lastMinuteEnergyMultiplier = fint::CreateFromFraction(6, 5);
  rules.suddenDeathDuration = 7;
  int endings = 0;
  const auto ended = Battle::Instance().onBattleEnded.Subscribe([&](Battle&, auto&) { ++endings; });
  Start();
  EXPECT_EQ(Read("DeckBar/Multiplier"), "");

  // The battle's 37 seconds and the 7 of sudden death make 44. The other three show that nothing
  // follows the end.
  const Lines timeline = ListMessages(47);
  // Sudden death is shorter than a full countdown, so its numbers start at 6 and mix with its own
  // two messages.
  EXPECT_EQ(timeline, (Lines{"0:34 35 seconds|Left on the clock",
                             "0:33 Energy rush!",
                             "0:30 30 seconds|Left on the clock",
                             "0:12 Final seconds",
                             "10",
                             "9",
                             "8",
                             "7",
                             "6",
                             "5",
                             "4",
                             "3",
                             "2",
                             "1",
                             "0:06 Sudden death",
                             "6",
                             "5",
                             "0:05 +7 seconds|The next point wins",
                             "4",
                             "3",
                             "2",
                             "1",
                             "0:00 Battle over"}));
  EXPECT_EQ(endings, 1);
  EXPECT_EQ(Read("DeckBar/Multiplier"), "×|1.2");
  EXPECT_TRUE(NodeAt(*screen, "Hud/SuddenDeath").Active());
  EXPECT_GE(NodeAt(*screen, "Hud/SuddenDeath").GetComponent<CanvasGroup>()->alpha, 0.39F);
}

TEST_F(BattleScreenTest, AnEndedBattleAnnouncesNoMoreOfAPhaseThatHadJustBegun) {
  rules.suddenDeathDuration = 60;
  for (const bool suddenDeath : {false, true}) {
    // A battle of no length goes straight to sudden death, and a last minute of -60 seconds keeps
    // that phase out of the way. In the other round the last minute covers the whole battle.
    // Either phase thus opens its first message within a second.
    rules.battleDuration = suddenDeath ? 0 : 60;
    rules.lastMinuteDuration = fint::CreateFromInt(suddenDeath ? -60 : 60);
    Start();
    EXPECT_EQ(ListMessages(1),
              Lines{suddenDeath ? "0:59 Sudden death" : "0:59 60 seconds|Left on the clock"});
    BattleStage::Running().ForceWin(PlayerTeam::Team1);
    BattleStage::Running().ForceEndBattleTime(fint::one);
    // Gives the phase's message time to go. The one message left is the battle's end, which
    // ListMessages hasn't seen yet and so still reports below.
    for (int frame = 0; frame < 4; ++frame) host.RunFrame(0.1F);
    EXPECT_EQ(screen->GetNode().GetComponentsBelow<UIMessage>().size(), 1) << "the phase's own has gone";
    EXPECT_EQ(ListMessages(5), Lines{"0:59 Battle over"});
    stage.End();
  }
}

TEST_F(BattleScreenTest, AScoreChangesWhenItsIconLandsAndATeardownSendsNone) {
  // The user plays Team2, so a lost ship of Team1 is a point for the player's side of the top bar.
  Start({.user = PlayerTeam::Team2});
  Sink(Companion(PlayerTeam::Team1));
  Pass(0.5);
  EXPECT_TRUE(GetScenes().FindComponent<DestroyMainShipIcon>());
  EXPECT_EQ(Read("TopBar/Player/Score"), "0");
  Pass(1.5);
  EXPECT_EQ(Read("TopBar/Player"), "Marisol|0|1");
  EXPECT_EQ(Read("TopBar/Opponent"), "Old Barnaby|0|0");
  EXPECT_FALSE(GetScenes().FindComponent<DestroyMainShipIcon>());
  EXPECT_EQ(device.vibrations, 1);

  Sink(Companion(PlayerTeam::Team2));
  Pass(0.2);
  // Ends the battle while an icon is on its way. The remaining ships leave too, but must not count
  // as losses: there is still one icon, and the second vibration is that of the companion sunk
  // just before.
  stage.End();
  EXPECT_EQ(screen->GetNode().GetComponentsBelow<DestroyMainShipIcon>().size(), 1);
  EXPECT_EQ(device.vibrations, 2);
  EXPECT_TRUE(screen->entitiesContainerUI->GetUIItems().empty());
  Pass(2);  // the icon outlives its ship and its battle
}

TEST_F(BattleScreenTest, EveryIconBringsOnlyItsOwnShipToTheScore) {
  Start();
  // The player's score and then the opponent's, so "23" is 2 to 3.
  const auto readScores = [this] { return Read("TopBar/Player/Score") + Read("TopBar/Opponent/Score"); };
  Sink(Companion(PlayerTeam::Team2));
  Pass(0.5);
  // An icon takes between 1 and 1.5 seconds to land. Losses at 0, 0.5 and 1 seconds therefore show
  // by 1.5, 2 and 2.5. The companion that goes down with its mothership has no icon to wait for
  // and is in the score by 1.5.
  Sink(Companion(PlayerTeam::Team2));
  Sink(Companion(PlayerTeam::Team1));
  Pass(0.5);
  Sink(Mothership(PlayerTeam::Team1));
  EXPECT_EQ(readScores(), "00");
  Pass(0.5);
  EXPECT_EQ(readScores(), "11") << "The last companion has left with its mothership, and has no icon";
  Pass(0.5);
  EXPECT_EQ(readScores(), "22");
  Pass(0.5);
  EXPECT_EQ(readScores(), "23");

  // The result counts each team's kills: two companions for Team1, and for Team2 a mothership with
  // both of its companions.
  const BattleResult& result = BattleStage::Running().GetBattleResult();
  EXPECT_EQ(result.GetKilledMainShips(PlayerTeam::Team1), 2);
  EXPECT_EQ(result.GetKilledMainShips(PlayerTeam::Team2), 3);
}

TEST_F(BattleScreenTest, ALostMainShipShakesThePhoneAndTheCameraOnlyAsThePlayerWishes) {
  Start();
  const Transform& camera = BattleCamera::Instance()->GetNode().GetComponentBelow<Shaker>()->GetTransform();
  const Vector3 rest = camera.GetLocalPosition();
  auto& settings = *GameSettings::Settings::Instance();
  // The two settings are opposites in each round, so mixing them up would fail. Vibration is off
  // first, which keeps the running count at 0 until the second round adds 1.
  for (const bool wanted : {false, true}) {
    settings.SetVibration(wanted);
    settings.SetCameraShake(!wanted);
    Sink(Companion(PlayerTeam::Team1));
    Pass(0.1);
    EXPECT_EQ(device.vibrations, wanted ? 1 : 0);
    EXPECT_EQ(camera.GetLocalPosition() != rest, !wanted);
    // Lets the shaking end, since the next round expects the camera at rest.
    Pass(1);
  }
}

TEST_F(BattleScreenTest, HealthBarsShowOnlyWhatIsNewsAndCostsOnlyTheUsers) {
  Start();
  stage.Cast(PlayerTeam::Team1, "Card_Barge", {5, 4});
  stage.Cast(PlayerTeam::Team2, "Card_Barge", {5, 12});
  Pass(0.5);
  EXPECT_EQ(Read(screen->uiFXsContainer->GetNode()), "-5") << "The rival's costs stay hidden";
  Pass(2.5);
  ASSERT_EQ(stage.FindUnits("Barge").size(), 2);
  Unit& ownBarge = *stage.FindUnits("Barge")[0];
  Unit& rivalBarge = *stage.FindUnits("Barge")[1];
  Unit& mothership = Mothership(PlayerTeam::Team1);
  Unit& ownCompanion = Companion(PlayerTeam::Team1);
  Unit& rivalCompanion = Companion(PlayerTeam::Team2);
  const std::string full = HealthOf(ownCompanion);
  // Undamaged own ships show nothing, except for the mothership's level. A rival's unit shows its
  // level, and a rival's companion its health as well.
  EXPECT_EQ(DescribeBar(ownBarge), "");
  EXPECT_EQ(DescribeBar(ownCompanion), "");
  EXPECT_EQ(DescribeBar(mothership), "Own 1");
  EXPECT_EQ(DescribeBar(rivalBarge), "Rival 1");
  EXPECT_EQ(DescribeBar(rivalCompanion), "Rival " + full + " [100%]");

  Hurt(ownBarge, ownBarge.GetHealth() / fint::CreateFromInt(4));
  // Less than one hit point: 1000 would become 999.2, which still reads 1000. The bar appears all
  // the same, because the ship is no longer whole.
  Hurt(ownCompanion, fint::CreateFromFraction(8, 10));
  Hurt(rivalCompanion, rivalCompanion.GetHealth() * fint::half);
  Pass(0.1);
  EXPECT_EQ(DescribeBar(ownBarge), "Own 1 [75%]");
  EXPECT_EQ(DescribeBar(ownCompanion), "Own " + full + " [100%]") << "health is rounded up";
  EXPECT_EQ(DescribeBar(rivalCompanion), "Rival " + HealthOf(rivalCompanion) + " [50%]");

  // The loss of a companion is what brings out the mothership's health, although she has taken no
  // damage herself.
  Sink(ownCompanion);
  Pass(0.2);
  EXPECT_FALSE(screen->entitiesContainerUI->GetUIItem(&ownCompanion));
  EXPECT_EQ(DescribeBar(mothership), "Own 1|" + HealthOf(mothership) + " [100%]");

  BattleEditor::GetDebugSettings().SetHPBarsVisible(true);
  BattleEditor::GetDebugSettings().SetHPValueVisible(true);
  Pass(0.1);
  EXPECT_EQ(DescribeBar(rivalBarge), "Rival 1|" + HealthOf(rivalBarge) + " [100%]");
}

TEST_F(BattleScreenTest, FishComeOutOfTheirBarrelAndTheirLevelsWithThem) {
  Start();
  stage.Cast(PlayerTeam::Team2, "Card_Stowaways", {5, 5});
  // Goes frame by frame, for two seconds at most, to stop as soon as the fish exist. A longer wait
  // could miss the moment in which they are still hidden.
  for (int frame = 0; frame < 120 && stage.FindUnits("Stowaway").empty(); ++frame) Pass(1 / 60.0);
  const std::vector<Unit*> fish = stage.FindUnits("Stowaway");
  ASSERT_EQ(fish.size(), 3U);
  // The first round looks at once, when model and level are both hidden, and the second half a
  // second later, when both are out.
  for (const bool burst : {false, true}) {
    for (const Unit* unit : fish) {
      const auto view = BattleStage::View().GetWorldEntityView(unit).ValueOrDefault();
      EXPECT_EQ(view->model->Active(), burst);
      EXPECT_EQ(DescribeBar(*unit), burst ? "Rival 1" : "");
    }
    Pass(0.5);
  }
}

TEST_F(BattleScreenTest, AReactionIsSentAndShownOnlyWhenItComesBack) {
  PlainPeer server = Connect();
  Start();
  EXPECT_FALSE(NodeAt(*screen, "Hud/DeckBar/BtnExit").Active());
  Tap("Reactions/BtnReactions");
  EXPECT_EQ(Read("Reactions"), "Easy!|Good game!|Good luck!|Impressive!|Thanks!|Watch out!");
  Tap("TopBar/Clock");
  EXPECT_EQ(Read("Reactions"), "") << "a tap beside the panel closes it";

  Tap("Reactions/BtnReactions");
  // The fifth button, counted from 0, which matches the messageId of 4 that the server should get.
  const auto thanks = screen->GetNode().GetComponentsBelow<ReactionButton>().at(4);
  EXPECT_TRUE(thanks->GetNode().GetComponent<InteractableId>()->id.ends_with(" [Thanks]"));
  Tap(thanks->GetNode());
  server.Poll();
  // The client may send other messages too, so only those of type 900 are counted.
  std::erase_if(server.received,
                [](const std::string& json) { return json.find(R"("type":900)") == json.npos; });
  ASSERT_EQ(server.received.size(), 1);
  EXPECT_NE(server.received[0].find(R"("messageId":4)"), std::string::npos) << server.received[0];
  // Sending shows nothing on the user's own screen: the reaction appears when the screen is told
  // to show it, as the direct calls below do.
  EXPECT_EQ(Read("Reactions") + Read("PlayerReaction"), "");

  screen->ShowBattleMessage(PlayerTeam::Team1, BattleMessageType::Thanks);
  screen->ShowBattleMessage(PlayerTeam::Team2, BattleMessageType::Easy);
  Pass(1);
  screen->ShowBattleMessage(PlayerTeam::Team2, BattleMessageType::WatchOut);
  EXPECT_EQ(Read("PlayerReaction"), "Thanks!");
  // A reaction stays for more than 2.5 and at most 3.1 seconds. The player's, now 3.5 seconds old,
  // has gone; the opponent's second one replaced the first and is 2.5 seconds old.
  Pass(2.5);
  EXPECT_EQ(Read("PlayerReaction"), "");
  EXPECT_EQ(Read("OpponentReaction"), "Watch out!");
  Pass(0.6);

  // An unknown team, and numbers just outside the six messages 0 to 5, must show nothing. Neither
  // must a valid reaction once the rules turn them off.
  screen->ShowBattleMessage(PlayerTeam(7), BattleMessageType::Easy);
  screen->ShowBattleMessage(PlayerTeam::Team2, BattleMessageType(6));
  screen->ShowBattleMessage(PlayerTeam::Team2, BattleMessageType(-1));
  rules.reactionsEnabled = false;
  screen->ShowBattleMessage(PlayerTeam::Team1, BattleMessageType::Easy);
  EXPECT_EQ(Read("PlayerReaction") + Read("OpponentReaction"), "");
}

TEST_F(BattleScreenTest, ThirtySecondsInTheBackgroundCancelANetworkBattle) {
  const PlainPeer server = Connect();
  Start();
  // The limit includes 30 itself: 29 seconds leave the battle running.
  StayInBackground(29);
  EXPECT_EQ(BattleLogic::Instance()->GetState(), BattleState::Playing);
  StayInBackground(30);
  EXPECT_EQ(BattleLogic::Instance()->GetState(), BattleState::Canceled);
}

TEST_F(BattleScreenTest, OnlyAConfirmedExitCancelsABattleAlone) {
  Start();
  EXPECT_FALSE(NodeAt(*screen, "Hud/Reactions").Active());
  // Past the limit for a network battle, yet a battle alone goes on, as the first answer below
  // confirms.
  StayInBackground(31);
  const auto answer = [this](UIPopupResult result) {
    Tap("DeckBar/BtnExit");
    UIManager::Instance()->GetTopPopup()->ClosePopup(result);
    Pass(0.3);
    return BattleLogic::Instance()->GetState();
  };
  EXPECT_EQ(answer(UIPopupResult::No), BattleState::Playing);
  // Turned on only to see that leaving the battle turns it off again.
  BattleLogic::Instance()->SetAutoplay(true);
  EXPECT_EQ(answer(UIPopupResult::Yes), BattleState::Canceled);
  EXPECT_FALSE(BattleLogic::Instance()->AutoPlay());
}

TEST_F(BattleScreenTest, TheTutorialsHandDragsToTheMothershipOverAndOver) {
  Start();
  UITutorialWidgetParameters atCard;
  atCard.target = &NodeAt(*screen, "Hud/DeckBar/Hand/Cards/Slot1").GetTransform();
  atCard.followTarget = true;
  const auto hand = UIManager::Instance()->ShowTutorialWidget("TutorialDragBattleCardWidget", atCard);
  const auto help = UIManager::Instance()->ShowTutorialWidget("TutorialHelpMessageAfterTime");
  // Brought from the world to the screen's own space, so that it can be compared with the hand's
  // position.
  const Vector3 mothership = screen->GetUIPositionFromWorldPosition(
      WorldView::ToVector3(Mothership(PlayerTeam::Team1).GetPosition()));
  const auto distanceTo = [&](Vector3 place) {
    return (hand->GetTransform().GetPosition() - place).GetMagnitude();
  };
  // One round of the hand takes less than 3.4 seconds: it is at the card after 0.8, at the
  // mothership after 2.6 and back at the card after 3.4. The help text stays empty at first and is
  // there by the second look.
  Pass(0.8);
  EXPECT_LT(distanceTo(atCard.target->GetPosition()), 0.01);
  EXPECT_EQ(Read(help->GetNode()), "");
  Pass(1.8);
  EXPECT_LT(distanceTo(mothership), 0.01);
  EXPECT_NE(Read(help->GetNode()), "");
  Pass(0.8);
  EXPECT_LT(distanceTo(atCard.target->GetPosition()), 0.01);
}

}  // namespace Game
