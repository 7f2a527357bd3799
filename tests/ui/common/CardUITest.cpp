/*
 * Checks the card widget, its parts bar and the rules behind its buttons against the shipped
 * catalogs. A test starts with a player who owns nothing, gives out cards with Own or builds bare
 * catalog data with AtLevel, and compares what the widget then shows. PlaceCard supplies a widget
 * inside an open popup, so that presses and time act on it as in the game. Errors that a test
 * provokes must be taken out of the log with std::exchange, because the fixture's TearDown expects
 * the log to be empty.
 */
#include "tests/ui/common/CommonUITest.h"
#include "ui/common/cards/CardPortraitUtils.h"
#include "ui/common/cards/CardRarityUI.h"
#include "ui/common/cards/CardUI.h"
#include "ui/common/cards/CardUtils.h"
#include "ui/common/cards/StatsTooltip.h"
#include "ui/framework/widgets/UIFillBySize.h"

namespace Game {

class Cards : public CommonUITest {
protected:
  // Describes a card that need not be owned. Levels start at 0 here while the widget counts from
  // 1, so level 1 is shown as "Lv 2".
  static CardUIData AtLevel(const std::string& name, int level) {
    return {&Definition(name), Definition(name).GetLevelDefinition(level)};
  }
  /// A card widget in the middle of an open popup.
  Ref<CardUI> PlaceCard() {
    const auto popup = ui->ShowPopup("WaitingServerPopup");
    const auto node = Place("UI/Cards/Card");
    node->GetTransform().SetParent(&popup->GetTransform(), false);
    // Gives the popup time to open before a test reads or presses the widget.
    Pass(0.5);
    return node->GetComponent<CardUI>();
  }
  // The highest level counted from 0, for common cards. With 10 levels it would be 9.
  static int GetTopLevel() {
    return GameCatalog::Catalogs::Instance().GetCardsParametersLevels().GetMaxCardLevelByRarity(
               CardRarity::Common) -
           1;
  }
};

TEST_F(Cards, TheRulesFollowThePlayersData) {
  using enum CardButtonType;
  using namespace CardUtils;
  const auto& pincer = Definition("Pincer");
  // The card below is owned at level 2 counted from 0, which is level 3 here, so this entry holds
  // the price of its next upgrade.
  const auto price = GameCatalog::Catalogs::Instance().GetCardsParametersLevels().FindByRarityAndLevel(
      CardRarity::Common, 3);
  EXPECT_EQ(GetCardButtons(pincer), None);
  EXPECT_EQ(GetUpgradeRequiredGold(pincer), 0);
  EXPECT_FALSE(HasEnoughGoldToUpgrade(pincer));

  // One part short of the price, so that the single part added below is what brings the upgrade
  // button.
  const auto card = Own("Pincer", 2, price->GetUpgradeCostCardParts() - 1);
  EXPECT_EQ(GetCardButtons(pincer), Info | Use);
  EXPECT_EQ(GetUpgradeXPReward(card), price->GetUpgradeRewardXP());
  player->GetInventory().GetCardParts().Add("Card_Pincer", 1);
  player->GetInventory().GetGold().Set(price->GetUpgradeCostGold() - 1);
  // The parts alone decide that Upgrade takes the place of Info. The gold is still one short,
  // which the next check shows.
  EXPECT_EQ(GetCardButtons(pincer), Upgrade | Use);
  EXPECT_FALSE(HasEverythingToUpgrade(pincer) || HasResourcesToUpgradeCard(*card));
  player->GetInventory().GetGold().Add(1);
  EXPECT_TRUE(HasEverythingToUpgrade(pincer) && HasResourcesToUpgradeCard(*card));

  // Being in the deck takes away Use, and the top level set next takes away Upgrade, which leaves
  // Info.
  player->GetDeck()->SetSelectedCards(0, {card});
  card->CheatSetLevel(GetTopLevel());
  EXPECT_EQ(GetCardButtons(pincer), Info);
  EXPECT_EQ(GetUpgradeRequiredCardParts(card) + GetUpgradeCostGold(card) + GetUpgradeXPReward(card), 0);
  EXPECT_FALSE(HasEnoughGoldToUpgrade(card) || HasEnoughCardPartsToUpgrade(card));
}

TEST_F(Cards, AWidgetShowsAnOwnedCardAsItIsNow) {
  const auto widget = PlaceCard();
  const std::string cost = std::to_string(Definition("Pincer").GetEnergyCost());
  widget->Init(AtLevel("Pincer", 1));
  const int first = CardUtils::GetFirstLevelUpgradeRequiredCardParts(Definition("Pincer"));
  EXPECT_EQ(ShownTexts(*widget), (Lines{cost, "Pincer", "Lv 2", "0/" + std::to_string(first)}));

  const auto card = Own("Pincer", 0, 1);
  widget->Init(CardUIData(card));
  // The level changes after Init, so the widget must read it from the shared card again on Refresh
  // instead of keeping a copy.
  card->CheatSetLevel(GetTopLevel());
  widget->Refresh();
  EXPECT_EQ(ShownTexts(*widget), (Lines{cost, "Pincer", "Lv " + std::to_string(GetTopLevel() + 1), "Max"}));

  // Data without a definition is reported as an error and must not crash the widget.
  widget->Init({});
  EXPECT_EQ(std::exchange(logged, {}), Lines{"Error: Invalid card definition"});
}

TEST_F(Cards, EveryCardHasItsPortraitAndItsRaritysFrame) {
  // One widget serves for the whole catalog, so Init also has to replace the picture and frame of
  // the card before.
  const auto widget = PlaceCard();
  for (const auto& card : GameCatalog::Catalogs::Instance().GetCards().GetEntries()) {
    widget->Init({card.get(), card->GetLevelDefinition(0)});
    EXPECT_TRUE(widget->cardTexture->GetTexture()) << card->GetId();
    EXPECT_EQ(NodeAt(*widget, "Content/Frame").GetComponent<Image>()->GetSprite()->ToString(),
              "Card" + EnumText(card->GetCardRarity()));
  }
  EXPECT_FALSE(CardPortraitUtils::GetCardImage("Raft"));
  EXPECT_EQ(std::exchange(logged, {}), Lines{"Error: There is no picture UI/Textures/Cards/Raft"});
}

TEST_F(Cards, ThePartsBarHasThreeLooks) {
  const auto bar = PlaceCard()->progressBar;
  // Owned parts lose their fraction, so 25.9 is shown as 25. A requirement of 0 shows the bare
  // count and a full bar.
  const struct {
    float owned;
    int required;
    const char* text;
    bool full;
  } cases[] = {
      {7, 20, "7/20", false}, {25.9F, 20, "25/20", true}, {20, 20, "20/20", true}, {3, 0, "3", true}};
  for (const auto& row : cases) {
    bar->RefreshBar(row.owned, row.required);
    EXPECT_EQ(ShownTexts(*bar), Lines{row.text});
    EXPECT_EQ(bar->fullContainer->Active(), row.full);
    // The first row sets the fill to 7 / 20 = 0.35. The full rows show another container and leave
    // the fill as it was, so that row has to stay first.
    EXPECT_FLOAT_EQ(bar->GetNode().GetComponentBelow<UIFillBySize>(true)->fillAmount, 0.35F);
  }

  bar->hideIfNotOwned = true;
  bar->Refresh(Definition("Swift"));
  EXPECT_FALSE(bar->GetNode().Active());
  Own("Swift", GetTopLevel(), 0);
  bar->Refresh(Definition("Swift"));
  // Checks the scene state rather than the container's own flag, so it also proves that the hidden
  // bar has come back.
  EXPECT_TRUE(bar->maxLevelContainer->ActiveInScene());
}

TEST_F(Cards, APressShrinksATapReportsAndAHoldShowsTheStats) {
  const auto widget = PlaceCard();
  std::vector<CardUIData> tapped;
  widget->Init(AtLevel("Needle", 0), [&](const CardUIData& data) { tapped.push_back(data); });
  widget->SetSelected(true);
  Press(PixelOf(widget->GetNode()));
  Pass(0.5);
  // A selected card is drawn at 1.1 and a press shrinks that by 0.95, which gives 1.045. Half a
  // second is still too short for the tooltip.
  EXPECT_FLOAT_EQ(widget->GetTransform().GetLocalScale().x, 1.1F * 0.95F);
  EXPECT_FALSE(Find<StatsTooltip>());
  Pass(1);
  EXPECT_EQ(ShownTexts(*Find<StatsTooltip>()).size(), 4U);
  Release();
  // The size is back at once, while the tooltip is given half a second to go.
  EXPECT_EQ(widget->GetTransform().GetLocalScale().x, 1.1F);
  Pass(0.5);
  EXPECT_FALSE(Find<StatsTooltip>());

  widget->SetInteractable(false);
  Tap(*widget, "Button");
  // The hold above and the tap on the disabled widget together must give a single report.
  EXPECT_TRUE(tapped == std::vector{AtLevel("Needle", 0)});
}

TEST_F(Cards, AWobbleGoesBothWaysAndStopsUpright) {
  const auto widget = PlaceCard();
  widget->StartShaking();
  bool left = false, right = false;
  // The two directions come in different frames, so the flags collect what was seen over the whole
  // run.
  for (int frame = 0; frame < 30; ++frame) {
    Step();
    left = left || widget->GetTransform().GetLocalRotation().z > 0.01F;
    right = right || widget->GetTransform().GetLocalRotation().z < -0.01F;
  }
  EXPECT_TRUE(left && right);
  widget->ResetTweens();
  Pass(0.3);
  EXPECT_EQ(widget->GetTransform().GetLocalRotation().z, 0);
}

TEST_F(Cards, DataComparesByContentAndOutlivesItsCatalogs) {
  const auto owned = Own("Pincer", 0, 0);
  const CardUIData kept = AtLevel("Pincer", 0);
  EXPECT_TRUE(kept == AtLevel("Pincer", 0) && kept.GetHashCode() == AtLevel("Pincer", 0).GetHashCode());
  // Data of an owned card differs from bare catalog data even at the same level.
  EXPECT_FALSE(kept == AtLevel("Pincer", 1) || kept == CardUIData(owned));
  // The copy is a separate object with the same content, so this fails if pointers are compared.
  EXPECT_TRUE(CardUIData(owned) == CardUIData(std::make_shared<CardData>(*owned)));
  // Replaces the catalogs that the data was made from. Its definition must still be readable
  // afterwards.
  InstallShippedCatalogs();
  EXPECT_EQ(kept.GetDefinition()->GetId(), "Card_Pincer");
}

TEST_F(Cards, ARarityContainerFindsItsChildrenByName) {
  const auto node = SceneNode::Create("Frames");
  node->SetActive(false);
  // The container for legendary is left out on purpose, which gives the one error expected at the
  // end.
  for (const char* name : {"common", "special", "epic"}) SceneNode::Create(name, &node->GetTransform());
  const auto frames = node->AddComponent<CardRarityContainer>();
  UIUtils::SetRarityUI(*node, CardRarity::Rare);
  EXPECT_TRUE(frames->special->Active() && !frames->common->Active() && !frames->epic->Active());
  // COUNT matches none of the containers, so the one shown before has to be switched off.
  UIUtils::SetRarityUI(*node, CardRarity::COUNT);
  EXPECT_FALSE(frames->special->Active());
  EXPECT_EQ(std::exchange(logged, {}), Lines{"Error: Rarity child container not found: legendary"});
}

}  // namespace Game
