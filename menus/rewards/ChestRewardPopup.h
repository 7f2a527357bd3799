#pragma once

// Plays the opening of a chest whose rewards the player has received already. The chest arrives and tosses up
// one card for each reward; then all rewards are laid out, and a last tap closes the popup. A tap cuts short
// whatever is under way. All parts of one card are one reward here, since its bar counts up to what the
// player has now.

#include "menus/chests/ChestUI3D.h"
#include "menus/rewards/ChestRewardPopupCardUI.h"
#include "menus/rewards/ChestRewardPopupResultItem.h"
#include "ui/framework/UIPopup.h"

namespace Game {

class ChestRewardPopupParameters : public UIPopupParameters {
public:
  GamePlayer::Rewards rewards;
  std::shared_ptr<GameCatalog::ChestDefinition> chestDefinition;
};

class ChestRewardPopup final : public UIPopupWith<ChestRewardPopupParameters> {
public:
  static constexpr const char* POPUP_NAME = "ChestRewardPopup";

  static void Describe(Class<ChestRewardPopup>& c);

  /// Opens the popup. Without a definition or its model, the rewards come without a chest.
  static Ref<ChestRewardPopup> Show(std::shared_ptr<GameCatalog::ChestDefinition> chestDefinition,
                                    GamePlayer::Rewards rewards);

protected:
  void OnPopupInit(const ChestRewardPopupParameters& parameters) override;
  /// Fades the popup out. The chest shrinks meanwhile, since a model does not fade.
  Tween GetOutroTweenAnimation() override;

private:
  Routine Reveal();
  Routine RevealReward(std::shared_ptr<GamePlayer::RewardData> reward);
  Routine RunBar();
  Routine RevealResults();
  Routine WaitOrTap(float seconds);
  Routine WaitForNewTap();

  /// Fills the labels and the rarity look for a reward; false when there is nothing to say about it.
  bool ShowRewardTexts(const GamePlayer::RewardData& reward);
  void HideReward();
  void SetCardsToShow(int count);

  Ref<Animable> animable;
  Ref<Text> chestCardsQuantity;
  Ref<Transform> chestContainer;
  Ref<ChestRewardPopupCardUI> cardBlueprint;
  Ref<Transform> cardHolder;
  int maxItemsPerRow = 4;  // more results take two rows
  Ref<ChestRewardResultItemsContainerUI> rewardItemsContainerRow0, rewardItemsContainerRow1;
  Ref<ClickEventListener> clickListener;
  Ref<CanvasGroup> rewardInfoCanvasGroup;  // the reward's texts
  SoundClip showResultsSFX, rewardReceivedSFX;
  bool waitInitialClick = false;  // the first reward waits for a tap

  // The pace, in seconds.
  float waitToSpawnDelay = 0.1F;    // before the chest arrives
  float initialDelay = 0.3F;        // after it has set out
  float chestSpawnDelay = 2.2F;     // before the first reward
  float chestAttackDelay = 1;       // from the toss to its card
  float flipCardDelay = 0.1F;       // until the card flips
  float timeBetweenCards = 0.3F;    // from the card to its bar
  float totalCardProgressTime = 1;  // of the bar's run
  float showResultsDelay = 1;       // before the results
  float finalDelay = 0.5F;          // before a tap closes

  GamePlayer::Rewards rewards;
  Ref<ChestRewardPopupCardUI> cardUI;
  Ref<ChestUI3D> chest3D;  // none when the chest has no model
  int chestCardsToShow = 0;
  bool popupClicked = false;
};

}  // namespace Game
