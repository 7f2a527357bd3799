/*
 * Plays cards by touch in training battles and compares what the screen shows with what the
 * simulation casts. The base fixture quiets the battle and records the casts of the player's own
 * team, so that energy and casts change only through the finger. A test sets the rules and catalog
 * entries it needs, calls StartBattle, then moves the robot's finger and reads the shown nodes,
 * the energy and the recorded casts. A change made to a catalog after the start is meant to
 * disturb a running battle. Parameterized fixtures repeat some tests for both teams and two screen
 * heights.
 */
#include <set>

#include "battle/hud/hand/BattleCardUI.h"
#include "battle/hud/hand/BattleGesturesUI.h"
#include "battle/rules/entities/WorldEntityManager.h"
#include "battle/rules/map/Track.h"
#include "battle/rules/players/ActiveCard.h"
#include "battle/rules/units/MainShipUnit.h"
#include "battle/rules/units/UnitUtils.h"
#include "battle/view/WorldView.h"
#include "battle/view/deploy/CardTargeting.h"
#include "battle/view/deploy/DeployFeedback.h"
#include "battle/view/objects/TrackObjectView.h"
#include "engine/device/Device.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/registry/Json.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Canvas.h"
#include "foundation/utils/JsonUtils.h"
#include "model/catalogs/Catalogs.h"
#include "model/player/PlayerData.h"
#include "tests/app/TrainingBattleTest.h"
#include "tests/foundation/sound/FindSounds.h"
#include "tools/robot/Sight.h"

using namespace Game;
using Robots::FindShown;
using Robots::BattleSight::GetAim;

namespace {

/// A quiet battle: no opponent plays, and the energy only changes when a card is used.
class Hand : public TrainingBattleTest {
protected:
  // A copy of what a cast event said, so that it can be checked after the event is over. The
  // position is in scene coordinates and can be compared directly with that of a shown node.
  struct Cast {
    std::string cardId;
    int clientEventId;
    Vector3 position;
  };

  explicit Hand(int height = 1920) : TrainingBattleTest(height) {
    // Only defaults: a test may overwrite them until it calls StartBattle, and PlayedBattle
    // replaces the rules altogether.
    rules->useAI = false;
    rules->startingEnergy = 10;
    rules->energyPerSecond = fint::zero;
    listening = Battle::Instance().onCardCasted.Subscribe([this](Battle&, const CardCastedEventArgs& cast) {
      // Casts of the opponent are left out, so that the size of the list counts the player's own
      // cards even in a battle where the other side plays.
      if (cast.GetPlayer().GetPlayerTeam() != BattleLogic::Instance()->GetPlayerTeam()) return;
      const ActiveCard& card = cast.GetActiveCard();
      casts.push_back({card.GetDefinition().GetId(), cast.GetClientEventId(),
                       WorldView::ToVector3(card.GetTargetPosition())});
    });
  }

  // Needs a running battle with the mothership afloat. The ship sails, so two calls may give
  // different points unless the rules set its speed to zero.
  static FVector2 GetMothershipPosition() {
    return UnitUtils::GetMothership(GetBattle(), BattleLogic::Instance()->GetPlayerTeam())
        .ValueOrDefault()
        ->GetPosition();
  }
  static FVector2 GetMiddle() { return GetBattle().GetWorld()->GetSizeMeters() * fint::half; }
  /// A point some metres from the mothership towards the middle of the field.
  static FVector2 GetInwards(int metres) {
    const FVector2 ship = GetMothershipPosition();
    // A vector of length one towards the middle, times the metres; zero metres give the ship's own
    // position. Each call starts from where the ship is now, so keep the result when a later check
    // needs the same point.
    return ship + (GetMiddle() - ship).GetNormalized() * fint::CreateFromInt(metres);
  }
  static Vector3 GetPositionOf(const std::string& name) {
    // Throws when nothing of that name is shown, which fails the test; check with FindShown first
    // where absence is a valid outcome.
    return FindShown(name).at(0)->GetTransform().GetPosition();
  }
  static int GetEnergy() { return GetHand().GetDeck()->GetEnergyInt(); }

  // Leaves the finger down, so that the test can look at the preview, move on or let go by itself.
  void Aim(int slot, FVector2 point) {
    robot.Press("BattleCardButton" + std::to_string(slot));
    robot.MoveTo(GetAim(point));
  }
  /// A tap that slips a few pixels off a card's upper rim.
  void TapAcrossTheRim(const std::string& name) {
    const RectTransform& button = RectTransform::Of(*FindShown(name).at(0));
    const auto camera = button.GetNode().GetComponentInParents<Canvas>()->GetCamera();
    const Vector3 rim = camera->WorldToScreen(button.PointToWorld({0, button.GetRect().GetYMax(), 0}));
    // Presses four pixels below the rim and lets go four above it, so the touch ends outside the
    // card. PressAt takes pixels but MoveTo fractions of the screen, hence the divisions, which
    // fit only a screen of 1080 by 1920.
    robot.PressAt({rim.x, rim.y - 4});
    robot.MoveTo({rim.x / 1080, (rim.y + 4) / 1920});
    robot.Release();
  }
  // Counts all casts since the battle began, not the new ones.
  void WaitForCasts(std::size_t count) {
    robot.WaitUntil([&] { return casts.size() == count; }, "a cast", 3);
  }

  std::vector<Cast> casts;
  Subscription listening;
};

struct HandSeat {
  PlayerTeam team;
  int height;

  // Serves as the suffix of the test's name and as the folder of its pictures, so it must be
  // unique among the seats.
  std::string GetName() const { return EnumText(team) + "At" + std::to_string(height); }
};

class HandOfEitherTeam : public Hand, public testing::WithParamInterface<HandSeat> {
protected:
  HandOfEitherTeam() : Hand(GetParam().height) {}
  void Picture(const std::string& name) { TakePicture(GetParam().GetName() + "/" + name); }
};

// A type of its own, because a suite gets its seats by its fixture: the long battle runs for all
// four, the tests of HandOfEitherTeam for two.
class PlayedBattle : public HandOfEitherTeam {};

// The order matters: HandOfEitherTeam takes the first two entries, which between them cover both
// teams and both heights.
const HandSeat HAND_SEATS[] = {{PlayerTeam::Team1, 1920},
                               {PlayerTeam::Team2, 2520},
                               {PlayerTeam::Team2, 1920},
                               {PlayerTeam::Team1, 2520}};
const auto GET_SEAT_NAME = [](const auto& test) { return test.param.GetName(); };
INSTANTIATE_TEST_SUITE_P(, HandOfEitherTeam, testing::ValuesIn(HAND_SEATS, HAND_SEATS + 2), GET_SEAT_NAME);
INSTANTIATE_TEST_SUITE_P(, PlayedBattle, testing::ValuesIn(HAND_SEATS), GET_SEAT_NAME);

TEST_P(HandOfEitherTeam, CardsLandWhereTheirPreviewsShowThem) {
  // Energy does not refill in these tests, so the supply must pay for all four cards from the
  // start.
  rules->startingEnergy = rules->maxEnergy = rules->energyCap = 20;
  StartBattle(GetParam().team,
              {"Card_Shoal", "Card_Cannonball", "Card_Narwhal", "Card_Torpedo", "Card_Barge"});
  const struct {
    std::string card, preview;
    int metres;
    std::size_t ships;
    bool atMothership = false;
  } drops[] = {{"Shoal", "DeployUnitFeedback", 2, 5},
               {"Cannonball", "DeployGenericFeedback", 9, 0},
               {"Narwhal", "DeployUnitFeedback", 11, 1},
               {"Torpedo", "DeployMovableTrackObjectFeedback", 6, 0, true}};

  int slot = 0;
  for (const auto& drop : drops) {
    SCOPED_TRACE(drop.card);
    // Fixed before the drag, as the mothership sails on and a later call would give another point.
    const FVector2 point = GetInwards(drop.metres);
    Aim(slot, point);
    Picture("preview-" + drop.card);
    const auto ghosts = FindShown("UnitsPreview[Card_" + drop.card + "]/Model");
    EXPECT_EQ(ghosts.size(), drop.ships);
    // The set keeps distinct places only, so equal sizes mean that no two ships stand on the same
    // spot. For a card without ships both counts are zero.
    std::set<std::pair<float, float>> places;
    for (const auto& ghost : ghosts) {
      const Vector3 place = ghost->GetTransform().GetPosition();
      places.emplace(place.x, place.z);
    }
    EXPECT_EQ(places.size(), drop.ships);
    if (drop.card == "Cannonball") {
      const fint radius =
          GameCatalog::Catalogs::Instance().GetPowerUps().FindById("CannonballBlast")->GetRadius();
      // The scale of the ring is its diameter, hence twice the radius.
      EXPECT_EQ(FindShown("Range").at(0)->GetTransform().GetScale().x, 2 * radius.ToFloat());
    }
    robot.Expect("Label/Name", drop.card);
    robot.Release();
    const Vector3 shown = GetPositionOf(drop.preview);
    // The torpedo starts from the ship, so its preview stays there although the finger points six
    // metres away.
    if (drop.atMothership) {
      EXPECT_LT(Vector3::Distance(shown, WorldView::ToVector3(GetMothershipPosition())), 0.2F);
    } else if (drop.card != "Narwhal") {  // which snaps to the track
      EXPECT_LT(Vector3::Distance(shown, WorldView::ToVector3(point)), 0.75F);
    }

    robot.Wait("DeployCostUI/Number");
    robot.Pass(0.3);
    Picture("cost-" + drop.card);
    EXPECT_FALSE(FindShown(drop.preview).empty()) << "It waits for the cast";
    WaitForCasts(slot + 1);
    EXPECT_EQ(casts.back().cardId, "Card_" + drop.card);
    // The id holds the team in the bits above the lowest 16 and the number of the cast below them:
    // for a team of value 1 the third card gets 65536 + 2 = 65538. The slot doubles as that number
    // because each slot is played once, and it moves on only here, after its last use in this
    // round.
    EXPECT_EQ(casts.back().clientEventId, (int(GetParam().team) << 16) + slot++);
    EXPECT_TRUE(drop.atMothership || casts.back().position == shown);
    robot.Pass(0.4);
    Picture("cast-" + drop.card);
    EXPECT_TRUE(FindShown(drop.preview).empty());
    // Only ships have a delay to wait out, so the clock belongs to their preview and to no other.
    EXPECT_EQ(FindShown("DeployDelayUI/Clock").empty(), drop.preview != "DeployUnitFeedback");
    // The next round looks nodes up by name and must not find those of this card.
    robot.WaitUntilGone("DeployDelayUI/Clock");
    robot.WaitUntilGone("DeployCostUI/Number");
  }
  // The four cards cost 14 together, which leaves 6 of 20.
  robot.Expect("Energy/Count", "6");
}

TEST_P(HandOfEitherTeam, RefusesWhatIsTooDearOrNotChosen) {
  rules->startingEnergy = 3;
  StartBattle(GetParam().team,
              {"Card_Swift", "Card_Pincer", "Card_Barge", "Card_Cannonball", "Card_Torpedo"});
  // A card has a material on its picture exactly when it costs more than the 3 energy at hand.
  for (const auto& card : GetHand().GetCards())
    EXPECT_EQ(bool(card->cardTexture->GetMaterial()), card->GetCard()->GetDefinition().GetEnergyCost() > 3)
        << "Only what is too dear is grey";
  robot.Tap("Gestures");
  robot.Wait("BattleFloatingMessage/Label");
  robot.Expect("BattleFloatingMessage", "Choose a card first");
  robot.WaitUntilGone("BattleFloatingMessage");

  robot.Press("BattleCardButton1");
  // 300 pixels above the lower edge on either screen, about 0.16 of the shorter and 0.12 of the
  // taller one, which is still inside the hand.
  robot.MoveTo({0.5F, 300.0F / float(GetParam().height)});
  Picture("drag");
  robot.Release();
  robot.Pass(0.4);
  Picture("selected");
  EXPECT_TRUE(GetHand().HasSelectedCard()) << "A card that is let go in the hand is only selected";

  Aim(2, GetInwards(3));
  robot.Expect("Label/Energy", "3/5");
  Picture("too-dear");
  robot.Release();
  EXPECT_EQ(FindSounds("Deny").size(), 1U);
  robot.Pass(0.3);
  robot.Expect("BattleFloatingMessage", "Not enough energy");
  Picture("refusal");
  EXPECT_TRUE(FindShown("DeployUnitFeedback").empty());
  EXPECT_FALSE(FindShown("BattleCardButton2").empty());
  EXPECT_EQ(GetEnergy(), 3);
  const auto getWidth = [](const std::string& name) {
    return RectTransform::Of(*FindShown(name).at(0)).GetSize().x;
  };
  // Three energy fill three tenths of the bar's cells.
  for (const char* bar : {"Energy/Filling", "Energy/Whole"})
    EXPECT_FLOAT_EQ(getWidth(bar), 0.3F * getWidth("Energy/Cells")) << bar;
  // The shutter covers the share of the cost that is still missing: for a card of 5 with 3 at hand
  // that is 2 / 5 = 0.4.
  EXPECT_FLOAT_EQ(FindShown("Cards/Shutter").back()->GetComponent<Image>()->GetFillAmount(), 0.4F);
}

TEST_P(HandOfEitherTeam, KeepsTheLabelOfACardBelowTheScores) {
  rules->startingEnergy = 2;
  StartBattle(GetParam().team, {"Card_Cannonball", "Card_Squall", "Card_Swift", "Card_Pincer", "Card_Barge"});
  const RectTransform& scores = RectTransform::Of(*FindShown("TopBar/Player").at(0));
  // The row of the field that comes closest to the scores. The teams see the field from opposite
  // ends, so it lies at a high y for one and at a low y for the other.
  const fint top = fint::CreateFromInt(GetParam().team == PlayerTeam::Team1 ? 15 : 1);
  robot.Press("BattleCardButton0");
  for (int x = 1; x < 10; ++x) {
    robot.MoveTo(GetAim({fint::CreateFromInt(x), top}));
    const RectTransform& energy = RectTransform::Of(*FindShown("Label/Energy").at(0));
    // Compares the upper edge of the label with the lower edge of the scores, so that the two may
    // not even touch.
    EXPECT_LT(energy.PointToWorld({0, energy.GetRect().GetYMax(), 0}).y,
              scores.PointToWorld({0, scores.GetRect().y, 0}).y)
        << x;
  }
}

TEST_F(Hand, ATapSelectsACardAndATapOnTheFieldUsesIt) {
  // Changed before the battle starts, so that the card is without a target from the beginning.
  FillFromJson(R"({"CardTarget": "None"})",
               *GameCatalog::Catalogs::Instance().GetCards().FindById("Card_Bubble"));
  StartBattle(PlayerTeam::Team1, {"Card_Squall", "Card_Bubble", "Card_Barge", "Card_Swift", "Card_Shoal"});
  const auto getNextPicture = [] {
    return FindShown("Next/Picture").at(0)->GetComponent<RawImage>()->GetTexture();
  };
  const auto next = getNextPicture();
  TapAcrossTheRim("BattleCardButton1");
  EXPECT_EQ(GetHand().GetSelectedCardUI(), GetHand().GetCards()[1]);
  // The finger left the card's rim but must not have begun a drag, or its release would be judged
  // as a use of the card.
  EXPECT_FALSE(GetHand().battleGesturesUI->GetCardUsageGesturesHandler().IsActive());
  robot.Tap("BattleCardButton0");
  EXPECT_EQ(GetHand().GetSelectedCardUI(), GetHand().GetCards()[0]);
  EXPECT_EQ(GetEnergy(), 10);
  robot.Tap("Gestures");
  EXPECT_FALSE(GetHand().HasSelectedCard());
  // The fifth card of the deck was waiting and takes the slot of the one just used, with the
  // picture that was shown as the next one.
  EXPECT_EQ(GetHand().GetCards()[0]->GetCard()->GetDefinition().GetId(), "Card_Shoal");
  EXPECT_EQ(GetHand().GetCards()[0]->cardTexture->GetTexture(), next);
  EXPECT_NE(getNextPicture(), next);

  // A card without a target is used by a drag only.
  robot.Tap("BattleCardButton1");
  robot.Tap("Gestures");
  // The first card took 3 of the 10, and the tap with the second took nothing; only the drag below
  // brings it to 4.
  EXPECT_EQ(GetEnergy(), 7);
  robot.Drag("BattleCardButton1", GetAim(GetMiddle()));
  EXPECT_EQ(GetEnergy(), 4);
  WaitForCasts(2);
  EXPECT_EQ(casts.back().position, Vector3::zero);
}

TEST_F(Hand, APreviewNeitherJumpsNorFlashes) {
  // The ships stand still, so any movement of a preview comes from the preview itself.
  rules->mainshipSpeedMultiplier = fint::zero;
  StartBattle(PlayerTeam::Team1,
              {"Card_Squall", "Card_Lighthouse", "Card_Urchin", "Card_Swift", "Card_Shoal"});
  robot.Pass(1);  // while the camera comes closer
  robot.Tap("BattleCardButton0");
  robot.PressAt({60, 900});
  const Vector3 name = GetPositionOf("Label/Name");
  robot.Pass(Robots::Robot::FRAME);
  // Compares the first frame with the next, so a label that starts elsewhere and slides into place
  // is noticed.
  EXPECT_LT(Vector3::Distance(GetPositionOf("Label/Name"), name), 0.1F) << "It stands at its place at once";
  robot.Release();

  for (const char* id : {"Card_Lighthouse", "Card_Urchin"}) {
    const Card& card = *GetHand().GetDeck()->GetCard(id);
    // Builds the preview without the hand, so that it can be swept over the field with no finger
    // involved.
    const auto preview = DeployFeedbackFactory::GetDeployFeedback(card, PlayerTeam::Team1);
    preview->UpdatePosition(GetInwards(2));
    const auto ghost =
        FindShown("UnitsPreview[" + std::string(id) + "]").at(0)->GetComponentBelow<MeshRenderer>();
    std::set<float> reds;  // of its colours
    // Steps of 0.4 metres give 25 by 40 points over a field of 10 by 16, close enough to meet the
    // borders of the allowed area.
    for (float x = 0.2F; x < 10; x += 0.4F) {
      for (float y = 0.2F; y < 16; y += 0.4F) {
        const FVector2 aimed{fint::CreateFromFloat_Warning(x), fint::CreateFromFloat_Warning(y)};
        const auto spot = CardTargeting::GetTarget(card.GetDefinition(), PlayerTeam::Team1, aimed).position;
        // The preview is shown only at points the targeting accepts, so the colour must never turn
        // to that of a refusal.
        if (!spot.IsPresent()) continue;
        preview->UpdatePosition(spot.ValueOrDefault());
        reds.insert(ghost->GetMaterials().at(0)->GetColor().r);
      }
    }
    // One entry means one colour throughout. It also rules out an empty sweep, which would leave
    // the set without any.
    EXPECT_EQ(reds.size(), 1) << id << " is shown only where it may land";
    preview->Destroy();
  }
}

TEST_F(Hand, APreviewTakesItsNameAlongAndEndsWithAFailedCast) {
  StartBattle(PlayerTeam::Team1, {"Card_Squall", "Card_Shoal", "Card_Barge", "Card_Swift", "Card_Needle"});
  Aim(1, GetInwards(1));
  const Vector3 name = GetPositionOf("Label/Name");
  robot.MoveTo(GetAim(GetInwards(4)));
  EXPECT_GT(Vector3::Distance(GetPositionOf("Label/Name"), name), 0.1F);
  robot.Release();
  WaitForCasts(1);
  robot.Pass(0.5);
  EXPECT_GT(FindShown("Clock/Fill").at(0)->GetComponent<Image>()->GetFillAmount(), 0);

  robot.Drag("BattleCardButton2", GetAim(GetInwards(2)));
  EXPECT_FALSE(FindShown("DeployUnitFeedback").empty());
  // The card has been let go but not cast yet. Changing its target now makes the landing place
  // invalid in between, so the cast fails and its preview has to go by itself.
  FillFromJson(R"({"CardTarget": "Track"})",
               *GameCatalog::Catalogs::Instance().GetCards().FindById("Card_Barge"));
  for (const char* part : {"DeployUnitFeedback", "Label/Name"}) robot.WaitUntilGone(part, 3);
  EXPECT_EQ(casts.size(), 1) << "It may no longer land there";
}

TEST_F(Hand, APhonePlaysWhatIsDroppedJustAboveTheHand) {
  rules->mainshipSpeedMultiplier = fint::zero;
  StartBattle(PlayerTeam::Team1, {"Card_Squall", "Card_Shoal", "Card_Swift", "Card_Needle", "Card_Barge"});
  GetDevice().facts.platform = Platform::Android;
  const float hand = GetHand().GetNode().GetComponent<RectTransform>()->GetRect().height;
  // On either side of the hand's edge a few pixels decide: just below it nothing may be previewed
  // or used, and just above it the card must be played.
  for (const float below : {100, 5}) {
    robot.Press("BattleCardButton0");
    robot.MoveTo({0.5F, (hand - below) / 1920});
    EXPECT_TRUE(FindShown("DeployGenericFeedback").empty());
    robot.Release();
    EXPECT_EQ(GetEnergy(), 10) << below << " pixels below its edge";
  }
  int slot = 0;
  for (const auto& [above, preview] :
       {std::pair(5, "DeployGenericFeedback"), {5, "DeployUnitFeedback"}, {60, "DeployUnitFeedback"}}) {
    robot.Press("BattleCardButton" + std::to_string(slot++));
    robot.MoveTo({0.5F, (hand + float(above)) / 1920});
    const Vector3 shown = GetPositionOf(preview);
    robot.Release();
    WaitForCasts(slot);
    // Exact equality, which works because the motherships stand still between the preview and the
    // cast.
    EXPECT_EQ(casts.back().position, shown);
  }
}

class TallHand : public Hand {
protected:
  TallHand() : Hand(2520) {}
};

TEST_F(TallHand, ADraggedCardStaysInSightUntilItsPreviewAppears) {
  StartBattle(PlayerTeam::Team1, {"Card_Squall", "Card_Shoal", "Card_Swift", "Card_Needle", "Card_Barge"});
  for (const auto platform : {Platform::Android, Platform::Linux}) {
    GetDevice().facts.platform = platform;
    robot.Press("BattleCardButton0");
    // Moves the finger up by a hundredth of the screen at a time and stops when the preview
    // appears. Until then the card itself must be visible, so that there is no gap in which the
    // player sees neither.
    for (float y = 0.1F; y < 0.5F && FindShown("DeployGenericFeedback").empty(); y += 0.01F) {
      EXPECT_FALSE(FindShown("BattleCardButton0").empty()) << y;
      robot.MoveTo({0.5F, y});
    }
    EXPECT_FALSE(FindShown("DeployGenericFeedback").empty());
    EXPECT_LT(GetHand().GetCards()[0]->GetTransform().GetLocalScale().x, 0.2F) << "which takes its place";
    // Returning to the hand keeps the card unused, so that the second platform starts with the
    // same hand.
    robot.MoveTo({0.5F, 0.1F});
    robot.Release();
  }
}

TEST_F(Hand, ADragBeyondTheFieldOrTheBattlesEndUsesNothing) {
  StartBattle(PlayerTeam::Team1, {"Card_Squall", "Card_Shoal", "Card_Barge", "Card_Swift", "Card_Needle"});
  robot.Drag("BattleCardButton0", {0.02F, 0.9F});
  EXPECT_EQ(GetEnergy(), 10);

  Aim(1, GetInwards(2));
  // Leaves the field and comes back once for each part, so the preview must also reappear and not
  // only vanish.
  for (const char* part : {"UnitsPreview[Card_Shoal]", "DeployUnitFeedback", "Label/Name"}) {
    EXPECT_FALSE(FindShown(part).empty()) << part;
    robot.MoveTo({0.02F, 0.9F});
    EXPECT_TRUE(FindShown(part).empty()) << part;
    robot.MoveTo(GetAim(GetInwards(2)));
  }
  // The card is still held here, so the release must not use it although the finger is at a valid
  // place.
  GetHand().StopAcceptingInput();
  robot.Release();
  EXPECT_EQ(GetEnergy(), 10);
  EXPECT_TRUE(FindShown("UnitsPreview[Card_Shoal]").empty());
}

TEST_F(Hand, NothingIsRefusedOnceTheBattleIsOver) {
  StartBattle(PlayerTeam::Team1, {"Card_Squall", "Card_Shoal", "Card_Barge", "Card_Swift", "Card_Needle"});
  // Shows first that this tap does bring a message while the battle runs; otherwise its absence
  // later would prove nothing.
  robot.Tap("Gestures");
  robot.Wait("BattleFloatingMessage");
  // The finger goes down before the end and up after it, which is the case between a refusal
  // during the battle and a new tap afterwards.
  robot.Press("Gestures");
  GetBattle().ForceWin(PlayerTeam::Team1);
  robot.Wait("MatchOverMessage");
  EXPECT_TRUE(FindShown("BattleFloatingMessage").empty());
  robot.Release();
  EXPECT_TRUE(FindShown("BattleFloatingMessage").empty());
  robot.PressAt({540, 960});
  robot.Release();
  EXPECT_TRUE(FindShown("BattleFloatingMessage").empty());
}

TEST_F(Hand, NoCardIsLeftOnTheFieldOnceTheBattleIsOver) {
  StartBattle(PlayerTeam::Team1, {"Card_Squall", "Card_Shoal", "Card_Barge", "Card_Swift", "Card_Needle"});
  // Remembered as a point, so that the place can be pressed after the battle without looking the
  // card up again.
  const Vector2 barge = Robots::FindTouchPoint(*FindShown("BattleCardButton2").at(0)).value();
  const auto countMarks = [] { return FindShown("Label/Name").size() + FindShown("Reach").size(); };
  robot.Drag("BattleCardButton0", GetAim(GetInwards(6)));
  Aim(1, GetInwards(2));
  EXPECT_EQ(countMarks(), 3) << "The names of the played and the held card, and where that may land";
  GetBattle().ForceWin(PlayerTeam::Team1);
  robot.Wait("MatchOverMessage");
  EXPECT_EQ(countMarks(), 0);

  // The hand takes no finger any more.
  robot.MoveTo(GetAim(GetInwards(3)));
  EXPECT_EQ(countMarks(), 0);
  // The held card is back at full size although the finger is still down.
  EXPECT_EQ(GetHand().GetCards()[1]->GetTransform().GetLocalScale(), Vector3::one);
  robot.Release();
  robot.PressAt(barge);
  robot.MoveTo(GetAim(GetInwards(3)));
  EXPECT_EQ(countMarks(), 0);
  robot.Release();
  GetHand().SetSelectedCard(GetHand().GetCards()[2]->GetCard(), PlayerTeam::Team1);
  EXPECT_FALSE(GetHand().HasSelectedCard()) << "A card that was pressed before the end is let go";
}

TEST_F(Hand, ATouchThatTheSystemCancelsUsesAndLeavesNothing) {
  StartBattle(PlayerTeam::Team1, {"Card_Squall", "Card_Shoal", "Card_Barge", "Card_Swift", "Card_Needle"});
  const UseCardGesturesHandler& gesture = GetHand().battleGesturesUI->GetCardUsageGesturesHandler();
  const auto cancel = [&](const char* preview) {
    EXPECT_TRUE(gesture.IsActive());
    // The pause stands for the system taking the touch away. The robot never releases, so the
    // gesture has to end without a use of the card.
    robot.Pause(1);
    robot.Pass(0.5);
    EXPECT_FALSE(gesture.IsActive());
    EXPECT_TRUE(FindShown(preview).empty());
    EXPECT_EQ(GetEnergy(), 10);
  };
  const Vector3 rest = GetPositionOf("BattleCardButton1");
  Aim(1, GetInwards(2));
  cancel("DeployUnitFeedback");
  EXPECT_FALSE(GetHand().HasSelectedCard());
  EXPECT_EQ(GetPositionOf("BattleCardButton1"), rest);
  // The same without a drag: a card that is merely pressed already has an active gesture.
  robot.Press("BattleCardButton1");
  cancel("DeployUnitFeedback");

  Aim(1, GetInwards(2));
  // Hides the card under the finger. Its preview must go, and ending the touch must neither use
  // the card nor leave it away from its place.
  GetHand().GetCards()[1]->SetVisible(false);  // as a script may at any time
  robot.Pass(0.5);
  EXPECT_TRUE(FindShown("DeployUnitFeedback").empty());
  EXPECT_EQ(FindShown("Cards/Picture").size(), 3);
  GetHand().GetCards()[1]->SetVisible(true);
  robot.Release();
  EXPECT_EQ(FindShown("Cards/Picture").size(), 4);
  EXPECT_FALSE(GetHand().HasSelectedCard());
  EXPECT_EQ(GetPositionOf("BattleCardButton1"), rest);
  EXPECT_EQ(GetEnergy(), 10);
  robot.Tap("BattleCardButton1");
  GetHand().GetCards()[1]->SetVisible(false);
  robot.Press("Gestures");
  robot.MoveTo({0.5F, 0.1F});
  EXPECT_EQ(FindShown("Cards/Picture").size(), 3);
  robot.Release();
  GetHand().ClearSelectedCard();
  // Giving up the selection normally puts the card back into the hand, but must not show one that
  // a script has hidden.
  EXPECT_EQ(FindShown("Cards/Picture").size(), 3);
  GetHand().GetCards()[1]->SetVisible(true);
  robot.Tap("BattleCardButton1");
  GetHand().GetCards()[1]->buttonId->Hide();  // only the button, as scripts may, too
  GetHand().ClearSelectedCard();
  GetHand().GetCards()[1]->buttonId->Show();
  EXPECT_EQ(FindShown("Cards/Picture").size(), 4);

  robot.Tap("BattleCardButton0");
  robot.Press("Gestures");
  cancel("DeployGenericFeedback");
  robot.Press("Gestures");
  robot.MoveTo(GetAim(GetInwards(2)));
  cancel("DeployGenericFeedback");
  // The cancelled touches on the field have left the card selected, so an ordinary tap still uses
  // it, and this is the first cast of the whole test.
  robot.Tap("Gestures");
  WaitForCasts(1);
}

TEST_F(Hand, APhoneAimsAboveTheFinger) {
  StartBattle(PlayerTeam::Team2, {"Card_Squall", "Card_Shoal", "Card_Barge", "Card_Swift", "Card_Needle"});
  robot.Press("BattleCardButton0");
  robot.MoveTo({0.5F, 0.55F});
  const Vector3 above = GetPositionOf("DeployGenericFeedback");
  GetDevice().facts.platform = Platform::Android;
  // On the desktop the aim is at the finger, so 0.55 is the reference. The phone reaches the same
  // spot from 0.5, which puts its aim 0.05 of the height above the finger, or 96 of 1920 pixels.
  robot.MoveTo({0.5F, 0.5F});
  EXPECT_EQ(GetPositionOf("DeployGenericFeedback"), above);
}

TEST_F(Hand, ACardForMainShipsTakesTheNearestOrByATapTheMothership) {
  JsonUtils::FillObject(R"({"CardTarget": "MainUnit"})",
                        *GameCatalog::Catalogs::Instance().GetCards().FindById("Card_Squall"));
  JsonUtils::FillObject(R"({"CardTarget": "MainUnit"})",
                        *GameCatalog::Catalogs::Instance().GetCards().FindById("Card_ColdSnap"));
  StartBattle(PlayerTeam::Team1, {"Card_Squall", "Card_ColdSnap", "Card_Barge", "Card_Swift", "Card_Needle"});
  const auto& enemies = GetBattle().GetEntitiesManager()->GetPlayerTeamUnits(PlayerTeam::Team2);
  // The list of a team's ships begins with the mothership and ends with a companion here; the
  // checks rely on that order.
  const Unit& mothership = *enemies.front();
  const Unit& companion = *enemies.back();

  // A cast follows the ship that it names.
  robot.Tap("BattleCardButton0");
  WaitForCasts(1);
  EXPECT_LT(Vector3::Distance(casts[0].position, WorldView::ToVector3(mothership.GetPosition())), 0.1F);
  // Dropped on a companion, the card must stay with it and not go to the mothership as a tap's
  // does.
  robot.Drag("BattleCardButton1", GetAim(companion.GetPosition()));
  WaitForCasts(2);
  EXPECT_LT(Vector3::Distance(casts[1].position, WorldView::ToVector3(companion.GetPosition())), 0.1F);
}

TEST_F(Hand, ADragOnTheFieldIsNoTapWhereverItEnds) {
  rules->startingEnergy = rules->maxEnergy = rules->energyCap = 20;
  rules->mainshipSpeedMultiplier = fint::zero;
  for (const auto& [card, kind] :
       {std::pair("Card_ColdSnap", "MainUnit"), {"Card_Anchor", "MainUnit"}, {"Card_Bubble", "None"}})
    FillFromJson(R"({"CardTarget": ")" + std::string(kind) + R"("})",
                 *GameCatalog::Catalogs::Instance().GetCards().FindById(card));
  // Slot 0 alternates between the first and the last card of this deck, since a used card is the
  // only one waiting when the next is drawn. Both are aimed at main ships, so all five gestures
  // below can use the same slot.
  StartBattle(PlayerTeam::Team1, {"Card_ColdSnap", "Card_Bubble", "Card_Barge", "Card_Swift", "Card_Anchor"});
  robot.Pass(1);  // while the camera comes closer
  const auto& enemies = GetBattle().GetEntitiesManager()->GetPlayerTeamUnits(PlayerTeam::Team2);
  const Vector3 mothership = WorldView::ToVector3(enemies.front()->GetPosition());
  const Vector3 companion = WorldView::ToVector3(enemies.back()->GetPosition());

  const Vector2 ship = GetAim(enemies.back()->GetPosition()), middle = GetAim(GetMiddle());
  // The slip of 0.006 of the width is about 6 pixels, little enough to remain a tap.
  const Vector2 hand{0.5F, 0.1F}, beyond{0.01F, 0.9F}, slipped{ship.x + 0.006F, ship.y};
  const struct {
    const char* gesture;
    std::vector<Vector2> way;
    Vector3 target;
  } gestures[] = {{"a tap", {ship}, mothership},
                  {"a tap that slips", {ship, slipped}, mothership},
                  {"a drag", {middle, ship}, companion},
                  {"a drag back to its start", {ship, middle, ship}, companion},
                  {"a drag that left the field", {middle, beyond, hand, ship}, companion}};
  for (const auto& [gesture, way, target] : gestures) {
    // A tap on such a card would cast it at once, as the test before shows, so it is selected by a
    // drag that ends in the hand.
    robot.Drag("BattleCardButton0", hand);  // which only selects the card
    robot.PressAt({way[0].x * 1080, way[0].y * 1920});
    for (const Vector2 place : way) robot.MoveTo(place);
    robot.Release();
    // The argument is worked out before the wait begins, so this waits for exactly one cast more
    // than there were.
    WaitForCasts(casts.size() + 1);
    EXPECT_LT(Vector3::Distance(casts.back().position, target), 0.1F) << gesture;
  }

  const int energy = GetEnergy();
  robot.Tap("BattleCardButton1");
  robot.Drag("Gestures", ship);
  EXPECT_EQ(GetEnergy(), energy - 3) << "It also uses a card without a target";
}

TEST_F(Hand, HidesTheSlotOfACardThatTheDeckLacks) {
  // The second card of this hand is not in the deck. The three others fill the slots from the
  // left, so it is the last slot that stays empty.
  rules->playerStartingHand = {"Card_Shoal", "Card_Sunbeam", "Card_Barge", "Card_Swift"};
  StartBattle(PlayerTeam::Team1, {"Card_Squall", "Card_Shoal", "Card_Barge", "Card_Swift", "Card_Needle"});
  EXPECT_TRUE(FindShown("BattleCardButton3").empty());
  robot.PlayBattle(3);
  EXPECT_FALSE(casts.empty());
}

TEST_F(Hand, ShipsLandWithinReachOfAMothershipThatSailsAway) {
  rules->mainshipSpeedMultiplier = fint::three;
  StartBattle(PlayerTeam::Team1, {"Card_Squall", "Card_Shoal", "Card_Barge", "Card_Swift", "Card_Needle"});
  const auto& ship = *UnitUtils::GetMothership(GetBattle(), PlayerTeam::Team1).ValueOrDefault();
  const fint reach = GetHand().GetDeck()->GetCard("Card_Shoal")->GetDefinition().GetCardTargetRadius();
  robot.Pass(1);  // while the mothership turns
  const FVector2 inwards = GetInwards(1) - ship.GetPosition();
  // Adds the direction to the middle and the one to the stern and stretches the sum to the full
  // reach. The point lies on the very rim, on the side the ship is leaving, so the ship would sail
  // out of reach before the cast if the landing place did not follow.
  Aim(1, ship.GetPosition() + (inwards - ship.GetForward()).GetNormalized() * reach);
  robot.Release();
  WaitForCasts(1);
  EXPECT_LT(Vector3::Distance(casts[0].position, WorldView::ToVector3(ship.GetPosition())), reach.ToFloat());
}

TEST_F(Hand, TheTorpedoTakesTheWayOfItsArrow) {
  StartBattle(PlayerTeam::Team1, {"Card_Torpedo", "Card_Shoal", "Card_Barge", "Card_Swift", "Card_Needle"});
  const auto& ship = *UnitUtils::GetMothership(GetBattle(), PlayerTeam::Team1).ValueOrDefault();
  // Points behind the ship, so that the arrow has to differ from the course the ship is on.
  Aim(0, ship.GetPosition() - ship.GetForward() * fint::three);
  const Vector3 arrow = FindShown("Arrow").at(0)->GetTransform().GetForward();
  robot.Release();
  const auto findTorpedo = [] { return GetScenes().FindComponent<TrackObjectView>(); };
  robot.WaitUntil([&] { return bool(findTorpedo()); }, "a torpedo", 3);
  const Vector3 start = findTorpedo()->GetTransform().GetPosition();
  robot.Pass(0.3);
  // The dot product measures the way along the arrow, so a torpedo that runs off in the opposite
  // direction gives a negative value and fails.
  EXPECT_GT(Vector3::Dot(findTorpedo()->GetTransform().GetPosition() - start, arrow), 0.3F);
}

TEST_F(Hand, IsPlayedAtABeginnersPaceByASparringRobot) {
  StartBattle(PlayerTeam::Team1, {"Card_Shoal", "Card_Pincer", "Card_Swift", "Card_Needle", "Card_Barge"});
  for (const auto& [seconds, cards] : {std::pair(14, 0U), {24, 1U}, {34, 2U}}) {
    // Plays only up to the given time of the battle, since the rounds before have already used
    // part of it. The limits are ten seconds apart and allow one more card each.
    robot.Spar(seconds - Robots::BattleSight::GetBattleTime());
    EXPECT_EQ(casts.size(), cards) << "after " << seconds << " seconds";
  }
}

TEST_F(Hand, WarnsOfAnEnemyThatCouldAttackTheDraggedShips) {
  rules->mainshipSpeedMultiplier = fint::zero;
  rules->dummyMainShips = true;
  StartBattle(PlayerTeam::Team1, {"Card_Squall", "Card_Shoal", "Card_Barge", "Card_Swift", "Card_Needle"});
  const ICardDefinition& needle = GetHand().GetDeck()->GetCard("Card_Needle")->GetDefinition();
  const IUnitDefinition& enemy = *needle.GetUnitDefinition();
  // Puts the enemy straight into the simulation five metres inwards, with no opponent needed to
  // play it. The dragged ship is two metres from it at first and five metres once it is back at
  // the mothership, where the warning must be gone.
  UnitFactory::BuildUnit(*GetBattle().GetSimulation(), PlayerTeam::Team2, GetInwards(5), fint::zero, enemy,
                         *enemy.GetLevelDefinition(0), fint::hundred);

  Aim(2, GetInwards(3));
  robot.Pass(0.3);
  TakePicture("warning");
  EXPECT_EQ(FindShown("Warning/Number").size(), 1);
  robot.MoveTo(GetAim(GetInwards(0)));
  EXPECT_TRUE(FindShown("Warning/Number").empty());
  robot.Release();

  Aim(0, GetInwards(3));
  EXPECT_TRUE(FindShown("Warning/Number").empty()) << "Nobody attacks a power-up";
}

TEST_F(Hand, ShapesOnTheFloorBendToTheTrack) {
  StartBattle(PlayerTeam::Team1, {"Card_Torpedo", "Card_Shoal", "Card_Barge", "Card_Swift", "Card_Needle"});
  Track& track = UnitUtils::GetMothership(GetBattle(), PlayerTeam::Team1)
                     .ValueOrDefault()
                     ->GetTrackTransform()
                     .GetTrack();
  // How far the vertices of a shape lie outside the track's middle, and inside it.
  const auto measure = [&](const std::string& name) {
    const auto node = FindShown(name).at(0);
    float outside = 0, inside = 0;
    // Takes each vertex of the drawn mesh into the scene and finds the nearest point of the track.
    // Whichever of the two is farther from the middle decides the side, and the greatest distance
    // on each side is kept: a vertex 8 metres from the middle, straight out from a track point at
    // 7, counts as 1 outside.
    for (const Vector3 vertex : node->GetComponent<MeshFilter>()->mesh->GetVertices()) {
      const Vector3 scene = node->GetTransform().PointToWorld(vertex);
      const FVector2 point{fint::CreateFromFloat_Warning(scene.x), fint::CreateFromFloat_Warning(scene.z)};
      const FVector2 nearest = track.GetClosestTrackPosition(point).worldPosition;
      float& side =
          (point - GetMiddle()).GetMagnitude() > (nearest - GetMiddle()).GetMagnitude() ? outside : inside;
      side = std::max(side, (point - nearest).GetMagnitude().ToFloat());
    }
    return std::pair(outside, inside);
  };

  robot.Tap("BattleCardButton1");
  robot.Pass(3);  // while the mothership turns
  const auto reach = measure("Reach");
  EXPECT_NEAR(reach.first, 0.75F, 0.1F);
  EXPECT_GT(reach.second, 3);

  Aim(0, GetInwards(6));
  const auto arrow = measure("Arrow");
  // Half a metre to each side all along: the arrow follows the curve of the track. A straight one
  // would stray from it and exceed the value on one side.
  EXPECT_NEAR(arrow.first, 0.5F, 0.1F);
  EXPECT_NEAR(arrow.second, 0.5F, 0.1F);
}

TEST_P(PlayedBattle, GoesToTheResultAndBack) {
  // Replaces the quiet rules of the fixture, so that this battle runs with the usual energy and
  // opponent, only much shorter.
  rules = BattleConfigurationData::DefaultConfiguration(GamePlayer::GameData::GetGameConstants());
  rules->battleDuration = 14;
  rules->lastMinuteDuration = fint::CreateFromInt(5);
  rules->suddenDeathDuration = 2;
  rules->cheatsEnabled = rules->immuneMainShips = true;  // so that it goes into sudden death
  StartBattle(GetParam().team, GamePlayer::GameData::GetPlayer()->GetDeck()->GetSelectedCardsTypes());

  while (!GetBattle().PlayingLastMinute()) Play("play 0.5");
  // Plays on a little, so that the picture shows the new phase and not the moment in which it
  // begins.
  Play("play 0.5");
  Picture("last-minute");
  while (!GetBattle().PlayingSuddenDeath()) Play("play 0.5");
  Play("play 0.5");
  Picture("sudden-death");
  Play("play\nwait BattleEndedPopup/BtnOk 20\npass 1");
  Picture("result");
  EXPECT_GE(casts.size(), 3);

  Play("tap BattleEndedPopup/BtnOk\nwait MainScreen\ngone BattleScreen");
  EXPECT_EQ(Battle::Instance().GetBattleSimulation(), nullptr);
  // A preview may still be waiting for its cast when the battle ends, and must not outlive the
  // scene.
  EXPECT_FALSE(GetScenes().FindNode("DeployUnitFeedback"));
}

}  // namespace
