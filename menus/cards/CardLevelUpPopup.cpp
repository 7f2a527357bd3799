/*
 * Plays a card's level-up as one routine. Show packs the two level definitions into the
 * parameters, OnPopupInit builds the card and starts PlayLevelUp, and that runs DrainParts, then
 * CountUp for one stat after another, and at last waits for the closing tap. The phases share
 * popupClicked: the listener sets it, the running phase polls it once a frame, and PlayLevelUp
 * clears it between phases so that a tap is spent on one phase.
 */
#include "menus/cards/CardLevelUpPopup.h"

#include <algorithm>

#include "engine/math/Math.h"
#include "engine/scene/Time.h"
#include "foundation/localization/LocalizationHelper.h"
#include "menus/cards/CardStatsItems.h"
#include "ui/common/CountFromOne.h"
#include "ui/common/cards/CardUtils.h"
#include "ui/common/cards/StatsUtils.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/widgets/GantryUIUtils.h"

namespace Game {

void CardLevelUpPopup::Describe(Class<CardLevelUpPopup>& c) {
  using Popup = CardLevelUpPopup;
  c.Name("Game.UI.CardLevelUpPopup").Extends<UIPopup>().Field<&Popup::cardBlueprint>("cardBlueprint");
  c.Field<&Popup::cardHolder>("CardHolder").Field<&Popup::statsGrid>("statsGrid");
  c.Field<&Popup::clickListener>("clickListener").Field<&Popup::continueHint>("continueHint");
  c.Field<&Popup::initialDelay>("initialDelay").Field<&Popup::totalProgressTime>("totalProgressTime");
  c.Field<&Popup::totalStatTime>("totalStatTime").Field<&Popup::finalDelay>("finalDelay");
}

Ref<CardLevelUpPopup> CardLevelUpPopup::Show(const ICardDefinition& card, int oldLevel, int newLevel) {
  CardLevelUpPopupParameters parameters;
  parameters.cardDefinition = &card;
  parameters.oldLevel = card.GetLevelDefinition(oldLevel);
  parameters.newLevel = card.GetLevelDefinition(newLevel);
  return UIManager::Instance()->ShowPopup<CardLevelUpPopup>(POPUP_NAME, parameters);
}

void CardLevelUpPopup::OnPopupInit(const CardLevelUpPopupParameters& parameters) {
  const ICardDefinition& card = *parameters.cardDefinition;
  const ICardLevelDefinition& newLevel = *parameters.newLevel;
  clickListener->onPointerUp.Add(this, [this](PointerEvent&) { popupClicked = true; });
  LocalizationHelper::RefreshLabels(GetNode(),
                                    {{"cardId", card.GetId()}, {"level", CountFromOne(newLevel.GetLevel())}});

  cardUI = Instantiate(cardBlueprint, cardHolder.Get());
  UIManager::CenterRectTransformToParent(RectTransform::Of(cardUI->GetNode()));
  cardUI->contentHolder->SetLocalScale(Vector3::one);
  cardUI->Init(CardUIData(&card, &newLevel));
  cardUI->SetCostVisible(false);

  // Children left in the grid would stand among the new lines, and the scale in PlayLevelUp does
  // not count them.
  GantryUIUtils::RemoveAllChildren(*statsGrid);
  StartRoutine(PlayLevelUp(CardUtils::GetLevelUpgradeRequiredCardParts(card, newLevel.GetLevel()),
                           StatsUtils::GetCardLevelUpStatViews(card, *parameters.oldLevel, newLevel, false,
                                                               false, CardStatType::Info)));
}

// The stats come by value because the routine goes on after OnPopupInit has returned.
Routine CardLevelUpPopup::PlayLevelUp(int spentParts, StatViews stats) {
  co_yield DrainParts(spentParts);
  popupClicked = false;
  // Up to five lines keep full size; eight get 5 / 8 = 0.625. With no stats the division gives
  // infinity, and min keeps the scale at 1.
  const float scale = std::min(1.0F, 5.0F / float(stats.size()));  // there is room for five lines
  statsGrid->SetLocalScale(Vector3::one * scale);
  for (const StatView& stat : stats) co_yield CountUp(stat);
  // From here on a tap counts as the closing one, so a tap during the final delay closes the popup
  // as soon as the delay ends.
  popupClicked = false;
  co_yield Seconds{finalDelay};
  continueHint->SetActive(true);
  while (!popupClicked) co_yield Frame{};
  ClosePopup(UIPopupResult::Close);
}

Routine CardLevelUpPopup::DrainParts(int spentParts) {
  const Ref<CardProgressBarUI> bar = cardUI->progressBar;
  bar->RefreshBar(float(spentParts), spentParts);
  co_yield Seconds{initialDelay};
  for (float elapsed = 0; elapsed <= totalProgressTime;) {
    elapsed += GetTime().GetDeltaTime();
    // With 20 parts and a total of 1 second, the bar shows 15 after 0.25 seconds. The clamp is for
    // the last step, which can overshoot the total.
    bar->RefreshBar(Math::Clamp01(1 - elapsed / totalProgressTime) * float(spentParts), spentParts);
    co_yield Frame{};
    if (popupClicked) break;
  }
  bar->RefreshBar(0, spentParts);
  // The empty bar leaves, or it would read as if the player had no parts left.
  Tween::LocalScale(bar->GetTransform(), Vector3::zero, 0.25F).Start();
}

Routine CardLevelUpPopup::CountUp(StatView stat) {
  const auto line = CardLevelUpStatsItem::Create(*stat.GetDefinition(), stat);
  line->GetTransform().SetParent(statsGrid.Get(), false);
  for (float elapsed = 0; elapsed <= totalStatTime;) {
    elapsed += GetTime().GetDeltaTime();
    // A tap stays set for the stats still to come, so their lines appear with the final value, one
    // line a frame.
    line->Show(popupClicked ? 1 : elapsed / totalStatTime);
    co_yield Frame{};
    if (popupClicked) break;
  }
  line->Show(1);
}

}  // namespace Game
