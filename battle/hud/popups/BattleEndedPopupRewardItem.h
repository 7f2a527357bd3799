#pragma once

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/text/Text.h"
#include "model/player/RewardData.h"
#include "ui/common/Namespaces.h"
#include "ui/framework/widgets/ItemsContainerUI.h"

namespace Game {

struct BattleEndedPopupRewardItemData {
  /// Null for the cell which tells that the chest slots are full.
  std::shared_ptr<GamePlayer::RewardData> reward;
};

/// One cell of a victory's rewards: a chest, gold or gems.
class BattleEndedPopupRewardItem final : public ItemUI<BattleEndedPopupRewardItemData> {
public:
  static void Describe(Class<BattleEndedPopupRewardItem>& c);

private:
  void OnInit() override;
  void ShowChest(const GamePlayer::ChestData& chest);

  Ref<CanvasGroup> imageContainer;
  Ref<SceneNode> chestImageContainer, rewardNameContainer;
  Ref<Transform> chestIconContainer;
  Ref<Text> rewardName;
  Ref<SceneNode> currencyImageContainer, currencyContainer;
  Ref<RawImage> currencyCardImage;
  Ref<Text> rewardAmount;
  Ref<SceneNode> chestSlotsFullIconContainer, chestSlotsFullTextContainer;
};

class BattleEndedPopupRewardItemsContainerUI final
    : public ItemsContainerFromBlueprintUI<BattleEndedPopupRewardItemData, BattleEndedPopupRewardItem> {
public:
  static void Describe(Class<BattleEndedPopupRewardItemsContainerUI>& c);
};

}  // namespace Game
