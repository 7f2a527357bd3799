// The deck tab and the card popups, under the robot's finger.

#include <nlohmann/json.hpp>

#include "battle/session/BattleLogic.h"
#include "engine/registry/Json.h"
#include "engine/resources/Resources.h"
#include "engine/resources/TextResource.h"
#include "engine/scene/Scenes.h"
#include "menus/cards/CardInfoPopup.h"
#include "menus/cards/CardInfoPreview.h"
#include "menus/rewards/ChestRewardPopup.h"
#include "server/account/Settings.h"
#include "tests/app/MenuTest.h"
#include "tests/foundation/sound/FindSounds.h"
#include "tools/robot/Sight.h"

namespace Game {
namespace {

class Cards : public MenuTest {
protected:
  using Texts = std::vector<std::string>;

  void SetUp() override {
    MenuTest::SetUp();
    robot.Tap("DeckButton");
    robot.Pass(0.4);
  }

  static Texts Deck() { return Player().GetDeck()->GetSelectedCardsTypes(); }
  static Ref<CardInfoPreview> Viewer() {
    return GetScenes().FindNode("Viewer")->GetComponent<CardInfoPreview>();
  }
  static std::string PreviewState() {
    return std::string(Viewer()->GetNode().GetComponentBelow<Animable>()->GetAnimator()->GetCurrentState());
  }

  void Give(const Texts& types) {
    for (const std::string& type : types) Cheat("addCard", {type});
  }
  void OpenInfo(const std::string& card, const std::string& button = "SelectedInfoButton") {
    robot.Tap(card);
    robot.Tap(button);
    robot.Wait("CardInfoPopup");
    robot.Pass(0.1);
  }
  /// The names in a list's only visible row of cards, from left to right.
  static Texts ReadRow(const std::string& list) {
    auto labels = Robots::FindShown(list + "/Name");
    std::ranges::sort(labels, {}, [](const auto& label) { return label->GetTransform().GetPosition().x; });
    Texts names;
    for (const auto& label : labels) names.push_back(Robots::ReadTexts(*label).at(0));
    return names;
  }
  /// Taps the parts bar below a card, whatever takes the touch there.
  void TapPartsOf(const std::string& card) {
    const auto bar = Robots::FindShown(card + "/Parts").at(0);
    const auto camera = bar->GetComponentInParents<Canvas>()->GetCamera();
    const Vector3 pixel = camera->WorldToScreen(bar->GetTransform().GetPosition());
    robot.PressAt({pixel.x, pixel.y});
    robot.Release();
  }
  void BeginSwap() {
    robot.Tap("OwnedCards/Card");
    robot.Tap("SelectedUseButton");
    robot.Pass(0.35);
    robot.Expect("Swap", "Tap the card to replace");
  }
  void FinishLevelUp() {
    robot.Wait("CardLevelUpPopup/Hint");
    robot.Tap("Continue");
    robot.WaitUntilGone("CardLevelUpPopup");
  }
};

TEST_F(Cards, APreviewTurnsWithTheFingerAndAttacksAtATap) {
  OpenInfo("DeckCards/Card#5");
  EXPECT_EQ(PreviewState(), "Spawn");
  const auto yaw = [] { return GetScenes().FindNode("Turntable")->GetTransform().GetLocalRotation(); };
  const Quaternion start = yaw();
  robot.Drag("Stage/Preview", {0.6F, 0.75F});
  const Quaternion released = yaw();
  EXPECT_GT(Quaternion::Angle(start, released), 10);
  robot.Pass(0.4);
  const Quaternion rested = yaw();
  EXPECT_GT(Quaternion::Angle(released, rested), 1);
  robot.Pass(0.2);
  EXPECT_EQ(rested, yaw());
  EXPECT_EQ(PreviewState(), "Idle");

  robot.Tap("Stage/Preview");
  robot.Pass(0.1);
  EXPECT_EQ(PreviewState(), "Attack");
  robot.Pass(3.6);
  EXPECT_EQ(PreviewState(), "Idle");
  robot.Pass(0.6);
  EXPECT_EQ(PreviewState(), "ShowOff");
}

TEST_F(Cards, EveryCardHasAPreviewThatAnswersATap) {
  for (const auto& card : GameCatalog::Catalogs::Instance().GetCards().GetEntries()) {
    SCOPED_TRACE(card->GetId());
    CardInfoPopup::Show(*card, *card->GetLevelDefinition(0), CardButtonType::None);
    robot.Pass(0.05);
    ASSERT_TRUE(Viewer()->HasCardPreview());
    EXPECT_EQ(PreviewState(), "Spawn");
    Viewer()->GetCardPreview()->Clicked();
    robot.Pass(0.15);
    EXPECT_NE(PreviewState(), "Spawn");
    for (const char* absent : {"Front/TopBar", "UpgradeButton", "UpgradeLockedButton", "UseButton"})
      EXPECT_FALSE(Shown(absent)) << absent;
    robot.Tap("OkButton");
    EXPECT_FALSE(ShowingAnyPopup());
  }
}

TEST_F(Cards, TheInfoPopupExplainsACardAndWhatItsUpgradeLacks) {
  OpenInfo("DeckCards/Card");
  robot.Expect("Tags/Units", "2");
  const Transform& card = Robots::FindShown("Header/Card").at(0)->GetTransform();
  const Vector3 scale = card.GetLocalScale();
  robot.Tap("Header/Card/Button");
  EXPECT_EQ(card.GetLocalScale(), scale);
  robot.Press("Chips/Chip#2");
  robot.Pass(0.3);
  robot.Expect("Categories/Tooltip", "Marksman");
  EXPECT_EQ(Robots::FindShown("Entries/Plate").size(), 1U);
  EXPECT_TRUE(Shown("Arrow2") && !Shown("Arrow1"));
  robot.Release();
  EXPECT_FALSE(Shown("Categories/Tooltip"));
  robot.Tap("StatsButton");
  robot.Expect("Pages/Stats", "Attacks every");
  robot.Tap("UpgradeLockedButton");
  robot.Expect("FloatingMessage", "Card parts still missing: 2");
  robot.Back();
  robot.WaitUntilGone("FloatingMessage");

  Cheat("setCardParts", {"Card_Pincer", "2"});
  Cheat("setPlayerGold", {"19"});
  robot.Tap("SelectedUpgradeButton");
  robot.Tap("UpgradeButton");
  robot.Tap("BtnOk");
  EXPECT_EQ(Player().GetDeck()->GetCardLevelFromCardType("Card_Pincer"), 0);
  robot.Tap("Front/CloseButton");

  Cheat("setCardLevel", {"1", "7"});
  robot.Tap("SelectedInfoButton");
  robot.Expect("UpgradeLockedButton", "Max level");
  robot.Tap("UpgradeLockedButton");
  EXPECT_FALSE(Shown("FloatingMessage"));
}

TEST_F(Cards, TheBarAboveACardSellsNothingAndItsSettingsReachTheWholeMenu) {
  Cheat("setCardLevel", {"1", "6"});
  Cheat("setCardLevel", {"2", "7"});
  OpenInfo("DeckCards/Card");
  EXPECT_TRUE(Shown("Front/TopBar/BuyGoldButton"));
  EXPECT_FALSE(Shown("Front/TopBar/Plus"));
  const auto expectPrice = [this] {
    const auto card = GameCatalog::Catalogs::Instance().GetCards().FindById("Card_Pincer");
    const std::string price = LocalizationUtils::FormatNumber(CardUtils::GetUpgradeCostGold(*card));
    ASSERT_GT(price.size(), 4U) << "no separator";
    robot.Expect("UpgradeLockedButton", price);
  };
  expectPrice();
  Play(
      "tap Front/SettingsButton\ntap LanguageButton\ntap Languages/LanguageButton#2\n"
      "tap MessagePopup/Yes\ngone MessagePopup\nback\ngone LanguageSelectorPopup\nback\ngone SettingsPopup");
  expectPrice();
  robot.Back();
  robot.WaitUntilGone("CardInfoPopup");
  robot.Expect("DeckCards/Card#2/Parts", "Máx.");
}

TEST_F(Cards, UpgradesOfANewCardLeadToTheNextPlayerLevel) {
  Give({"Card_Urchin"});
  Cheat("setCardParts", {"Card_Urchin", "6"});
  Cheat("setPlayerXp", {"10"});
  OpenInfo("OwnedCards/Card", "SelectedUpgradeButton");
  robot.Expect("Summary/Experience", "4");
  robot.Tap("UpgradeButton");
  EXPECT_FALSE(Shown("CardInfoPopup"));
  EXPECT_EQ(Gold(), 980);
  robot.Expect("CardLevelUpPopup", "2/2");
  FinishLevelUp();
  robot.Pass(3);
  robot.Expect("MainScreen/TopBar", "14 / 20");
  ExpectCounters();
  robot.Expect("OwnedCards/Card", "Lv 2");
  robot.Expect("OwnedCards/Card", "4/4");

  robot.Tap("SelectedUpgradeButton");
  robot.Tap("UpgradeButton");
  robot.Pass(0.4);
  const auto parts = Robots::FindShown("CardLevelUpPopup/Parts").at(0)->GetComponentBelow<Text>();
  for (int skipped = 0; skipped < 2; ++skipped) {
    robot.Tap("Continue");
    robot.Pass(0.1);
  }
  EXPECT_EQ(Robots::FindShown("CardLevelUpPopup/Bonus").size(),
            Robots::FindShown("CardLevelUpStatsItem").size());
  EXPECT_EQ(parts->GetText(), "0/4");
  EXPECT_FALSE(Shown("CardLevelUpPopup/Parts")) << "The drained bar has left";
  robot.Expect("CardLevelUpPopup", "Health");
  EXPECT_EQ(Player().GetProgress().GetLevel(), 1);
  FinishLevelUp();
  robot.Wait("PlayerLevelUpPopup");
}

TEST_F(Cards, ExactlyEnoughPaysAnUpgradeWhichShowsTheNewValues) {
  Cheat("setCardParts", {"Card_Pincer", "2"});
  Cheat("setPlayerGold", {"20"});
  const auto unit = GameCatalog::Catalogs::Instance().GetCards().FindById("Card_Pincer")->GetUnitDefinition();
  const auto healthAt = [&](int level) { return unit->GetLevelDefinition(level)->GetHealth(); };
  const std::string gain = "+" + (healthAt(1) - healthAt(0)).ToString();
  Play(R"(
    tap DeckCards/Card
    expect SelectedUpgradeButton 20
    tap SelectedUpgradeButton
    wait CardInfoPopup
    expect UpgradeButton 20
  )");
  robot.Expect("Pages/Summary", gain);
  robot.Tap("UpgradeButton");
  EXPECT_EQ(FindSounds("Reward").size(), 1U);
  robot.Wait("CardLevelUpPopup/Hint");
  EXPECT_EQ(Gold(), 0);
  robot.Expect("CardLevelUpPopup", healthAt(1).ToString());
  robot.Expect("CardLevelUpPopup", gain);
}

TEST_F(Cards, AHeldCardShowsItsStatsUntilTheListMoves) {
  robot.Press("DeckCards/Card#6");
  robot.Pass(1.3);
  EXPECT_TRUE(Shown("StatsTooltip"));
  robot.MoveTo({0.5F, 0.8F});
  EXPECT_FALSE(Shown("StatsTooltip"));
  robot.Release();
}

TEST_F(Cards, ASwapPutsTheCardIntoTheTappedSlot) {
  Give({"Card_Narwhal", "Card_Urchin", "Card_Tailwind"});
  GameSettings::Settings::Instance()->AddUnlockedCard("Card_Tailwind");
  Screen()->Refresh();
  robot.Expect("Average", "3.4");
  EXPECT_EQ(Robots::FindShown("OwnedCards/New").size(), 1U);
  TapPartsOf("OwnedCards/Card#3");
  EXPECT_FALSE(Shown("OwnedCards/New"));
  robot.Tap("SelectedInfoButton");
  robot.Tap("UseButton");
  robot.Pass(0.35);
  EXPECT_FALSE(Shown("SelectedUseButton"));
  TapPartsOf("DeckCards/Card#5");
  robot.Pass(0.4);
  EXPECT_EQ(Deck(), (Texts{"Card_Pincer", "Card_Needle", "Card_Swift", "Card_Shoal", "Card_Tailwind",
                           "Card_Lighthouse", "Card_Cannonball", "Card_Torpedo"}));
  robot.Expect("DeckCards/Card#5", "Tailwind");
  robot.Expect("Average", "3");
  EXPECT_EQ(ReadRow("OwnedCards"), (Texts{"Urchin", "Barge", "Narwhal"}));
  robot.Tap("DeckCards/Card#5");
  EXPECT_FALSE(Shown("SelectedUseButton"));
}

TEST_F(Cards, TheListsAreOrderedByEnergyAndThenById) {
  Give({"Card_Narwhal", "Card_Urchin", "Card_Tailwind"});
  EXPECT_EQ(ReadRow("OwnedCards"), (Texts{"Tailwind", "Urchin", "Narwhal"}));
  robot.Tap("ToFindTab");
  EXPECT_EQ(ReadRow("NotOwnedCards"), (Texts{"Anchor", "Bubble", "Cold Snap", "Mender"}));
}

TEST_F(Cards, ADeckOfTwelveCardsMakesRoomForItsThirdRow) {
  Give({"Card_Narwhal", "Card_Urchin", "Card_Tailwind", "Card_Mender"});
  Player().GetDeck()->SetSelectedCards(0, Player().GetDeck()->GetOwnedCards());
  Give({"Card_Squall"});
  const auto height = [](const char* name) {
    return Robots::FindShown(name).at(0)->GetTransform().GetPosition().y;
  };
  robot.Pass(0.1);
  EXPECT_GT(height("DeckCards/Card#12"), height("Lists"));
  BeginSwap();
  robot.Tap("DeckCards/Card#12");
  EXPECT_EQ(Deck().at(11), "Card_Squall");
}

TEST_F(Cards, ASwapIsCancelledInEveryWay) {
  Give({"Card_Urchin"});
  const Texts deck = Deck();
  for (const char* cancel : {"tap SelectedCard/Card", "tap Average", "drag DeckCards/Card 0.2 0.9",
                             "tap HomeButton\npass 0.4\ntap DeckButton"}) {
    SCOPED_TRACE(cancel);
    BeginSwap();
    Play(cancel);
    robot.Pass(0.8);
    EXPECT_FALSE(Shown("Swap/Hint") || Shown("SelectedCard/Card"));
    for (const auto& card : Robots::FindShown("DeckCards/Card"))
      EXPECT_EQ(card->GetTransform().GetLocalRotation(), Quaternion());
    EXPECT_EQ(Deck(), deck);
  }

  BeginSwap();
  TurnWheel(-1);
  robot.Pass(0.8);
  EXPECT_FALSE(Shown("Swap/Hint") || Shown("SelectedCard/Card"));
  // A lesson that locks the list waits for the overlay's buttons.
  Robots::FindShown("DeckTab/Scroll").at(0)->GetComponent<DragEventsListener>()->interactable = false;
  robot.Tap("DeckCards/Card");
  TurnWheel(-1);
  EXPECT_TRUE(Shown("SelectedCard/Card"));
}

TEST_F(Cards, AnotherDeckIsEditedAndGoesIntoBattle) {
  Give({"Card_Urchin"});
  const Texts first = Deck();
  robot.Tap("Deck2");
  BeginSwap();
  robot.Tap("DeckCards/Card");
  const Texts second = Deck();
  EXPECT_EQ(second.at(0), "Card_Urchin");

  // An overlay does not outlast its deck.
  robot.Tap("Deck1");
  EXPECT_EQ(Deck(), first);
  robot.Tap("DeckCards/Card");
  robot.Wait("SelectedCard/Card");
  robot.Tap("Deck2");
  EXPECT_FALSE(Shown("SelectedCard/Card"));
  robot.Expect("DeckCards/Card", "Urchin");

  WaitForServer();
  robot.Tap("HomeButton");
  robot.Tap("StartSinglePlayerBattleButton");
  robot.Wait("BattleScreen", 20);
  Texts played;
  for (const auto& card : GameBattle::BattleLogic::Instance()->GetPlayerCards())
    played.push_back(card->GetCardType());
  EXPECT_TRUE(std::ranges::is_permutation(played, second));
}

TEST_F(Cards, OddDecksAndCardsToFindAreShown) {
  const auto& deck = Player().GetDeck();
  deck->SetSelectedCards(0, {deck->AddNewCard("Card_FromTomorrow")});
  Screen()->Refresh();
  robot.Expect("Average", "0");
  EXPECT_FALSE(Shown("DeckCards/Card"));

  // A swap keeps the cards of the deck that the tab leaves out.
  Give({"Card_Urchin"});
  deck->SetSelectedCards(0, deck->FindOwnedCardsByCardsTypes({"Card_FromTomorrow", "Card_Pincer"}));
  Screen()->Refresh();
  BeginSwap();
  robot.Tap("DeckCards/Card");
  EXPECT_EQ(Deck().at(0), "Card_FromTomorrow");
  EXPECT_EQ(Deck().size(), 2U);

  robot.Tap("ToFindTab");
  robot.Expect("NotOwnedCards", "Planet 2");
  robot.Tap("NotOwnedCards/LockedCard");
  robot.Wait("OkButton");
  robot.Back();
  EXPECT_FALSE(ShowingAnyPopup() || Shown("SelectedCard/Card"));

  Play("tap HomeButton\ntap ProfileButton\nwait PlayerProfilePopup");
}

TEST_F(Cards, CardsThatLackLevelsAreLeftOut) {
  for (const char* warning : {"Missing level definitions", "unit levels", "lacks levels", "catalog lacks"})
    robot.Allow(warning);
  Cheat("setCardParts", {"Card_Swift", "2"});
  robot.Wait("DeckButton/Badge/Number");
  const struct {
    const char *catalog, *key, *id;
  } missing[] = {{"CardsLevels", "CardId", "Card_Pincer"},
                 {"CardsLevels", "CardId", "Card_Urchin"},
                 {"UnitsLevels", "UnitId", "Swift"},
                 {"UnitsLevels", "UnitId", "Mender"},
                 {"PowerUpsLevels", "PowerUpId", "Tailwind"}};
  Json document = ParseJson(GetResources().Load<TextResource>("Catalogs/Catalogs")->GetText());
  for (const auto& each : missing)
    std::erase_if(document[each.catalog]["entries"].get_ref<Json::array_t&>(),
                  [&](const Json& level) { return level[each.key] == each.id; });
  GameCatalog::Catalogs::LoadFromJson(document.dump());

  // A courier may bring one all the same.
  const GamePlayer::Rewards rewards = {std::make_shared<GamePlayer::RewardData>(
      "CARD_PARTS", "Card_Tailwind", 1, std::make_shared<CardData>(99, "Card_Tailwind", 0))};
  Player().ApplyRewards(rewards);
  ChestRewardPopup::Show(GameCatalog::Catalogs::Instance().GetChests().FindById("courier_Free"), rewards);
  Play("wait RewardCard\npass 3\nexpect Stage/Info Tailwind\nexpect RewardCard/Bar 1/2");
  CollectRewards();

  robot.Allow("unknown card Card_Swift");
  auto& offers = Player().GetDynamicShop().GetShopCards();
  offers.RefreshCards({{std::make_shared<GameShop::ShopCardData>("a", "Card_Swift", 1, 1, 1, 1, "GOLD")},
                       offers.GetExpirationServerTime()});
  Screen()->Refresh();
  EXPECT_FALSE(Shown("DeckButton/Badge/Number"));
  EXPECT_EQ(Robots::FindShown("DeckCards/Card").size(), 6U);
  EXPECT_FALSE(Shown("OwnedCards/Card"));
  robot.Expect("Average", "3.5");
  Cheat("addCard", {"Card_Squall"});
  Screen()->Refresh();
  Play("tap OwnedCards/Card\ntap SelectedUseButton\npass 0.5");
  EXPECT_EQ(Robots::FindShown("DeckCards/Card").size(), 7U)
      << "It takes the place of a card that is left out";
  EXPECT_FALSE(Player().GetDeck()->IsSelectedCardType("Card_Pincer"));
  robot.Tap("ToFindTab");
  robot.Expect("NotOwnedCards", "Planet 2");
  robot.Expect("NotOwnedCards/LockedCard", "Anchor");
  const Texts toFind = Robots::ReadTexts(*Robots::FindShown("NotOwnedCards").at(0));
  EXPECT_EQ(std::ranges::count(toFind, "Mender"), 0);

  Play("tap ShopButton\npass 0.6");
  EXPECT_FALSE(Shown("ShopCard"));
  Play("tap HomeButton\npass 0.6\ntap MapSelectorButton\npass 0.3");
  EXPECT_EQ(Robots::FindShown("PlanetInfoPopup/Card").size(), 5U);
  Play("back\ntap ProfileButton\npass 0.3");
  EXPECT_EQ(Robots::FindShown("PlayerProfilePopup/Deck/Card").size(), 7U);
}

}  // namespace
}  // namespace Game
