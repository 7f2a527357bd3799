/*
 * Drives the popup that describes a chest and the popup that hands out its contents, through a
 * robot that taps, lets time pass and reads what is shown. The fixture's helpers build chests and
 * rewards and bring up either popup, and the tests compare texts, pictures and sounds with the
 * catalogs and the player. The length of each pause decides whether an animation is caught midway,
 * cut short or finished. Rewards go to the player before they are shown, so the counters can be
 * checked against the player afterwards.
 */
#include "menus/rewards/ChestInfoPopup.h"
#include "menus/rewards/ChestRewardPopup.h"
#include "server/account/Settings.h"
#include "tests/app/MenuTest.h"
#include "tests/foundation/sound/FindSounds.h"
#include "tests/model/ShippedCatalogs.h"
#include "tools/robot/Sight.h"

using namespace GantryEngine;
using namespace Robots;

namespace {

class ChestPopupsTest : public MenuTest {
protected:
  using Texts = std::vector<std::string>;

  void SetUp() override {
    MenuTest::SetUp();
    InstallOnlineCatalogs();
  }

  static auto Chest(const char* id) { return GameCatalog::Catalogs::Instance().GetChests().FindById(id); }
  static auto Currency(const char* type, int amount) {
    return std::make_shared<GamePlayer::RewardData>(type, amount);
  }
  // With isNew the reward also carries the card itself, and the popup then marks it as New;
  // otherwise that pointer is null.
  static auto Parts(const char* card, int amount, bool isNew = false) {
    const auto unlocked = isNew ? std::make_shared<GamePlayer::CardData>(99, card, 0) : nullptr;
    return std::make_shared<GamePlayer::RewardData>("CARD_PARTS", card, amount, unlocked);
  }
  /// The name of the picture that is shown on or below a node.
  static std::string PictureOf(const std::string& name) {
    return FindShown(name).at(0)->GetComponentBelow<RawImage>()->GetTexture()->ToString();
  }

  void ShowInfo(Game::ChestInfoPopupParameters parameters) {
    Solvane::UIManager::Instance()->ShowPopup<Game::ChestInfoPopup>("ChestInfoPopup", parameters);
    robot.Pass(0.3);
  }
  void CloseInfo() { Play("back \n gone ChestInfoPopup"); }
  /// Gives the player rewards and shows them, up to the moment when the chest has arrived.
  void Open(const char* chest, const GamePlayer::Rewards& rewards) {
    // The popup counts up to what the player already has, so the rewards go in first: with 1000
    // gold and a reward of 50, the bar runs from 1000 to 1050.
    Player().ApplyRewards(rewards);
    Game::ChestRewardPopup::Show(Chest(chest), rewards);
    robot.Pass(1.2);
  }
  // After a short pause the next tap cuts the running animation short; after a long one it meets a
  // finished card.
  void TapAndPass(double seconds) {
    robot.Tap("ChestRewardPopup");
    robot.Pass(seconds);
  }
};

TEST_F(ChestPopupsTest, InfoOffersTheActionOfEachState) {
  using State = Game::ChestUI::State;
  struct Case {
    State state;
    bool locked, shop;
    std::string button, price;
  };
  const std::int64_t now = GameServer::Server::Instance()->GetServerTime().GetNow();
  // The prices fit one gem for each ten minutes begun: three hours give 18, and 1000 seconds give
  // 1.67, so 2. An empty price is not checked.
  const Case cases[] = {{State::Closed, false, false, "StartUnlockButton", ""},
                        {State::Closed, true, false, "OpenLockedButton", "18"},
                        {State::Opening, true, false, "OpenNowButton", "2"},
                        {State::Available, false, true, "BuyButton", "40"}};
  for (const Case& shown : cases) {
    SCOPED_TRACE(shown.button);
    const bool opening = shown.state == State::Opening;
    int clicks = 0;
    Game::ChestInfoPopupParameters parameters;
    parameters.chestDefinition = Chest("courier_Parcel");
    // A chest on sale lies in no slot yet, so it goes without chest data.
    if (!shown.shop)
      parameters.chestData = std::make_shared<GamePlayer::ChestData>(
          1, "courier_Parcel", 0, opening ? now : 0, opening ? now + 1000 : 0, 2);
    parameters.state = shown.state;
    parameters.slotIndex = 2;
    parameters.lockedByOther = shown.locked;
    parameters.buyFromShop = shown.shop;
    parameters.shopGemsPrice = 40;
    // The callback refers to a counter of this round, so the popup must be gone before the round
    // ends; CloseInfo waits for that.
    parameters.onActionClicked = [&] { ++clicks; };
    ShowInfo(parameters);

    // Comparing addresses works because both loops hand out references into the same array; a copy
    // would match nothing.
    for (const Case& other : cases) EXPECT_EQ(Shown("ChestInfoPopup/" + other.button), &other == &shown);
    EXPECT_EQ(Shown("Pointers/Slot2"), !shown.shop);
    EXPECT_FALSE(Shown("Pointers/Slot0"));
    if (!shown.price.empty()) robot.Expect(shown.button, shown.price);
    robot.Tap(shown.button);
    EXPECT_EQ(clicks, 1);
    CloseInfo();
  }
}

TEST_F(ChestPopupsTest, InfoListsWhatAChestHolds) {
  const auto& catalogs = GameCatalog::Catalogs::Instance();
  const auto vault = catalogs.GetChestsChances().FindChancesByChestTypeAndMapNumber("courier_Vault", 1);
  // The tolerance is written into the catalog's own entry before the popup opens, so the popup and
  // the getters below work from the same range.
  FillFromJson(R"({"GoldTolerance": 30})", *vault);
  Game::ChestInfoPopupParameters parameters;
  parameters.chestDefinition = Chest("courier_Vault");
  // Map numbers count from zero, so map 1 is shown as planet 2.
  parameters.planetDefinition = catalogs.GetMaps().FindByMapNumber(1);
  ShowInfo(parameters);
  robot.Expect("Facts", "Found on planet 2");
  robot.Expect("Facts/Gold",
               std::to_string(vault->GetMinGold()) + " - " + std::to_string(vault->GetMaxGold()));
  robot.Expect("RarityCount#3", "X" + std::to_string(vault->GetMinEpic()));
  CloseInfo();

  // The tutorial's chests have fixed contents: here, common cards only.
  const auto step = catalogs.GetTutorialProgress().GetEntries().front();
  FillFromJson(R"({"Cards": "Card_Pincer:2,Card_Needle:2", "RandomEpic": 0})", *step);
  parameters.chestDefinition = Chest(step->GetChestId().c_str());
  ShowInfo(parameters);
  robot.Expect("Facts/Gold", std::to_string(step->GetGold()));
  robot.Expect("Facts/Cards", "X" + std::to_string(step->GetChances()->GetMinCards()));
  // A rarity that the chest cannot hold gets no counter at all, not one that says zero.
  EXPECT_EQ(FindShown("RarityCount").size(), 1);
  CloseInfo();

  robot.Allow("Missing chest model");
  // The definition from the step before is still set, but the chest data goes first: its unknown
  // id leaves a plain header and no facts.
  parameters.chestData = std::make_shared<GamePlayer::ChestData>(1, "courier_Kraken", 7, 0);
  ShowInfo(parameters);
  robot.Expect("ChestInfoPopup/Header", "Courier");
  EXPECT_FALSE(Shown("Facts/Gold") || Shown("Facts/Cards") || Shown("ChestInfoPopup/Details"));
}

TEST_F(ChestPopupsTest, RewardsComeOneByOneAndTapsCutThemShort) {
  // Both rewards for Card_Narwhal are merged into one card with the amount 2. Six rewards thus
  // make five cards, and four are left after the first.
  Open("courier_Cargo", {Currency("GOLD", 50), Parts("Card_Narwhal", 1, true), Parts("Card_Swift", 1),
                         Parts("Card_Narwhal", 1), Currency("GEMS", 3), Parts("Card_Barge", 1)});
  robot.Wait("RewardCard");
  robot.Pass(0.55);
  EXPECT_EQ(FindSounds("Reward").size(), 1U);
  // The bar writes its number without a thousands separator, at which stoi would stop reading.
  const int counted = std::stoi(ReadTexts(*FindShown("RewardCard/Bar").at(0)).at(0));
  EXPECT_TRUE(counted > 1000 && counted < 1050) << counted;
  robot.Pass(5);
  Play(
      "expect RewardCard/Bar 1050 \n expect RewardCard/Amount +50 \n expect Stage/Info Gold \n expect "
      "Stage/Left 4");
  EXPECT_EQ(PictureOf("RewardCard/Face"), "gold");
  EXPECT_TRUE(Shown("RewardCard/Bar/Gold") && !Shown("RewardCard/Bar/Gems"));

  // The first tap brings the next card and the second, a tenth of a second later, finishes it, so
  // 0.4 seconds are enough to read the final values.
  TapAndPass(0.1);
  TapAndPass(0.4);
  Play("expect RewardCard/Bar 2/2 \n expect Stage/Info Narwhal \n expect Stage/Info Epic");
  robot.Expect("RewardCard/Amount", "2");
  EXPECT_TRUE(Shown("RewardCard/New") && Shown("RewardCard/Upgrade"));
  EXPECT_TRUE(GameSettings::Settings::Instance()->IsUnlockedCard("Card_Narwhal"));

  TapAndPass(2);
  robot.Expect("RewardCard/Bar", "1/2");
  EXPECT_FALSE(Shown("RewardCard/New") || Shown("RewardCard/Upgrade"));

  TapAndPass(2);
  TapAndPass(2);
  TapAndPass(0.05);
  TapAndPass(0.15);
  // The first row holds the gold, two Narwhals and one Swift; the second holds the gems and one
  // Barge.
  EXPECT_EQ(ReadTexts(*FindShown("Rows/First").at(0)), (Texts{"+50", "X", "2", "X", "1"}));
  EXPECT_EQ(ReadTexts(*FindShown("Rows/Second").at(0)), (Texts{"+3", "X", "1"}));
  EXPECT_EQ(PictureOf("Rows/First") + " " + PictureOf("Rows/Second"), "gold gems");
  // The player owns 1050 by now, but the counter behind the popup waits for the gain to arrive.
  robot.Expect("MainScreen/BuyGoldButton", "1,000");
  robot.Pass(0.5);
  TapAndPass(0.2);
  TapTheMiddle();
  robot.Pass(0.4);
  TapTheMiddle();
  robot.Pass(0.3);
  EXPECT_FALSE(ShowingAnyPopup()) << "One tap too many reached the planet below";
  ExpectCounters();
}

TEST_F(ChestPopupsTest, RewardsEndWhateverIsMissing) {
  Open("courier_Free", {});
  CollectRewards();

  robot.Allow("Missing chest model");
  // Both reports must be allowed before Open, which applies the rewards and shows the chest.
  robot.Allow("Received card parts for a no");
  Open("courier_Kraken", {Parts("Card_Kraken", 1), Currency("PEARLS", 1), Currency("GOLD", 5)});
  CollectRewards();
  ExpectCounters();

  // The reload comes while the chest is still on show, and must take the popup down without a tap.
  Open("courier_Vault", {Currency("GOLD", 5)});
  Game::GameLogic::Instance()->Reload();
  robot.WaitUntilGone("ChestRewardPopup");
  WaitForMenu();
}

}  // namespace
