#pragma once

#include "engine/ui/text/Text.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Slider.h"
#include "menus/home/QuestTooltip.h"
#include "model/player/QuestData.h"
#include "ui/common/pictures/ChestUIIcon.h"

namespace Game {

/// Shows the player's quest as a chest: running, ready to be claimed, or over. When its time is up and
/// nothing is left to claim, the widget asks the server for the next one.
class QuestChestUI final : public Component {
public:
  static void Describe(Class<QuestChestUI>& c);

  /// Raised at every tap, whatever the quest's state.
  Event<> onOpenClicked;

  /// Redraws the widget and asks for a new quest if one is due, as it does by itself once a second.
  void Refresh();
  /// Closes the quest's tooltip, if it is open.
  void CloseQuestTooltip();

  void OnCreate() override;
  void OnStart() override { Refresh(); }
  void OnUpdate() override;

private:
  /// What the widget needs to know about the active quest at one moment.
  struct Status;

  void OnClicked();
  void CreateIcon(const GameQuest::QuestData& quest);
  void Show(const Status& status);
  void RequestNewQuest();

  Ref<Button> button;  // optional
  Ref<SceneNode> completedState, inProgressState, waitingNextState;
  Ref<Text> remainingQuestTimeText, questProgressText, nextQuestInTimeText;
  Ref<Slider> questProgressBar;
  Ref<Transform> iconContainer, tooltipTarget;

  Ref<ChestUIIcon> chestIcon;
  std::shared_ptr<GameCatalog::ChestDefinition> lastChestDefinition;
  Ref<QuestTooltip> questTooltip;
  Subscription screenShown, popupShown;
  double nextRefreshTime = 0, nextRequestTime = 0;  // unscaled
};

}  // namespace Game
