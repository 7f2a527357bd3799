/*
 * Makes the card UI's classes known to the registry. Among the stat lines and the previews, a base
 * class stands before those that extend it, as CardStatsItem does before CardInfoStatsItem; a new
 * kind fits in after its base.
 */
#include "menus/cards/RegisterCards.h"

#include "menus/cards/CardInfoCategories.h"
#include "menus/cards/CardInfoPopup.h"
#include "menus/cards/CardInfoPreview.h"
#include "menus/cards/CardLevelUpPopup.h"
#include "menus/cards/CardStatsItems.h"

namespace Game {

void RegisterCards(Registry& registry) {
  registry.Add<CardInfoPopup>();
  registry.Add<CardInfoCategories>();
  registry.Add<CardInfoCategoryItem>();
  registry.Add<CardStatsItem>();
  registry.Add<CardInfoStatsItem>();
  registry.Add<CardLevelUpPopup>();
  registry.Add<CardLevelUpStatsItem>();

  registry.Add<CardInfoPreview>();
  registry.Add<CardPreviewFactory>();
  registry.Add<CardPreview>();
  registry.Add<ParticlesCardPreview>();
  registry.Add<AnimablesCardPreview>();
  registry.Add<OffsetedAnimablesCardPreview>();
  registry.Add<BoomerangCardPreview>();
  registry.Add<SniperCardPreview>();
}

}  // namespace Game
