/*
 * Runs the card popup from opening to upgrade. Show packs the card, its level and the wanted
 * buttons into parameters; OnPopupInit turns them into `shown`, from which the other methods read
 * the card and level. RefreshTexts fills labels, categories and both stat grids, while
 * RefreshActions sets the buttons and prices; the top bar's callback runs both again. A successful
 * click on upgrade raises the level of the player's card, points `shown` at the new level, opens
 * the level-up popup and closes this one.
 */
#include "menus/cards/CardInfoPopup.h"

#include "battle/view/BattleExtensions.h"
#include "foundation/localization/LocalizationHelper.h"
#include "foundation/localization/LocalizationUtils.h"
#include "foundation/sound/SoundManager.h"
#include "foundation/utils/LetterCase.h"
#include "menus/cards/CardInfoCategories.h"
#include "menus/cards/CardInfoPreview.h"
#include "menus/cards/CardLevelUpPopup.h"
#include "menus/cards/CardStatsItems.h"
#include "menus/main/MainScreen.h"
#include "menus/main/Prices.h"
#include "menus/main/TopBar.h"
#include "model/catalogs/Catalogs.h"
#include "model/game/GameData.h"
#include "server/Server.h"
#include "server/account/Settings.h"
#include "server/analytics/AnalyticsManager.h"
#include "ui/common/CountFromOne.h"
#include "ui/common/cards/CardRarityUI.h"
#include "ui/common/popups/FloatingMessage.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/widgets/GantryUIUtils.h"

namespace Game {

namespace {

/// Upgrades an owned card at once, and reports it when the server has agreed. No popup has to live that long.
void RequestCardUpgrade(const std::shared_ptr<CardData>& card) {
  const auto catalogs = GameCatalog::Catalogs::Instance().shared_from_this();
  const auto player = GamePlayer::GameData::GetPlayer();
  const auto& levels = catalogs->GetCardsParametersLevels();
  // The next level has to be looked up before UpgradeCard, which raises the card's level;
  // afterwards the same call would name the level after it. The callback holds its own copies of
  // these values and nothing of the popup.
  const auto nextLevel = card->GetNextLevelParameters(catalogs->GetCards(), levels).ValueOrDefault();
  GameServer::Server::Instance()->UpgradeCard(
      {player, card, nextLevel, catalogs->GetPlayerLevels()}, [player, card, nextLevel](const auto&) {
        GameAnalytics::AnalyticsManager::Instance()->UpgradeCard({player, card, nextLevel});
      });
}

}  // namespace

void CardInfoPopup::Describe(Class<CardInfoPopup>& c) {
  using Popup = CardInfoPopup;
  c.Name("Game.UI.CardInfoPopup").Extends<UIPopup>();
  c.Field<&Popup::topBarBlueprint>("topBarBlueprint");
  c.Field<&Popup::topBarContainer>("topBarContainer").Field<&Popup::classSkies>("classSkies");
  c.Field<&Popup::model3D>("model3D").Field<&Popup::cardUI>("cardUI").Field<&Popup::categories>("categories");
  c.Field<&Popup::unitsAmountContainer>("UnitsAmountContainer")
      .Field<&Popup::unitsAmountTxt>("UnitsAmountTxt");
  c.Field<&Popup::summaryButton>("summaryButton").Field<&Popup::statsButton>("statsButton");
  c.Field<&Popup::summaryButtonContainer>("summaryButtonContainer");
  c.Field<&Popup::statsButtonContainer>("statsButtonContainer");
  c.Field<&Popup::summaryContainer>("summaryContainer").Field<&Popup::statsContainer>("statsContainer");
  c.Field<&Popup::summaryGrid>("summaryGrid").Field<&Popup::statsGrid>("statsGrid");
  c.Field<&Popup::xpRewardContainer>("XPRewardContainer").Field<&Popup::xpReward>("XPReward");
  c.Field<&Popup::upgradeButton>("UpgradeButton").Field<&Popup::upgradeCostText>("UpgradeCostText");
  c.Field<&Popup::upgradeOutOfCoins>("UpgradeOutOfCoins").Field<&Popup::upgradeSound>("upgradeSound");
  c.Field<&Popup::upgradeLockedButton>("UpgradeLockedButton").Field<&Popup::useButton>("UseButton");
  c.Field<&Popup::upgradeLockedCostText>("UpgradeLockedCostText");
  c.Field<&Popup::nextLevelContainer>("nextLevelContainer")
      .Field<&Popup::maxLevelContainer>("maxLevelContainer");
  c.Property<&Popup::GetCardDefinition>("CardDefinition");
  c.Property<&Popup::GetCardLevelDefinition>("CardLevelDefinition");
}

Ref<CardInfoPopup> CardInfoPopup::Show(const ICardDefinition& card, const ICardLevelDefinition& level,
                                       CardButtonType buttons,
                                       CardInfoPopupParameters::OnUseClicked onUseClicked,
                                       OnPopupClosedDelegate popupClosedCallback) {
  CardInfoPopupParameters parameters;
  // The parameters hold plain pointers. It is the CardUIData made from them in OnPopupInit that
  // keeps the definitions alive.
  parameters.cardDefinition = &card;
  parameters.cardLevelDefinition = &level;
  parameters.buttons = buttons;
  parameters.onUseClicked = std::move(onUseClicked);
  return UIManager::Instance()->ShowPopup<CardInfoPopup>(POPUP_NAME, parameters,
                                                         std::move(popupClosedCallback));
}

// Levels count from 0 here, so a card that is not owned is described by level definition 0, and
// RefreshTexts labels it as level 1.
Ref<CardInfoPopup> CardInfoPopup::Show(const ICardDefinition& card) {
  const auto owned = CardUtils::GetOwnedCardData(card);
  return Show(card, *card.GetLevelDefinition(owned ? owned->GetLevel() : 0), CardButtonType::None);
}

void CardInfoPopup::OnPopupAwake() {
  const auto topBar = Instantiate(topBarBlueprint, &topBarContainer->GetTransform());
  topBar->Init([] {}, [] {}, Bound(this, [this] {
                 RefreshTexts();
                 RefreshActions();
                 MainScreen::RefreshActive();
               }));

  // A click on the page that is already open is ignored, since ShowPage would reset its tweens
  // again.
  summaryButton->onClick.Add(this, [this] {
    if (!showingSummary) ShowPage(true);
  });
  statsButton->onClick.Add(this, [this] {
    if (showingSummary) ShowPage(false);
  });
  upgradeButton->onClick.Add(this, [this] { OnUpgradeClicked(); });
  upgradeLockedButton->onClick.Add(this, [this] { OnUpgradeLockedClicked(); });
  useButton->onClick.Add(this, [this] {
    // The function is copied before the call because it closes the popup itself, so it must not
    // depend on popupParameters while it runs. An empty one makes the button do nothing.
    if (const auto use = popupParameters.onUseClicked) use(*GetCardDefinition(), *GetCardLevelDefinition());
  });
}

void CardInfoPopup::OnPopupInit(const CardInfoPopupParameters& parameters) {
  popupParameters = parameters;
  // This has to precede everything below, because GetCardDefinition and GetCardLevelDefinition
  // read `shown`, not the parameters.
  shown = CardUIData(parameters.cardDefinition, parameters.cardLevelDefinition);
  const ICardDefinition& card = *GetCardDefinition();
  topBarContainer->SetActive(parameters.ShowButtons());
  GameSettings::Settings::Instance()->RemoveUnlockedCard(card.GetId());

  const int cardClass = int(BattleExtensions::View(card)->GetCardClass());
  // The class's number is the index of its backdrop, so the list must follow the order of
  // CardClass. A class beyond the end of the list leaves all of them off.
  for (std::size_t i = 0; i < classSkies.size(); ++i) classSkies[i]->SetActive(int(i) == cardClass);
  model3D->Init(shown);
  const int units = GetCardLevelDefinition()->GetUnitsAmount();
  unitsAmountContainer->SetActive(units > 1);
  unitsAmountTxt->SetText(std::to_string(units));
  RefreshTexts();
  UIUtils::SetRarityUI(*this, card.GetCardRarity());
  RefreshActions();
}

// Needs both the permission of the opener and a card that can be upgraded. FillStats asks the same
// question, so the stat bonuses appear only where the upgrade button does.
bool CardInfoPopup::UpgradeVisible() const {
  return popupParameters.Upgradeable() && CardUtils::IsCardUpgradeable(*GetCardDefinition());
}

void CardInfoPopup::RefreshTexts() {
  const ICardDefinition& card = *GetCardDefinition();
  const auto owned = CardUtils::GetOwnedCardData(card);
  const NamedValues values{{"cardId", card.GetId()},
                           {"level", owned ? CountFromOne(owned->GetLevel()) : 1},
                           {"energyCost", card.GetEnergyCost()},
                           {"cardRarity", ToLower(EnumText(card.GetCardRarity()))}};
  cardUI->Init(shown);
  for (const auto& panel : GetPanelNodes()) LocalizationHelper::RefreshLabels(*panel, values);
  categories->Show(*BattleExtensions::View(card));
  FillStats(*summaryGrid, CardStatType::Summary);
  FillStats(*statsGrid, CardStatType::Info);
  // Passing the current page keeps the player's choice over a refresh. Both grids were filled
  // above, so changing pages later only switches containers.
  ShowPage(showingSummary);
}

void CardInfoPopup::RefreshActions() {
  const ICardDefinition& card = *GetCardDefinition();
  const bool upgradeVisible = UpgradeVisible();
  xpRewardContainer->SetActive(upgradeVisible);
  xpReward->SetText(LocalizationUtils::FormatNumber(CardUtils::GetUpgradeXPReward(card)));
  // With a cost below 1 both price texts keep what they had. Lack of gold only changes the colour:
  // the button stays clickable, and OnUpgradeClicked answers with the message about gold.
  if (const int cost = CardUtils::GetUpgradeCostGold(card); cost >= 1) {
    upgradeCostText->SetText(LocalizationUtils::FormatNumber(cost));
    upgradeCostText->SetColor(CardUtils::HasResourcesToUpgradeCard(card) ? WHITE : upgradeOutOfCoins);
    upgradeLockedCostText->SetText(upgradeCostText->GetText());
  }
  // With any action button requested, exactly one of the two upgrade buttons is visible; with
  // none, neither is, and the popup's own OK button, where it has one, takes their place.
  upgradeButton->GetNode().SetActive(upgradeVisible);
  upgradeLockedButton->GetNode().SetActive(popupParameters.ShowButtons() && !upgradeVisible);
  nextLevelContainer->SetActive(CardUtils::IsCardUpgradeable(card));
  maxLevelContainer->SetActive(!nextLevelContainer->Active());
  useButton->GetNode().SetActive(popupParameters.Usable());
  if (okButton) okButton->GetNode().SetActive(!popupParameters.ShowButtons());
}

void CardInfoPopup::FillStats(Transform& grid, CardStatType type) const {
  const ICardDefinition& card = *GetCardDefinition();
  const ICardLevelDefinition& level = *GetCardLevelDefinition();
  // The sum is made in 64 bits and then clamped, so the largest int cannot overflow. The
  // definition of that level is dereferenced only in the first branch below, as the top level may
  // have no successor.
  const int nextLevel = GamePlayer::ClampToInt(std::int64_t{level.GetLevel()} + 1);
  const StatViews stats = UpgradeVisible()
                              ? StatsUtils::GetCardLevelUpStatViews(
                                    card, level, *card.GetLevelDefinition(nextLevel), false, true, type)
                              : StatsUtils::GetCardStatViews(card, level, type);
  const auto* blueprint =
      type == CardStatType::Summary ? "UI/Popups/CardInfoStatsItem" : "UI/CardInfo/SmallStat";
  GantryUIUtils::RemoveAllChildren(grid);
  int index = 0;
  for (const StatView& stat : stats)
    CardInfoStatsItem::Create(*stat.GetDefinition(), index++, stat.GetFormatted(), stat.GetFormattedBonus(),
                              blueprint)
        ->GetTransform()
        .SetParent(&grid, false);
}

void CardInfoPopup::ShowPage(bool summary) {
  showingSummary = summary;
  summaryButtonContainer->SetActive(summary);
  summaryContainer->SetActive(summary);
  statsButtonContainer->SetActive(!summary);
  statsContainer->SetActive(!summary);
  // Only the page that has just been activated gets its tweens reset.
  GantryUIUtils::ResetTweens(summary ? *summaryContainer : *statsContainer, true);
}

void CardInfoPopup::OnUpgradeClicked() {
  const ICardDefinition& card = *GetCardDefinition();
  const auto owned = CardUtils::GetOwnedCardData(card);
  if (!CardUtils::IsCardUpgradeable(owned)) return;
  if (!CardUtils::HasResourcesToUpgradeCard(owned)) return Prices::ShowNotEnoughGold();
  SoundManager::Instance()->PlayUISound(upgradeSound);
  // The old level must be read before the request, which changes this same object. For a card at
  // level 4, oldLevel stays 4 while owned->GetLevel() gives 5 afterwards.
  const int oldLevel = owned->GetLevel();
  RequestCardUpgrade(owned);
  // Done before closing, so that whoever handles the close reads the new level from the popup.
  // `card` refers to the definition held by the old value and is handed to the new one before that
  // is replaced.
  shown = CardUIData(&card, card.GetLevelDefinition(owned->GetLevel()));
  CardLevelUpPopup::Show(card, oldLevel, owned->GetLevel());
  MainScreen::RefreshActive();
  ClosePopup(UIPopupResult::Cancel);
}

void CardInfoPopup::OnUpgradeLockedClicked() const {
  const ICardDefinition& card = *GetCardDefinition();
  // With 20 parts required and 14 owned, 6 are missing. The difference is taken in 64 bits and
  // clamped, so extreme counts cannot wrap around.
  const int missing = GamePlayer::ClampToInt(std::int64_t{CardUtils::GetUpgradeRequiredCardParts(card)} -
                                             CardUtils::GetOwnedCardParts(card));
  if (missing <= 0) return;  // at the top level no part is missing
  FloatingMessageParameters message;
  message.messageId = "TID_cards_to_upgrade";
  message.replaceObj = {{"missingParts", missing}};
  message.replaceKeys = {"missingParts"};
  FloatingMessage::ShowFloatingMessage("FloatingMessage", message, Vector3::zero, true);
}

}  // namespace Game
