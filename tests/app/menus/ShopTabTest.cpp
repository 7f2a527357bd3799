/*
 * Plays a shopper through a robot that taps the running client, then compares what the screen
 * shows with the player's inventory. A test first calls EnterShop, which replaces the balances and
 * the daily offers and opens the tab; the row names, prices and sums in the tests rest on those
 * two offers. The helpers read prices, icons and scroll position from the shown nodes, while
 * balances and card parts come from the player's data. Several tests also look at whether a server
 * request is under way, which tells a purchase made at once from one that waits or is refused.
 */
#include "engine/registry/Json.h"
#include "menus/main/MenuUtils.h"
#include "menus/shop/ShopCardUI.h"
#include "server/account/Settings.h"
#include "tests/app/MenuTest.h"
#include "tests/foundation/sound/FindSounds.h"
#include "tools/robot/Sight.h"
#include "ui/common/cards/CardUtils.h"

using namespace GantryEngine;
using namespace Robots;

namespace {

class ShopTabTest : public MenuTest {
protected:
  using Offer = std::shared_ptr<GameShop::ShopCardData>;

  /// Opens the shop with so much gold and gems. It offers an owned card for gold and a new one for gems.
  void EnterShop(int gold, int gems) {
    Player().GetInventory().GetGold().Set(gold);
    Player().GetInventory().GetGems().Set(gems);
    Game::TopBar::GetMainTopBar()->UpdateResources();
    // The numbers give stock, first price and the rise per sale: Card_Swift costs 100, 120 and 140
    // for its three pieces, Card_Narwhal 30 and then 40. Balances and offers must be set before
    // the tap, so that the tab opens on them.
    SetOffers({std::make_shared<GameShop::ShopCardData>("a", "Card_Swift", 3, 3, 100, 20, "GOLD"),
               std::make_shared<GameShop::ShopCardData>("b", "Card_Narwhal", 2, 2, 30, 10, "GEMS")});
    robot.Tap("ShopButton");
    robot.Pass(0.6);
  }
  static GameShop::ShopCardsData& Offers() { return Player().GetDynamicShop().GetShopCards(); }
  static void SetOffers(std::vector<Offer> offers) {
    // The current expiration time is passed back in, so replacing the offers does not change when
    // they run out.
    Offers().RefreshCards({std::move(offers), Offers().GetExpirationServerTime()});
  }
  static int Parts(const char* card) { return Player().GetInventory().GetCardParts().GetAmount(card); }
  static bool ShownTooDear(const std::string& name) {
    return FindShown(name + "/Price/Amount").at(0)->GetComponent<Text>()->GetColor() ==
           Game::Prices::TOO_DEAR;
  }
  /// The icons beside an offer's price.
  static std::string CurrencyOf(const std::string& offer) {
    // Sprite names are joined without a gap, so an offer that showed both icons would read
    // "GoldGem" and fail the comparison with a single name.
    std::string icons;
    for (const char* icon : {"/Price/Icon", "/Price/Gems"})
      for (const auto& node : FindShown(offer + icon))
        icons += node->GetComponent<Image>()->GetSprite()->ToString();
    return icons;
  }
  /// The price that is shown on or below a node.
  static int PriceOf(const std::string& name) {
    return std::stoi(ReadTexts(*FindShown(name + "/Price").at(0)).at(0));
  }
  static float ScrollPosition() {
    return FindShown("ShopTab/List/Content").at(0)->GetTransform().GetLocalPosition().y;
  }

  void ExpectRefusal(const std::string& title) {
    // This must come before the wait for the popup: a refusal is made without asking the server,
    // and a request could have ended unseen by the time the popup is up.
    EXPECT_TRUE(ServerIdle());
    robot.Wait("MessagePopup");
    robot.Pass(0.3);
    robot.Expect("MessagePopup", title);
    robot.Tap("MessagePopup/BtnOk");
    robot.WaitUntilGone("MessagePopup");
  }
};

TEST_F(ShopTabTest, SellsPartsOfAnOwnedCardAtOnceAndEverDearer) {
  EnterShop(1000, 0);
  const auto row = FindShown("ShopCard#1").at(0);
  robot.Tap("ShopCard#1/Buy");
  EXPECT_EQ(FindSounds("Purchase").size(), 1U);
  // Both halves must be false: the request is still under way, and no popup blocks the shop
  // meanwhile. The new price and stock are therefore expected before the server has answered.
  EXPECT_FALSE(ServerIdle() || ShowingAnyPopup());
  robot.Expect("ShopCard#1", "120");
  robot.Expect("ShopCard#1", "2 left");
  ExpectCounters();

  Play("tap ShopCard#1/Buy \n tap ShopCard#1/Buy");
  WaitForServer();
  // Three sales at rising prices take 360 and leave 640.
  EXPECT_EQ(Gold(), 1000 - 100 - 120 - 140);
  EXPECT_EQ(Parts("Card_Swift"), 3);
  EXPECT_TRUE(FindShown("ShopCard#1/Buy").empty());

  Play("tap HomeButton \n pass 0.6 \n tap ShopButton \n pass 0.6");
  // The same node comes back after a visit to the home tab, so the row was kept and not built
  // anew.
  EXPECT_EQ(FindShown("ShopCard#1").at(0), row);
}

TEST_F(ShopTabTest, ANewCardWaitsForTheServer) {
  EnterShop(0, 35);
  // 35 gems cover the first price of 30. After the purchase 5 are left against a next price of 40,
  // so the same row must turn to the warning colour.
  EXPECT_FALSE(ShownTooDear("ShopCard#2"));
  EXPECT_EQ(CurrencyOf("ShopCard#1") + " " + CurrencyOf("ShopCard#2"), "Gold Gem");
  Play("tap ShopCard#2/Info \n pass 0.4 \n expect Sheet/Name Narwhal \n back \n gone CardInfoPopup");
  robot.Tap("ShopCard#2/Buy");
  robot.Wait("WaitingServerPopup");
  robot.WaitUntilGone("WaitingServerPopup");
  EXPECT_NE(Game::CardUtils::GetOwnedCardData("Card_Narwhal"), nullptr);
  EXPECT_EQ(Gems(), 5);
  EXPECT_TRUE(ShownTooDear("ShopCard#2"));
  ExpectCounters();
}

TEST_F(ShopTabTest, ExactlyEnoughIsEnoughAndAnOfferSellsOnAfterItsNewCard) {
  EnterShop(100, 70);
  Play("tap ShopCard#1/Buy \n tap ShopCard#2/Buy \n wait WaitingServerPopup \n gone WaitingServerPopup");
  // Both balances match the first prices to the last coin or leave a known rest: 100 - 100 = 0
  // gold and 70 - 30 = 40 gems.
  EXPECT_EQ(std::pair(Gold(), Gems()), std::pair(0, 40));
  // The card is owned by now, so this second sale needs no waiting popup, and its price of 40 is
  // gone from the balance right after the tap.
  robot.Tap("ShopCard#2/Buy");
  EXPECT_EQ(Gems(), 0);
  EXPECT_EQ(Parts("Card_Narwhal"), 2);

  Player().GetInventory().GetGems().Set(30);
  Play("tap BuyGoldButton \n pass 1.1 \n tap ShopGold#1/Button \n tap ShopGoldInfoPopup/BuyButton \n pass 5");
  EXPECT_EQ(std::pair(Gold(), Gems()), std::pair(500, 0));
}

TEST_F(ShopTabTest, SellsGemsGoldAndACourier) {
  EnterShop(0, 0);
  Play("tap BuyGemsButton \n pass 1.1 \n tap ShopGems#1/Button \n wait FloatingMessage \n pass 0.3");
  robot.Expect("FloatingMessage", "You got 80 gems!");
  robot.Pass(4);
  EXPECT_EQ(Gems(), 80);
  ExpectCounters();

  Play("tap BuyGoldButton \n pass 1.1 \n tap ShopGold#1/Button \n tap ShopGoldInfoPopup/BuyButton \n pass 5");
  // The pack brings 500 gold for 30 gems, so 80 gems become 50.
  EXPECT_EQ(std::pair(Gold(), Gems()), std::pair(500, 50));
  ExpectCounters();

  Play("tap HomeButton \n pass 0.6 \n tap ShopButton \n pass 0.6");
  // The price is read from the screen and not written here, so the test holds for other chest
  // prices up to the 50 gems left.
  const int price = PriceOf("ShopChest#1");
  Play("tap ShopChest#1/Button \n wait ChestInfoPopup/BuyButton");
  EXPECT_EQ(PriceOf("ChestInfoPopup/BuyButton"), price);
  robot.Tap("ChestInfoPopup/BuyButton");
  EXPECT_EQ(FindSounds("Purchase").size(), 1U);
  CollectRewards();
  EXPECT_EQ(Gems(), 50 - price);
  EXPECT_GT(Gold(), 500);
  EXPECT_GT(Player().GetInventory().GetCardParts().GetAllAmounts(), 0);
  EXPECT_FALSE(ShowingAnyPopup());
  ExpectCounters();
}

TEST_F(ShopTabTest, RefusesWhatThePlayerCannotPay) {
  // One short of each first price, 100 gold and 30 gems, which pins down the edge of the
  // comparison.
  EnterShop(99, 29);
  for (const char* offer : {"ShopCard#1", "ShopCard#2", "ShopChest#1"})
    EXPECT_TRUE(ShownTooDear(offer)) << offer;
  robot.Tap("ShopCard#1/Buy");
  ExpectRefusal("Need more gold");
  robot.Tap("ShopCard#2/Buy");
  ExpectRefusal("Need more gems");
  Play("tap ShopChest#1/Button \n tap ChestInfoPopup/BuyButton");
  ExpectRefusal("Need more gems");
  // The refused chest purchase leaves ChestInfoPopup open beneath the message, so it has to be
  // closed before the tab can be used again.
  Play("back \n gone ChestInfoPopup \n tap BuyGoldButton \n pass 1.1");
  Play("tap ShopGold#1/Button \n tap ShopGoldInfoPopup/BuyButton");
  ExpectRefusal("Need more gems");
  EXPECT_EQ(std::pair(Gold(), Gems()), std::pair(99, 29));
}

TEST_F(ShopTabTest, RenewsExpiredOffersAndLeavesOutUnknownCards) {
  EnterShop(1000, 0);
  const auto settings = GameSettings::Settings::Instance();
  // A time of 1 lies far in the past, so the offers count as expired: the tap must cost nothing,
  // and new offers must arrive.
  Offers().CheatSetExpirationTime(1);
  robot.Tap("ShopCard#1/Buy");
  EXPECT_EQ(Gold(), 1000);
  robot.WaitUntil([&] { return settings->NewShopCardsAvailable(); }, "new offers");
  robot.Pass(0.1);
  EXPECT_EQ(FindShown("ShopCard").size(), 3);

  // 100,000 seconds are one day and 13,600 seconds, which the timer below shows as "1d 3h".
  Offers().CheatSetExpirationTime(Game::GetServerNow() + 100'000);
  robot.Allow("unknown card Card_Kraken");
  // The unknown card comes first, so leaving it out must not stop the known one after it from
  // getting its row.
  SetOffers({std::make_shared<GameShop::ShopCardData>("k", "Card_Kraken", 1, 1, 1, 1, "GOLD"),
             Offers().GetCards()[0]});
  Play("tap HomeButton \n pass 0.6 \n tap ShopButton \n pass 0.6");
  EXPECT_EQ(FindShown("ShopCard").size(), 1);
  robot.Expect("DailyCards/Timer", "1d 3h");
  EXPECT_FALSE(settings->NewShopCardsAvailable());
}

TEST_F(ShopTabTest, HidesTheHeadingOfAGroupWithoutItems) {
  // Changing the type takes the gem packs out of their group; it has to happen before the shop
  // opens and lists its items.
  for (const auto& item : GameCatalog::Catalogs::Instance().GetShopItems().GetEntries())
    if (item->GetItemType() == "GEMS") FillFromJson(R"({"ItemType": ""})", *item);
  EnterShop(0, 0);
  EXPECT_TRUE(FindShown("GemPacks").empty());
  EXPECT_EQ(FindShown("GoldPacks").size(), 1);
}

TEST_F(ShopTabTest, ADragAndTheWheelTakeOverFromTheScrollAnimation) {
  EnterShop(0, 0);
  const float top = ScrollPosition();
  robot.Tap("BuyGoldButton");
  robot.Press("ShopTab/List");
  robot.MoveTo({0.5F, 0.53F});
  const float held = ScrollPosition();
  EXPECT_GT(held, top);
  // With the finger held still, a second is enough for a surviving animation to carry the list
  // away from here.
  robot.Pass(1);
  EXPECT_NEAR(ScrollPosition(), held, 1);
  robot.Release();

  robot.Tap("BuyGoldButton");
  robot.Pass(0.1);
  // Taken in the middle of the animation. One notch of the wheel moves the list back by 100 from
  // this point, and it must stay there.
  const float passed = ScrollPosition();
  TurnWheel(1);
  robot.Pass(1);
  EXPECT_NEAR(ScrollPosition(), passed - 100, 1);
}

TEST_F(ShopTabTest, SurvivesAReloadUnderEachRequest) {
  robot.Allow("Could not buy shop item");
  for (const std::string steps :
       {"tap ShopCard#1/Buy", "tap ShopCard#2/Buy", "tap ShopChest#1/Button \n tap ChestInfoPopup/BuyButton",
        "tap BuyGemsButton \n pass 1.1 \n tap ShopGems#1/Button",
        "tap BuyGoldButton \n pass 1.1 \n tap ShopGold#1/Button \n tap BuyButton", ""}) {
    SCOPED_TRACE(steps);
    EnterShop(1000, 1000);
    // The empty entry stands for no tap at all: the expired offers make the client send a request
    // by itself.
    if (steps.empty()) Offers().CheatSetExpirationTime(1);
    Play(steps);
    robot.WaitUntil([] { return !ServerIdle(); }, "the request");
    // Taken before the reload, because this handle turns false once the old menu is gone, and that
    // is what the wait below looks for.
    const auto screen = Screen();
    Game::GameLogic::Instance()->Reload();
    robot.WaitUntil([&] { return !screen; }, "the menu to close");
    WaitForMenu();
    EXPECT_FALSE(ShowingAnyPopup());
    ExpectCounters();
  }
}

}  // namespace
