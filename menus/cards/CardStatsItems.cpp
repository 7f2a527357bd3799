/*
 * Fills the stat lines of the card popups. Both kinds share ShowDefinition for icon and caption.
 * CardInfoStatsItem gets finished texts once, while CardLevelUpStatsItem keeps its StatView and
 * formats the value anew at each Show, so its Create must store the stat before the first Show.
 */
#include "menus/cards/CardStatsItems.h"

#include <algorithm>

#include "foundation/localization/LocalizationHelper.h"
#include "foundation/utils/LetterCase.h"
#include "ui/common/cards/StatsTooltip.h"
#include "ui/common/pictures/AssetsManager.h"

namespace Game {

namespace {

/// A formatted gain with its sign; the format writes only a minus.
std::string AddPlus(const std::string& bonus) {
  // "12" becomes "+12", while "-3" and an empty text stay as they are.
  return bonus.empty() || bonus.starts_with('-') ? bonus : "+" + bonus;
}

}  // namespace

void CardStatsItem::Describe(Class<CardStatsItem>& c) {
  c.Name("Game.UI.CardStatsItem").Extends<Component>().Field<&CardStatsItem::icon>("Icon");
  c.Field<&CardStatsItem::value>("Value").Field<&CardStatsItem::valueBonus>("ValueBonus");
}

void CardStatsItem::ShowDefinition(const GameCatalog::StatViewDefinition& definition) {
  const auto sprite = UIAssetsUtils::GetSprite(definition.GetAtlas(), definition.GetIcon());
  icon->SetSprite(sprite);
  // A stat without a picture gets a disabled image, not an empty one, and there is no native size
  // to take.
  icon->SetEnabled(bool(sprite));
  if (sprite) icon->SetNativeSize();
  LocalizationHelper::RefreshLabels(GetNode(), {{"statId", ToLower(definition.GetId())}});
}

void CardInfoStatsItem::Describe(Class<CardInfoStatsItem>& c) {
  c.Name("Game.UI.CardInfoStatsItem").Extends<CardStatsItem>();
  c.Field<&CardInfoStatsItem::back1>("back1").Field<&CardInfoStatsItem::back2>("back2");
}

Ref<CardInfoStatsItem> CardInfoStatsItem::Create(const GameCatalog::StatViewDefinition& definition, int index,
                                                 std::string valueText, const std::string& bonusText,
                                                 std::string_view blueprint) {
  const auto line = AssetsManager::GetInstance<CardInfoStatsItem>(blueprint);
  line->ShowDefinition(definition);
  line->value->SetText(std::move(valueText));
  line->valueBonus->SetText(AddPlus(bonusText));
  // Two neighbours share a row, and rows alternate: indices 0 and 1 are in row 0 and get back1, 2
  // and 3 get back2, and 4 and 5 get back1 again.
  const bool evenRow = index / 2 % 2 == 0;
  line->back1->SetActive(evenRow);
  line->back2->SetActive(!evenRow);
  return line;
}

void CardLevelUpStatsItem::Describe(Class<CardLevelUpStatsItem>& c) {
  c.Name("Game.UI.CardLevelUpStatsItem").Extends<CardStatsItem>();
}

Ref<CardLevelUpStatsItem> CardLevelUpStatsItem::Create(const GameCatalog::StatViewDefinition& definition,
                                                       StatView stat) {
  const auto line = AssetsManager::GetInstance<CardLevelUpStatsItem>("UI/Popups/CardLevelUpStatsItem");
  line->statView = std::move(stat);
  line->ShowDefinition(definition);
  line->Show(0);
  return line;
}

// For an old value of 100 and a bonus of 20, a ratio of 0.5 shows 110. The ratio is capped because
// the last step of a count-up may pass 1, which would show more than the new value.
void CardLevelUpStatsItem::Show(float animationRatio) {
  const float gained = statView->GetBonus() * std::min(animationRatio, 1.0F);
  value->SetText(statView->GetFormatted(statView->GetFloatValue() + gained));
  valueBonus->SetText(AddPlus(statView->GetFormattedBonus()));
  // The gain stays hidden until the count is complete.
  valueBonus->GetNode().SetActive(animationRatio >= 1);
}

}  // namespace Game
