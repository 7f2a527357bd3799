// Two thumbs on one phone. Each test tries several delays between them, in seconds.

#include <map>

#include "engine/ui/widgets/ScrollView.h"
#include "tests/app/MenuTest.h"
#include "tests/app/TrainingBattleTest.h"
#include "tools/robot/Sight.h"

using namespace GantryEngine;
using Robots::FindShown;

namespace {

/// What one finger does from its press to its release, in pixels and seconds.
struct Stroke {
  int finger;
  // With the defaults, a stroke that starts at 1 presses at 1, moves from 1.04 to 1.29 and lifts
  // at 1.29. A tap is a stroke whose two places are the same.
  double start;
  Vector2 from, to;
  double travel = 0.25;
  double rest = 0;      // at the end
  double still = 0.04;  // at the beginning
};

/// Lays the strokes of several fingers on one time line, and plays them together.
class Fingers {
public:
  /// Adds a stroke, and returns when it ends.
  double Add(const Stroke& stroke) {
    using enum WindowEvent::Kind;
    const auto add = [&](double time, WindowEvent::Kind kind, Vector2 place) {
      events.insert({time, {.kind = kind, .pointer = stroke.finger, .touch = true, .position = place}});
    };
    const double moving = stroke.start + stroke.still, end = moving + stroke.travel + stroke.rest;
    add(stroke.start, PointerDown, stroke.from);
    // The moves stop short of the goal, since time stays below travel; the release carries the
    // exact end. While the finger rests it sends no events.
    for (double time = 0; time < stroke.travel; time += Robots::Robot::FRAME)
      add(moving + time, PointerMove, stroke.from + (stroke.to - stroke.from) * float(time / stroke.travel));
    add(end, PointerUp, stroke.to);
    return end;
  }

  /// Plays all strokes, and waits for what comes of them.
  void Play(Robots::Robot& robot, const std::function<void()>& afterFrame = {}) {
    // At least one stroke must have been added, or there is no last event to read. The 0.7 seconds
    // after it leave time for what the strokes set off.
    const double end = events.rbegin()->first + 0.7;
    for (double now = 0; now < end; now += Robots::Robot::FRAME) {
      // All events due by now reach the window before the frame that handles them. They are erased
      // as they go, so the strokes are used up after one Play.
      for (; !events.empty() && events.begin()->first <= now; events.erase(events.begin()))
        static_cast<NullWindow&>(GetWindow()).events.push_back(events.begin()->second);
      robot.Pass(Robots::Robot::FRAME);
      if (afterFrame) afterFrame();
    }
  }

private:
  // A multimap keeps entries of equal time in the order of insertion. A stroke with no still time
  // needs this: its press and first move share a moment, and the press must come first.
  std::multimap<double, WindowEvent> events;  // by time
};

// Takes the first shown node of that name and a point where a touch reaches it. It throws if none
// is shown or no point is free.
Vector2 GetPlaceOf(const std::string& name) { return Robots::FindTouchPoint(*FindShown(name).at(0)).value(); }

// --- The battle ---

/// A battle in which every card can be played at once, and anywhere.
class TwoThumbsInBattle : public TrainingBattleTest {
protected:
  // The rules must be changed before StartBattle hands them over. At 200 energy a second the full
  // 20 are back after 0.1 seconds, so no card is refused for want of energy.
  void SetUp() override {
    rules->useAI = false;
    rules->startingEnergy = rules->maxEnergy = rules->energyCap = 20;
    rules->energyPerSecond = DeterministicSimulation::fint::CreateFromInt(200);
    StartBattle(GameBattle::PlayerTeam::Team1, {"Card_Squall", "Card_Tailwind", "Card_ColdSnap",
                                                "Card_Bubble", "Card_Anchor", "Card_Hailstorm"});
  }

  // The card's place is looked up when the stroke is made, not when it is played. Slots 0 to 3 aim
  // at x 300, 450, 600 and 750.
  static Stroke DragCard(int finger, int slot, double start) {
    const Vector2 card = GetPlaceOf("BattleCardButton" + std::to_string(slot));
    return {finger, start, card, {300 + 150.0F * float(slot), 1100}};
  }
  /// A frame in which the second finger does something.
  void Touch(WindowEvent::Kind kind, Vector2 place) {
    static_cast<NullWindow&>(GetWindow())
        .events.push_back({.kind = kind, .pointer = 1, .touch = true, .position = place});
    robot.Pass(Robots::Robot::FRAME);
  }
  void ExpectCards(int count, Fingers& fingers) {
    int played = 0;
    bool refused = false;
    // Kept in a variable that is declared after the counter, so it is destroyed before the counter
    // it writes to.
    const auto counting =
        GameBattle::Battle::Instance().onPlayerCardUsed.Subscribe([&](auto&, const auto&) { ++played; });
    // The message is looked for after each frame, because it may have gone again by the end.
    fingers.Play(robot, [&] { refused |= !FindShown("BattleFloatingMessage").empty(); });
    EXPECT_EQ(played, count);
    EXPECT_FALSE(refused);
  }
};

TEST_F(TwoThumbsInBattle, OneHoldsThePhoneWhileTheOtherPlays) {
  constexpr Vector2 edge{1060, 1000}, slipped{1060, 1030};
  // The first drag begins at 1, so -0.6 puts the other thumb down at 0.4, while 0.1 and 0.2 fall
  // into that drag.
  for (const double delay : {-0.6, 0.1, 0.2, 0.5}) {  // before or during the drags
    SCOPED_TRACE(delay);
    Fingers fingers;
    double end = 1;
    for (int card = 0; card < 10; ++card) end = fingers.Add(DragCard(0, card % 4, end)) + 0.2;
    // The rest is chosen so that this thumb lifts 0.29 seconds after `end`, whatever the delay is,
    // and so outlasts all the drags.
    fingers.Add({1, 1 + delay, edge, slipped, 0.25, end - 1 - delay});
    ExpectCards(10, fingers);
  }

  Fingers fingers;  // now by taps, during one of which the thumb on the edge slips
  double end = 1;
  for (int card = 0; card < 10; ++card) {
    const Vector2 place = GetPlaceOf("BattleCardButton" + std::to_string(card % 4));
    end = fingers.Add({0, end, place, place, 0.04}) + 0.2;
    // At the third card this thumb has been down since 0 and stays still until `end`. It then
    // slips 45 pixels in 0.15 seconds, just as the tap on the field below begins.
    if (card == 2) fingers.Add({1, 0, edge, {1060, 1045}, 0.15, 5, end});
    end = fingers.Add({0, end, {540, 1056}, {540, 1056}, 0.04}) + 0.3;
  }
  ExpectCards(10, fingers);
}

TEST_F(TwoThumbsInBattle, TheyPlayCardsInTurns) {
  for (const double delay : {0.0, 0.02, 0.05, 0.1}) {  // after the other has begun to move
    SCOPED_TRACE(delay);
    Fingers fingers;
    // The time at which each finger last lifted.
    double start = 0, ends[2] = {};
    for (int card = 0; card < 10; ++card) {
      double& end = ends[card % 2];
      // A finger needs 0.1 seconds between its own strokes. With no delay, finger 0 drags from 0
      // to 0.29, finger 1 from 0.04 to 0.33, and finger 0 again from 0.39.
      start = std::max(start, end + 0.1);
      end = fingers.Add(DragCard(card % 2, card % 4, start));
      // A stroke stands still for 0.04 seconds, so the next thumb lands `delay` after this one has
      // begun to move.
      start += 0.04 + delay;
    }
    ExpectCards(10, fingers);
  }
}

TEST_F(TwoThumbsInBattle, OneSlipsOnACardWhileTheOtherPlays) {
  const Vector2 held = GetPlaceOf("BattleCardButton3"), field{540, 1056};
  for (const bool drags : {true, false}) {
    SCOPED_TRACE(drags);
    Touch(WindowEvent::Kind::PointerDown, held);
    // Finger 1 slips 11 pixels on card 3 and stays down through all that follows. The other finger
    // uses slots 0 to 2 only, so the five cards counted are its own.
    Touch(WindowEvent::Kind::PointerMove, {held.x + 11, held.y});
    Fingers fingers;
    double end = 0.3;
    for (const int slot : {0, 1, 2, 0, 1}) {
      const Vector2 card = GetPlaceOf("BattleCardButton" + std::to_string(slot));
      // Without dragging a card takes two taps, one on the card and one on the field.
      if (!drags) end = fingers.Add({0, end, card, card, 0.04}) + 0.2;
      end = fingers.Add(drags ? DragCard(0, slot, end) : Stroke{0, end, field, field, 0.04}) + 0.3;
    }
    ExpectCards(5, fingers);
    // The finger has to lift before the next round presses it again.
    Touch(WindowEvent::Kind::PointerUp, held);
  }
}

TEST_F(TwoThumbsInBattle, OneHoldsACardOverTheFieldWhileTheOtherDragsMore) {
  // The pairs hold the seconds from the last drag's end to the release of the held card, and the
  // number of cards played by then.
  for (const auto& [wait, played] : {std::pair(3.0, 1), {0.7, 1}, {0.4, 2}}) {  // after the last one
    SCOPED_TRACE(wait);
    Fingers fingers;
    double end = 0.5;
    for (const int slot : {0, 1, 2}) end = fingers.Add(DragCard(0, slot, end)) + 0.4;
    Stroke held = DragCard(1, 3, 0);
    // Solved for the release: the third drag ends at 2.17, so a wait of 0.7 makes the held card
    // lift at 2.87. Still time and travel take 0.29 of that, which leaves a rest of 2.58.
    held.rest = end - 0.4 + wait - held.still - held.travel;
    fingers.Add(held);
    ExpectCards(played, fingers);
  }
}

TEST_F(TwoThumbsInBattle, OneTapsACardAsTheOtherLiftsFromADrag) {
  for (const double later : {0.02, 0.05, 0.1}) {
    SCOPED_TRACE(later);
    const Vector2 card = GetPlaceOf("BattleCardButton1"), field{540, 1056};
    Fingers fingers;
    const double end = fingers.Add(DragCard(0, 0, 0));
    // This tap lasts 0.15 seconds and so lifts exactly `later` after the drag does. With 0.02 it
    // is pressed 0.13 seconds before the drag ends, so the two overlap.
    fingers.Add({1, end + later - 0.15, card, card, 0.11});
    // The tap before only selected the card; this one plays it.
    fingers.Add({1, end + 0.4, field, field, 0.04});
    ExpectCards(2, fingers);
  }
}

TEST_F(TwoThumbsInBattle, OneLeavesTheBattleWhileTheOtherStillAimsACard) {
  robot.Tap("BattleCardButton0");
  // No release follows this press, so the battle ends and its screen closes with the finger still
  // down. The test passes if the way back to the main screen is open.
  Touch(WindowEvent::Kind::PointerDown, {400, 1000});
  Touch(WindowEvent::Kind::PointerMove, {540, 1100});
  GetBattle().ForceWin(GameBattle::PlayerTeam::Team1);
  robot.Wait("BattleEndedPopup/BtnOk");
  robot.Tap("BattleEndedPopup/BtnOk");
  robot.Wait("MainScreen");
}

// --- The menu ---

class TwoThumbsInMenu : public MenuTest {
protected:
  /// Fills the shop with cards for 100 gold each, and returns its list, from the top.
  Ref<ScrollView> EnterShop() {
    std::vector<std::shared_ptr<GameShop::ShopCardData>> cards(12);
    std::ranges::generate(cards, [] {
      return std::make_shared<GameShop::ShopCardData>("Card_Pincer", "Card_Pincer", 99, 99, 100, 0, "GOLD");
    });
    auto& offers = Player().GetDynamicShop().GetShopCards();
    // The expiry time stays as it was; only the cards are exchanged.
    offers.RefreshCards({std::move(cards), offers.GetExpirationServerTime()});
    // Gold and the list's place are set on each call, so every round of a test begins with 1000
    // and at the top.
    Player().GetInventory().GetGold().Set(1000);
    Screen()->Refresh();
    robot.Tap("ShopButton");
    robot.Pass(0.8);
    const auto list = FindShown("ShopTab/List").at(0)->GetComponent<ScrollView>();
    list->SetNormalizedPosition(Axis::Vertical, 1);
    return list;
  }
};

TEST_F(TwoThumbsInMenu, TheyScrollInTurns) {
  for (const double overlap : {0.02, 0.05, 0.1}) {
    SCOPED_TRACE(overlap);
    const auto list = EnterShop();
    const float top = list->content->GetOffset().y;
    Fingers fingers;
    double start = 0;
    for (const int finger : {0, 1, 0}) {
      const float x = finger == 0 ? 160 : 920;
      // The next finger lands `overlap` seconds before this one lifts, during its rest of 0.1 at
      // the end.
      start = fingers.Add({finger, start, {x, 600}, {x, 800}, 0.25, 0.1}) - overlap;
    }
    float place = top, leap = 0;
    fingers.Play(robot, [&] {
      // exchange stores the new place and returns the old one, so the difference is the way of one
      // frame.
      const float before = std::exchange(place, list->content->GetOffset().y);
      leap = std::max(leap, std::abs(place - before));
    });
    // Three strokes of 200 pixels make 600, of which about 25 each are lost at the beginning.
    EXPECT_NEAR(place - top, 525, 25);  // each stroke begins with a short way that moves nothing
    // The next finger lands at 600 while the last one rests at 800. A list that followed the wrong
    // finger would leap by about 200 here.
    EXPECT_LT(leap, 40);                // in one frame
  }
}

TEST_F(TwoThumbsInMenu, AFlickGlidesNoFartherBesideAThumbThatRests) {
  // The way of the list without the resting thumb, then with it.
  float ways[2] = {};
  for (const bool rests : {false, true}) {
    const auto list = EnterShop();
    const float top = list->content->GetOffset().y;
    Fingers fingers;
    // With no still time the finger moves from the start, 250 pixels in 0.15 seconds, and lifts
    // without a rest, so the list keeps its speed.
    fingers.Add({0, 1, {300, 700}, {300, 950}, 0.15, 0, 0});
    if (rests) fingers.Add({1, 0, {1060, 960}, {1060, 960}, 0.04, 2});
    fingers.Play(robot);
    robot.Pass(3);
    ways[int(rests)] = list->content->GetOffset().y - top;
  }
  // The finger itself covers only 250 pixels; the remainder is the glide.
  EXPECT_GT(ways[0], 500);
  EXPECT_NEAR(ways[0], ways[1], 50);
}

// It may have rested there for long or land meanwhile, and slips a little.
TEST_F(TwoThumbsInMenu, OneHoldsThePhoneWhileTheOtherTurnsThePage) {
  robot.Pass(0.5);  // until the curtain has lifted
  const auto selected = [](const char* tab) {
    return !FindShown(std::string(tab) + "Button/selected").empty();
  };
  const Vector2 deck = GetPlaceOf("DeckButton"), shop = GetPlaceOf("ShopButton");
  // Two ways to the deck page: a swipe to the right, and a tap on its button that is held for 0.4
  // seconds.
  const Stroke acts[] = {{0, 1, {380, 1050}, {680, 1060}, 0.15}, {0, 1, deck, deck, 0.36}};
  for (const Stroke& act : acts)
    for (const double landing : {0.0, 1.02, 1.1, 1.2})
      for (const float slip : {0.0F, 8.0F, 30.0F}) {
        SCOPED_TRACE(testing::Message() << act.to.x << " " << landing << " " << slip);
        Fingers fingers;
        fingers.Add(act);
        // A thumb that lands at 0 or 1.02 begins to slip at 1.1, in the middle of the act; one
        // that lands at 1.1 or 1.2 does so 0.04 seconds later. With a rest of 2 seconds it is
        // still down when the shop is tapped at 2.
        fingers.Add({1, landing, {1067, 960}, {1067 - slip, 960}, 0.05, 2, std::max(1.1 - landing, 0.04)});
        fingers.Add({0, 2, shop, shop, 0.04});
        bool turned = false;
        // The deck page is looked for in every frame, since the tap on the shop leaves it again
        // within the same Play.
        fingers.Play(robot, [&] { turned |= selected("Deck"); });
        EXPECT_TRUE(turned);
        EXPECT_TRUE(selected("Shop"));
        robot.Tap("HomeButton");
        robot.Pass(0.8);
      }
}

TEST_F(TwoThumbsInMenu, ASwipeOfBothTurnsOnePage) {
  robot.Pass(0.5);  // until the curtain has lifted
  for (const double delay : {0.0, 0.05, 0.1, 0.15}) {
    SCOPED_TRACE(delay);
    Fingers fingers;
    fingers.Add({0, 0, {160, 860}, {500, 860}});
    fingers.Add({1, delay, {600, 860}, {940, 860}});
    fingers.Play(robot);
    // Two swipes of 340 pixels in the same direction must count as one and end on the deck page.
    EXPECT_FALSE(FindShown("DeckButton/selected").empty());
    robot.Tap("HomeButton");
    robot.Pass(0.8);
  }
}

TEST_F(TwoThumbsInMenu, TheyBuyOnlyByTaps) {
  for (const double delay : {0.0, 0.04, 0.08}) {
    SCOPED_TRACE(delay);
    EnterShop();
    // The place can be used for the whole round, because EnterShop puts the list back to the top
    // each time.
    const Vector2 price = GetPlaceOf("ShopCard#1/Buy");
    Fingers scroll, taps;
    // Both fingers press on the price but drag 300 pixels away from it, so neither counts as a
    // tap.
    for (const int finger : {0, 1}) scroll.Add({finger, finger * delay, price, {price.x, price.y + 300}});
    scroll.Play(robot);
    WaitForServer();
    EXPECT_EQ(Gold(), 1000);

    EnterShop();
    Fingers rest;  // on the price, from just before the other scrolls a little
    // This finger stays on the price without moving and lifts after 1.08 seconds. Meanwhile the
    // other scrolls the list by hand, so the release must not buy.
    rest.Add({1, 0, price, price, 0.04, 1});
    rest.Add({0, 0.1 + delay, {160, 600}, {160, 680}, 0.15});
    rest.Play(robot);
    WaitForServer();
    EXPECT_EQ(Gold(), 1000);

    EnterShop();
    double start = 0;
    // Each tap begins 0.01 seconds before the one before it lifts. All six must still count: 1000
    // less 6 times 100 leaves 400.
    for (const int finger : {0, 1, 0, 1, 0, 1}) start = taps.Add({finger, start, price, price, 0.04}) - 0.01;
    taps.Play(robot);
    WaitForServer();
    EXPECT_EQ(Gold(), 400);
  }
}

}  // namespace
