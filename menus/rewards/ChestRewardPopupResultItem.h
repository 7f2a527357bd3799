#pragma once

#include "engine/ui/RawImage.h"
#include "engine/ui/text/Text.h"
#include "model/player/RewardData.h"
#include "ui/common/widgets/Animable.h"
#include "ui/framework/widgets/ItemsContainerUI.h"

namespace Game {

/// One reward in the summary of a chest. Two are equal when they hold the same reward object.
struct ChestRewardPopupResultItemData {
  std::shared_ptr<GamePlayer::RewardData> reward;

  bool operator==(const ChestRewardPopupResultItemData&) const = default;
};

/// The small card of one reward in the summary of a chest. It is hidden until it is shown.
class ChestRewardPopupResultItem final : public ItemUI<ChestRewardPopupResultItemData> {
public:
  static void Describe(Class<ChestRewardPopupResultItem>& c);

  /// Lets the item appear.
  void Show() { animable->SetAnimatorTrigger("show"); }
  /// Shows the item at once.
  void ForceShowEnd() { animable->SetAnimatorTrigger("showEnd"); }

  float showDuration = 0.3F;  // seconds until the next item appears

protected:
  void OnInit() override;

private:
  Ref<Animable> animable;
  Ref<RawImage> cardTexture;
  Ref<Text> rewardAmount;
  Ref<SceneNode> xContainer;  // the multiplication sign before a number of parts
};

/// One row of the summary of a chest.
class ChestRewardResultItemsContainerUI final
    : public ItemsContainerFromBlueprintUI<ChestRewardPopupResultItemData, ChestRewardPopupResultItem> {
public:
  static void Describe(Class<ChestRewardResultItemsContainerUI>& c);
};

}  // namespace Game
