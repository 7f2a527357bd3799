#pragma once

// The large card that shows one reward of a chest. The player has the reward already, so its bar runs from
// the present amount less the reward up to the present amount.

#include "model/player/RewardData.h"
#include "ui/common/cards/CardUI.h"
#include "ui/common/widgets/Animable.h"

namespace Game {

/// A parts bar that can also show the player's gold or gems.
class ChestRewardPopupCardProgressBarUI final : public CardProgressBarUI {
public:
  static void Describe(Class<ChestRewardPopupCardProgressBarUI>& c);

  using CardProgressBarUI::Refresh;
  /// Shows the icon of a reward's kind and, for a currency, how much of it the player has.
  void Refresh(const GamePlayer::RewardData& reward);

private:
  Ref<SceneNode> arrowContainer, goldContainer, gemsContainer;
};

class ChestRewardPopupCardUI final : public CardUI {
public:
  static void Describe(Class<ChestRewardPopupCardUI>& c);

  /// Shows a reward with its bar at the amount before it.
  void Init(std::shared_ptr<GamePlayer::RewardData> reward, OnClicked onClicked = {});
  /// Moves the bar from the amount before the reward, at 0, to the present one, at 1.
  void RefreshProgress(float animationRatio);

  /// Hides the card at once.
  void HideCard() { animable->SetAnimatorTrigger("hideCard"); }
  /// Flips the card up after a delay in seconds.
  void ShowCard(float delay);
  /// Jumps to the end of the flip and of the bar's run.
  void ForceShowCardEnd();

protected:
  void UpdateCard() override;

private:
  void InitCardParts(OnClicked onClicked);
  void InitCurrency();
  Routine FlipAfter(float delay);
  bool ShowsCardParts() const { return rewardData->GetRewardType() == GamePlayer::RewardType::CardParts; }
  void RefreshRewardBar();

  Ref<Animable> animable;
  Ref<SceneNode> unlockedContainer, upgradeAvailableContainer;
  Ref<SceneNode> rarityBackContainer, currenciesBackContainer;
  Ref<SceneNode> xContainer;  // the multiplication sign before a number of parts
  Ref<Text> quantity;

  std::shared_ptr<GamePlayer::RewardData> rewardData;
  std::shared_ptr<const ICardDefinition> cardDefinition;
  bool cardJustUnlocked = false;
  int startingCardParts = 0, maxCardParts = 0;
  int startingResource = 0;
};

}  // namespace Game
