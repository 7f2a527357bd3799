/*
 * Draws one cell of the victory rewards in one of three forms: a currency with picture and amount,
 * a chest with name and icon, or a faded notice for a null reward. OnInit first switches the
 * containers to suit the form, then fills in what that form shows. For a chest it calls ShowChest,
 * which finds the label and the icon through the chest's definition.
 */
#include "battle/hud/popups/BattleEndedPopupRewardItem.h"

#include "foundation/localization/LocalizationHelper.h"
#include "model/catalogs/Catalogs.h"
#include "model/views/ChestViewDefinition.h"
#include "ui/common/cards/CardPortraitUtils.h"
#include "ui/common/cards/CardRarityUI.h"
#include "ui/common/pictures/ChestUIIcon.h"

namespace Game {

void BattleEndedPopupRewardItem::Describe(Class<BattleEndedPopupRewardItem>& c) {
  using I = BattleEndedPopupRewardItem;
  c.Name("Game.UI.BattleEndedPopupRewardItem").Extends<Component>();
  c.Field<&I::imageContainer>("imageContainer");
  c.Field<&I::chestImageContainer>("chestImageContainer").Field<&I::chestIconContainer>("chestIconContainer");
  c.Field<&I::rewardNameContainer>("rewardNameContainer").Field<&I::rewardName>("rewardName");
  c.Field<&I::currencyImageContainer>("currencyImageContainer")
      .Field<&I::currencyCardImage>("currencyCardImage");
  c.Field<&I::currencyContainer>("currencyContainer").Field<&I::rewardAmount>("rewardAmount");
  c.Field<&I::chestSlotsFullIconContainer>("chestSlotsFullIconContainer");
  c.Field<&I::chestSlotsFullTextContainer>("chestSlotsFullTextContainer");
}

void BattleEndedPopupRewardItem::OnInit() {
  namespace RewardType = GamePlayer::RewardType;
  constexpr float SLOTS_FULL_ALPHA = 0.4F;
  const auto& reward = item.reward;
  const std::string type = reward ? reward->GetRewardType() : "";
  const bool currency = type == RewardType::Gold || type == RewardType::Gems;

  imageContainer->alpha = reward ? 1 : SLOTS_FULL_ALPHA;
  chestSlotsFullTextContainer->SetActive(!reward);
  chestSlotsFullIconContainer->SetActive(!reward);
  // The chest pair and the currency pair are always set to opposite states, so a cell never shows
  // both, whatever the blueprint left active.
  chestImageContainer->SetActive(!currency);
  rewardNameContainer->SetActive(!currency);
  currencyImageContainer->SetActive(currency);
  currencyContainer->SetActive(currency);

  if (!reward) {
    // The name container is on in the notice too, so without this the label would keep whatever
    // text it had.
    rewardName->SetText("");
  } else if (currency) {
    // Only gold and gems reach this branch, so whatever is not gold must be gems.
    currencyCardImage->SetTexture(
        CardPortraitUtils::GetTextureImage(type == RewardType::Gold ? "Gold" : "Gems"));
    rewardAmount->SetText(std::to_string(reward->GetAmount()));
  } else if (type == RewardType::Chest && reward->GetChest()) {
    // A chest reward without chest data matches no branch: its containers are on, but neither name
    // nor icon is set here.
    ShowChest(*reward->GetChest());
  }
  // The rarity look is the same for each cell and does not depend on the reward.
  UIUtils::SetRarityUI(GetNode(), GameBattle::CardRarity::Rare);
}

void BattleEndedPopupRewardItem::ShowChest(const GamePlayer::ChestData& chest) {
  const auto definition = chest.GetDefinition(GameCatalog::Catalogs::Instance().GetChests());
  // A chest that is not in the catalogue leaves the cell as OnInit arranged it.
  if (!definition) return;
  // The labels come before the icon, so a chest whose view or icon is missing still gets its name.
  LocalizationHelper::RefreshLabels(GetNode(), NamedValues{{"chestId", definition->GetId()}});
  const auto view = definition->GetView();
  // A missing view and a factory that yields nothing both end as a null icon, so one test covers
  // the two.
  const auto icon = view ? ChestUIIconFactory::Instance()->GetInstance(view->GetIcon()) : nullptr;
  if (!icon) return;
  icon->Init(*chestIconContainer, definition);
  icon->SetIdle();
}

void BattleEndedPopupRewardItemsContainerUI::Describe(Class<BattleEndedPopupRewardItemsContainerUI>& c) {
  c.Name("Game.UI.BattleEndedPopupRewardItemsContainerUI").Extends<ItemsContainerFromBlueprintUI>();
}

}  // namespace Game
