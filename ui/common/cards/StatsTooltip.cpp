/*
 * Opens a tooltip for a card at one level and fills its grid with a line per stat. Create only
 * packs the position, the card and the level into parameters and asks the UI manager to show the
 * tooltip. The lines are made in OnTooltipInit, which gets the stats from StatsUtils and puts a
 * copy of the line template into the grid for each.
 */
#include "ui/common/cards/StatsTooltip.h"

#include "ui/common/cards/StatsUtils.h"
#include "ui/common/pictures/AssetsManager.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/widgets/GantryUIUtils.h"

namespace Game {

Ref<Sprite> UIAssetsUtils::GetSprite(const std::string& atlasName, const std::string& spriteName) {
  return GetResources().Load<Sprite>("UI/Atlases/" + atlasName + "/" + spriteName);
}

void StatsTooltip::Describe(Class<StatsTooltip>& c) {
  c.Name("Game.UI.StatsTooltip").Extends<UITooltip>().Field<&StatsTooltip::statsGrid>("statsGrid");
}

Ref<StatsTooltip> StatsTooltip::Create(Vector3 position, const ICardDefinition& card,
                                       const ICardLevelDefinition& level) {
  StatsTooltipParameters parameters;
  parameters.position = position;
  // Only the addresses are passed on, so the card and the level must live until OnTooltipInit has
  // read them.
  parameters.cardDefinition = &card;
  parameters.cardLevelDefinition = &level;
  return UIManager::Instance()->ShowTooltip(TooltipName, parameters).As<StatsTooltip>();
}

void StatsTooltip::OnTooltipInit(const UITooltipParameters* parameters) {
  const auto* own = ParametersAs<StatsTooltipParameters>(parameters, "StatsTooltipParameters");
  // Without parameters of this type the grid keeps what it holds.
  if (own == nullptr) return;
  // Lines left from an earlier filling would otherwise stand beside the new ones.
  GantryUIUtils::RemoveAllChildren(*statsGrid);
  for (const StatView& stat :
       StatsUtils::GetCardStatViews(*own->cardDefinition, *own->cardLevelDefinition, CardStatType::Tooltip))
    StatsTooltipItem::Create(*stat.GetDefinition(), stat.GetFormatted())
        ->GetTransform()
        .SetParent(statsGrid.Get(), false);
}

void StatsTooltipItem::Describe(Class<StatsTooltipItem>& c) {
  c.Name("Game.UI.StatsTooltipItem").Extends<Component>();
  c.Field<&StatsTooltipItem::icon>("Icon").Field<&StatsTooltipItem::value>("Value");
}

Ref<StatsTooltipItem> StatsTooltipItem::Create(const GameCatalog::StatViewDefinition& definition,
                                               std::string valueText) {
  const auto line = AssetsManager::GetInstance<StatsTooltipItem>("UI/Tooltips/StatsTooltipItem");
  const auto sprite = UIAssetsUtils::GetSprite(definition.GetAtlas(), definition.GetIcon());
  line->icon->SetSprite(sprite);
  // A stat without a sprite shows its text alone, with the image switched off.
  line->icon->SetEnabled(bool(sprite));
  if (sprite) line->icon->SetNativeSize();
  line->value->SetText(std::move(valueText));
  return line;
}

}  // namespace Game
