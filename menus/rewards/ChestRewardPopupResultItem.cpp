/*
 * Fills the small summary card of one reward and describes it and its row to the engine. OnInit
 * derives picture, amount text and rarity look from the reward's type alone and starts no
 * animation; Show or ForceShowEnd does that later.
 */
#include "menus/rewards/ChestRewardPopupResultItem.h"

#include "model/catalogs/Catalogs.h"
#include "ui/common/cards/CardPortraitUtils.h"
#include "ui/common/cards/CardRarityUI.h"

namespace Game {

void ChestRewardPopupResultItem::Describe(Class<ChestRewardPopupResultItem>& c) {
  using Self = ChestRewardPopupResultItem;
  c.Name("Game.UI.ChestRewardPopupResultItem").Extends<ItemUI>().Field<&Self::animable>("animable");
  c.Field<&Self::cardTexture>("cardTexture").Field<&Self::rewardAmount>("rewardAmount");
  c.Field<&Self::xContainer>("XContainer").Field<&Self::showDuration>("showDuration");
}

void ChestRewardPopupResultItem::OnInit() {
  namespace RewardType = GamePlayer::RewardType;
  const std::string& type = item.reward->GetRewardType();
  const bool parts = type == RewardType::CardParts;
  // These defaults remain for a card that the catalog lacks and for a type not handled below: such
  // an item has the common look and no picture.
  CardRarity rarity = CardRarity::Common;
  Ref<Texture> picture;
  if (parts) {
    if (const auto card = GameCatalog::Catalogs::Instance().GetCards().FindById(item.reward->GetRewardId())) {
      rarity = card->GetCardRarity();
      picture = CardPortraitUtils::GetCardImage(*card);
    }
  } else if (type == RewardType::Gold || type == RewardType::Gems) {
    rarity = CardRarity::Rare;
    picture = CardPortraitUtils::GetCardImage(type == RewardType::Gold ? "gold" : "gems");
  }
  cardTexture->SetTexture(picture);
  // Five card parts read "5" next to the separate sign, while 50 gold reads "+50".
  rewardAmount->SetText((parts ? "" : "+") + std::to_string(item.reward->GetAmount()));
  xContainer->SetActive(parts);
  UIUtils::SetRarityUI(GetNode(), rarity);
}

void ChestRewardResultItemsContainerUI::Describe(Class<ChestRewardResultItemsContainerUI>& c) {
  c.Name("Game.UI.ChestRewardResultItemsContainerUI").Extends<ItemsContainerFromBlueprintUI>();
}

}  // namespace Game
