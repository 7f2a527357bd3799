// The planet popups, the player's profile and the player's level-up.

#include "engine/device/Device.h"
#include "engine/registry/Json.h"
#include "menus/cards/CardInfoPopup.h"
#include "menus/main/Paging.h"
#include "menus/planets/PlanetInfoPopup.h"
#include "menus/profile/MainShips.h"
#include "menus/profile/PlayerProfilePopup.h"
#include "model/views/ViewCatalogs.h"
#include "tests/app/OnlineMenuTest.h"
#include "tools/robot/Sight.h"

using namespace Game;

namespace {

/// How far a map's planet stands from the middle of the screen, in canvas units.
float DistanceFromMiddle(const std::string& mapId) {
  const auto planets = Robots::FindShown(mapId + " (PlanetHolderUI)");
  // With no such planet on screen the distance is infinite, so a check like "less than 1" fails
  // plainly instead of reading an element of an empty list.
  if (planets.empty()) return INFINITY;
  // The planet's position is taken into the space of the top popup, so the result means something
  // only while the popup that shows the planets is on top. Just the sideways offset counts.
  const Transform& popup = UIManager::Instance()->GetTopPopup()->GetTransform();
  return std::abs(popup.PointToLocal(planets[0]->GetTransform().GetPosition()).x);
}

// The arguments of GetDragTarget behave as the page where the drag began, the page it has reached,
// its speed and the number of pages. From page 0 to page 3 without speed gives 1, since a drag
// turns one page at most.
TEST(PagingRules, ADragMovesOnePageAtMostAndOnePageHasAPosition) {
  EXPECT_EQ(Paging::GetDragTarget(0, 3, 0, 5), 1);
  EXPECT_EQ(Paging::GetDragTarget(2, 2, 0, 5), 2);
  // A speed of 400 wins over the page reached: the drag stands at 3, yet the target is 1, one
  // before the start. The opposite speed on the next line would go to page 5, but 4 is the last of
  // five.
  EXPECT_EQ(Paging::GetDragTarget(2, 3, 400, 5), 1);
  EXPECT_EQ(Paging::GetDragTarget(4, 4, -400, 5), 4);
  EXPECT_EQ(Paging::GetDragTarget(0, 0, -400, 1), 0);
  // A single page has no gap to a neighbour, so page divided by gaps would be 0 / 0. The expected
  // position is plainly 0.
  EXPECT_EQ(Paging::GetPosition(0, 1), 0);
  EXPECT_EQ(Paging::GetPage(0.25F, 3), 0);
}

class Planets : public MenuTest {
protected:
  // Used with 0.05 to ask for the next planet and with 0.95 for the one before. The 0.6 seconds
  // let the page come to rest, which the distance check in ExpectPlanet needs.
  void Swipe(float toX) {
    robot.Drag("PlanetInfoPopup/Touch", {toX, 0.75F});
    robot.Pass(0.6);
  }
  // Checks that the texts and the planet in view agree. The name serves twice, as the text on
  // screen and, after "Map", as the id of the map, so this works for planets where the two match.
  void ExpectPlanet(const std::string& name, const std::string& trophies, std::size_t row0,
                    std::size_t row1) {
    robot.Expect("PlanetInfoPopup/Name", name);
    robot.Expect("PlanetInfoPopup/Trophies", trophies);
    EXPECT_LT(DistanceFromMiddle("Map" + name), 1) << name;
    EXPECT_EQ(Robots::FindShown("Row0/Card").size(), row0) << name;
    EXPECT_EQ(Robots::FindShown("Row1/Card").size(), row1) << name;
  }
};

TEST_F(Planets, ThePlayerWalksThemOneByOneAndLooksAtACard) {
  robot.Expect("MapSelectorButton", "Tidewell");
  robot.Tap("MapSelectorButton");
  ExpectPlanet("Tidewell", "0+", 4, 4);  // without the eight starting cards
  TurnWheel(-1);
  EXPECT_LT(DistanceFromMiddle("MapTidewell"), 1) << "the wheel turns no pages";
  // Tidewell is the first planet, so a swipe backwards has nowhere to go and must spring back.
  Swipe(0.95F);
  ExpectPlanet("Tidewell", "0+", 4, 4);
  robot.Drag("PlanetInfoPopup/Touch", {0.35F, 0.2F});  // a flick down that went aslant
  robot.Pass(0.6);
  ExpectPlanet("Tidewell", "0+", 4, 4);
  Swipe(0.05F);
  ExpectPlanet("Saffron", "300+", 2, 0);
  // The planet in the middle is drawn enlarged. The call to at(0) throws if the planet isn't
  // shown, so the test can't go on with a missing one.
  EXPECT_FLOAT_EQ(Robots::FindShown("MapSaffron (PlanetHolderUI)").at(0)->GetTransform().GetLocalScale().x,
                  1.15F);
  // Two separate swipes are needed, because one drag turns a single page however far it goes.
  // There is one planet between Saffron and Rime.
  Swipe(0.05F);
  Swipe(0.05F);
  ExpectPlanet("Rime", "700+", 2, 0);

  // A short drag that comes to a stop returns, and the information is hidden meanwhile.
  robot.Press("PlanetInfoPopup/Touch");
  robot.MoveTo({0.6F, 0.75F});
  // Holding still before the release takes the speed out of the drag. Released while moving, it
  // could count as a flick and turn the page.
  robot.Pass(0.3);
  EXPECT_TRUE(Robots::FindShown("PlanetInfoPopup/Trophies").empty());
  robot.Release();
  robot.Pass(0.6);
  ExpectPlanet("Rime", "700+", 2, 0);

  // A card that the player owns shows the values of its level.
  Cheat("addCard", {"Card_Stowaways"});
  // Levels count from 0 in the model and from 1 on screen: 6 is shown as "Level 7", while the
  // definition checked below still says 6.
  Player().GetDeck()->FindOwnedCardByCardType("Card_Stowaways")->CheatSetLevel(6);
  Play("tap Row0/Card/Button\nexpect Front/Sheet Stowaways\nexpect Front/Sheet \"Level 7\"");
  const auto card = UIManager::Instance()->GetTopPopup().As<CardInfoPopup>();
  EXPECT_EQ(card->GetCardLevelDefinition()->GetLevel(), 6);
  // The first step back closes the card, the second the planet popup beneath it.
  Play("back\nback");
  EXPECT_FALSE(ShowingAnyPopup());
}

TEST_F(Planets, AFingerReachesEachOfManyCards) {
  const auto& catalogs = GameCatalog::Catalogs::Instance();
  // Makes the whole card catalogue available from the first map, so that Tidewell has to show as
  // many cards as possible.
  for (const auto& card : catalogs.GetCards().GetEntries())
    FillFromJson(R"({"AvailableFromMapId": 0})", *card);
  // A planet leaves out the starting cards, so a list of just six here leaves more to show. The
  // rows grow from 4 and 4 to 7 and 7.
  FillFromJson(R"({"Value": "Card_Pincer,Card_Needle,Card_Swift,Card_Shoal,Card_Barge,Card_Torpedo"})",
               *catalogs.GetGameConstants().FindById("StartingCards"));
  robot.Tap("MapSelectorButton");
  ExpectPlanet("Tidewell", "0+", 7, 7);
  // These are the first and the last card of both rows, the ones nearest to the edges. The number
  // after # counts from 1.
  for (const char* card : {"Row0/Card#1", "Row0/Card#7", "Row1/Card#1", "Row1/Card#7"}) {
    robot.Tap(card + std::string("/Button"));
    // Waiting until the card's popup is gone matters, since the next tap must land on the planet
    // popup and not on a card that is still closing.
    Play("wait CardInfoPopup\nback\ngone CardInfoPopup");
  }
}

TEST_F(Planets, ATooltipTellsWhatACourierHoldsAndGoesWithItsPopup) {
  PlanetInfoPopup::Show(GameCatalog::Catalogs::Instance().GetMaps().FindById("MapSaffron"));
  Play("tap CouriersButton\npass 0.3\nexpect PlanetChestsPopup/Gold 100");
  EXPECT_EQ(Robots::FindShown("PlanetChestsPopup/Chest").size(), 5U);  // none of the tutorial's

  // Map numbers count from 0, so 1 is Saffron, the planet whose popup was opened above.
  const auto free = GameCatalog::Catalogs::Instance().GetChestsChances().FindChancesByChestTypeAndMapNumber(
      "courier_Free", 1);
  // The tolerance spreads the gold into a range, which the tooltip writes as "least - most". With
  // no rare and no epic cards, a single rarity is left to be counted.
  FillFromJson(R"({"GoldTolerance": 30, "Rare": 0, "Epic": 0})", *free);
  // Tapping a second chest while the tooltip of the first is open must replace that tooltip, hence
  // the check for exactly one.
  Play("tap Row1/Chest\ntap Row0/Chest\npass 0.4");
  ASSERT_EQ(Robots::FindShown("PlanetChestsPopupTooltip").size(), 1U);
  robot.Expect("PlanetChestsPopupTooltip/Gold",
               std::to_string(free->GetMinGold()) + " - " + std::to_string(free->GetMaxGold()));
  EXPECT_EQ(Robots::FindShown("PlanetChestsPopupTooltip/RarityCount").size(), 1U);
  // A tap beside the chests closes the tooltip but leaves the popup open, as the next line taps a
  // chest in it again. That second tooltip then has to go together with the popup.
  Play("tap PlanetChestsPopup/Background\ngone PlanetChestsPopupTooltip 1");
  Play("tap Row0/Chest\npass 0.3\nback\ngone PlanetChestsPopupTooltip 1");
}

TEST_F(Planets, AMapWithoutAViewHasNoPlanetAndIsReportedOnce) {
  int reports = 0;
  // The subscription is kept in a variable so that counting lasts through the test. The comparison
  // adds 1 for a line that matches exactly and 0 for others.
  const Subscription counting = GetLog().onMessage.Subscribe(
      [&](LogLevel, const std::string& line) { reports += line == "Missing view of map MapSaffron"; });
  robot.Allow("MapSaffron");
  std::string views = GetResources().Load<TextResource>("Catalogs/ViewCatalogs")->GetText();
  // Cuts the entry from its opening brace up to the line break. This relies on the catalogue text
  // holding one entry per line with the id first.
  const std::size_t entry = views.find(R"({"Id": "MapSaffron")");
  views.erase(entry, views.find('\n', entry) - entry);
  // The shortened views must be in place before the popup opens and looks for them.
  GameCatalog::ViewCatalogs::LoadFromJson(views, GameCatalog::Catalogs::Instance());

  robot.Tap("MapSelectorButton");
  Swipe(0.05F);
  // The page keeps its place without a view: its holder is still found in the middle, and name,
  // trophies and cards are shown as usual.
  ExpectPlanet("Saffron", "300+", 2, 0);
  EXPECT_EQ(reports, 1);
}

class PlanetChange : public OnlineMenuTest {
protected:
  void SetTrophies(int trophies) {
    // The server's answer is set up before the cheat, because the client sends the cheat to it as
    // well.
    http.On("/v1/cheat", {});
    GameServer::Server::Instance()->Cheat({GamePlayer::GameData::GetPlayer(),
                                           GameCatalog::Catalogs::Instance(),
                                           "setPlayerMmr",
                                           {std::to_string(trophies)}});
    // Returns as soon as the flight's popup is there, so the times in ExpectFlight count from
    // about the start of the flight.
    robot.Wait("PlanetTransitionPopup");
  }
  // Looks at three moments of the flight. For 8 seconds these are 0.5, still at the old planet,
  // then 7.8, already at the new one with the banner up, and 8.1, when the planet popup has taken
  // over.
  void ExpectFlight(const std::string& from, const std::string& to, const std::string& banner,
                    double seconds) {
    robot.Pass(0.5);
    EXPECT_LT(DistanceFromMiddle("Map" + from), 1);
    robot.Pass(seconds - 0.7);
    EXPECT_LT(DistanceFromMiddle("Map" + to), 1);
    robot.Expect("PlanetTransitionPopup", banner);
    robot.Expect("PlanetTransitionPopup/Name", to);
    robot.Pass(0.3);
    robot.Expect("PlanetInfoPopup/Name", to);
    // Measured again because the top popup is now a different one. The planet must not jump when
    // one popup hands over to the other.
    EXPECT_LT(DistanceFromMiddle("Map" + to), 1);
    // Leaves the menu free, so that a following SetTrophies can start its own flight.
    robot.Tap("PlanetInfoPopup/Close");
  }
};

TEST_F(PlanetChange, IsFlownUpAndDownAndEndsOnTheNewPlanet) {
  // 750 lies above the 700 of Rime, so the flight goes there directly from Tidewell. 310 is below
  // that but above the 300 of Saffron, which makes Saffron the way back.
  SetTrophies(750);
  ExpectFlight("Tidewell", "Rime", "New planet!", 8);
  SetTrophies(310);
  ExpectFlight("Rime", "Saffron", "Heading back", 7.2);
  EXPECT_EQ(Sent("/v1/cheat").size(), 2U);
}

TEST_F(PlanetChange, LeavesNoPopupBehindWhenAReloadCutsItShort) {
  SetTrophies(750);
  // SetTrophies has returned at the start of the flight, so the reload hits it in full motion.
  GameLogic::Instance()->Reload();
  robot.Wait("LoadingScreen");
  EXPECT_FALSE(ShowingAnyPopup());
}

class Profile : public MenuTest {};

TEST_F(Profile, SumsThePlayerUpAndCopiesTheId) {
  Player().GetPlayerStats().SetMaxMmr(412);
  Player().GetPlayerStats().GetMatchStats().SetMultiplayerWon(17);
  Player().GetPlayerStats().GetMatchStats().SetMultiplayerWonFullScore(6);
  // The numbers set above are in place before the popup opens. The model's level 0 is shown as
  // level 1, which is why the companions are compared with GetCompanion(0) below.
  Play(R"(tap ProfileButton
pass 0.3
expect PlayerProfilePopup/Player "Fake User"
expect PlayerProfilePopup/Player/Level 1
expect PlayerProfilePopup/PlanetName Tidewell
expect Record/Victories 17
expect Record/Sweeps 6
expect Record/Highest 412
expect Ships/Mothership/Range 2.4
expect PlayerProfilePopup/Average 3.4
tap CopyButton)");
  robot.Expect("Ships/Companions/Health", MainShips::GetCompanion(0).GetHealth().ToString());
  robot.Expect("Ships/Companions/Damage", MainShips::GetCompanion(0).GetAttackDamage().ToString());
  // Disabled cards don't count towards the total the player can collect.
  const auto cards = std::ranges::count_if(GameCatalog::Catalogs::Instance().GetCards().GetEntries(),
                                           [](const auto& card) { return card->Enabled(); });
  robot.Expect("Record/Cards", "8/" + std::to_string(cards));
  EXPECT_EQ(Robots::FindShown("PlayerProfilePopup/Deck/Card").size(), 8U);
  EXPECT_EQ(GetDevice().GetClipboard(), GamePlayer::GameData::GetId());

  // A player without cards has nothing to average, and must get 0 rather than the result of a
  // division by zero. The new popup opens over the first, so it is found as number 2.
  PlayerProfilePopup::Show(std::make_shared<GamePlayer::PlayerData>());
  Play("pass 0.3\nexpect PlayerProfilePopup#2/Average 0");
}

TEST_F(Profile, AFavoriteCardReplacesTheOneBefore) {
  Play("tap ProfileButton\npass 0.3");
  const auto popup = UIManager::Instance()->GetTopPopup().As<PlayerProfilePopup>();
  // Shows the deck's cards one after another without a pause. The last one, Torpedo, must be the
  // one that stays, with no earlier card left beside it.
  for (const auto& card : Player().GetDeck()->GetSelectedCards()) popup->ShowFavoriteCard(CardUIData(card));
  Play("pass 0.1\ntap Favorite/Card/Button\nexpect Favorite/Card/Name Torpedo");
  EXPECT_EQ(Robots::FindShown("PlayerProfilePopup/Favorite/Card").size(), 1U);
}

TEST_F(Profile, ATapFinishesOneShipOfALevelUpAndOnlyALaterOneClosesIt) {
  Cheat("setPlayerLevel", {"4"});
  // The tap comes while the mothership's values are still being presented, and must bring them to
  // their final state at once.
  Play(
      "wait PlayerLevelUpPopup\npass 0.35\nexpect PlayerLevelUpPopup/Level 5\ntap "
      "PlayerLevelUpPopup/Continue\npass 0.05");
  // Index 4 is the level shown as 5, and the bonus is its gain over index 3.
  const auto damage = MainShips::GetMothership(4).GetAttackDamage();
  robot.Expect("Mothership/Damage/Value", damage.ToString());
  robot.Expect("Mothership/Damage/Bonus",
               "+" + (damage - MainShips::GetMothership(3).GetAttackDamage()).ToString());
  // The first tap must not run on into the companions, whose turn comes next.
  EXPECT_TRUE(Robots::FindShown("Companions/Health").empty());

  // The second tap finishes the companions. The hint then has to be there already, as the wait
  // allows it 0 seconds.
  Play("pass 0.35\ntap PlayerLevelUpPopup/Continue\npass 1\nwait PlayerLevelUpPopup/Hint 0");
  robot.Expect("Companions/Health/Value", MainShips::GetCompanion(4).GetHealth().ToString());
  Play("tap PlayerLevelUpPopup/Continue\npass 0.2");
  // This extra tap falls while the popup is closing, and must not get through to the menu
  // underneath.
  TapTheMiddle();
  robot.WaitUntilGone("PlayerLevelUpPopup", 0.3);
  EXPECT_FALSE(ShowingAnyPopup()) << "One tap too many reached the planet below";
}

TEST_F(Profile, ANewPlanetFollowsANewLevelWithoutAGlimpseOfTheMenu) {
  Cheat("setPlayerLevel", {"1"});
  // Both changes are made before the level-up is over. The new planet has to wait until the player
  // has closed it.
  Cheat("setPlayerMmr", {"300"});
  ExpectNoFlashes();
  robot.Wait("PlayerLevelUpPopup/Hint");
  const auto healthAt = [](int level) { return MainShips::GetCompanion(level).GetHealth().ToInt(); };
  robot.Expect("Companions/Health/Bonus", "+" + std::to_string(healthAt(1) - healthAt(0)));
  // Just 0.05 seconds after the tap the flight must be on screen, which leaves no time for the
  // bare menu to show.
  Play("tap PlayerLevelUpPopup/Continue\npass 0.05");
  EXPECT_EQ(Robots::FindShown("PlanetTransitionPopup").size(), 1U);
}

TEST_F(Profile, ALevelUpWithoutAShipClosesAtOnce) {
  robot.Allow("CompanionShipFront");
  auto& catalogs = GameCatalog::Catalogs::Instance();
  // Gives the front companion's levels to the back one, so that no entry for the front one is left
  // to be found.
  for (const auto& level : catalogs.GetUnitsLevels().GetEntries())
    if (level->GetUnitId() == "CompanionShipFront")
      FillFromJson(R"({"UnitId": "CompanionShipBack"})", *level);
  GameCatalog::Catalogs::SetInstance(catalogs.shared_from_this());
  UIManager::Instance()->ShowPopup("PlayerLevelUpPopup");
  // No time passes between the call and this check, so the popup must close within ShowPopup
  // itself.
  EXPECT_FALSE(ShowingAnyPopup());
}

TEST_F(Profile, AReloadDuringALevelUpOpensNoPopup) {
  Cheat("setPlayerLevel", {"1"});
  Cheat("setPlayerMmr", {"300"});
  robot.Wait("PlayerLevelUpPopup");
  std::vector<std::string> shown;
  // Listening begins once the level-up is open, so what gets recorded is what opens after it. The
  // pending flight to the new planet must be dropped by the reload.
  const auto listening = UIManager::Instance()->onShowPopup.Subscribe(
      [&](UIManager&, const ShowPopupEventArgs& popup) { shown.push_back(popup.popupName); });
  Game::GameLogic::Instance()->Reload();
  WaitForMenu();
  // Comparing the whole list, not its size, makes a failure print the names of the popups.
  EXPECT_EQ(shown, std::vector<std::string>());
}

}  // namespace
