#pragma once

// The slots of the home tab in which won chests wait. Only the server changes a chest: a slot sends the
// request, ignores taps until the reply, and redraws itself whenever the chest's state differs from the one
// that it shows. The reply may come after a new main screen has brought new slots.

#include <functional>

#include "engine/sound/AudioClip.h"
#include "engine/ui/text/Text.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/localization/LocalizationManager.h"
#include "model/player/RewardData.h"
#include "ui/common/pictures/ChestUIIcon.h"
#include "ui/framework/UIPopup.h"
#include "ui/framework/widgets/ItemsContainerUI.h"

namespace Game {

class ChestUI final : public ItemUI<std::shared_ptr<GamePlayer::ChestData>> {
public:
  /// Available is an empty slot.
  enum class State { Available = 0, Closed = 1, Opening = 2, Open = 3 };
  friend constexpr auto EnumTable(State) {
    using enum State;
    return EnumMembers<State>(
        {{"Available", Available}, {"Closed", Closed}, {"Opening", Opening}, {"Open", Open}});
  }
  using ClickedCallback = std::function<void(ChestUI&)>;

  /// A chest that opens by itself within so many seconds cannot be sped up.
  static constexpr int LOCK_SPEED_UP_TOLERANCE = 5;

  static void Describe(Class<ChestUI>& c);

  using ItemUI::Init;
  /// Shows a chest, or an empty one, in the slot at an index. The callback may be empty.
  void Init(std::shared_ptr<GamePlayer::ChestData> chest, int index, ClickedCallback clicked);
  /// Redraws the slot from its chest.
  void UpdateState();
  /// The state that the slot shows.
  State GetState() const { return state; }

  void OnCreate() override;
  void OnUpdate() override;

  Ref<Button> button;

protected:
  void OnInit() override { UpdateState(); }

private:
  State GetCurrentState() const;
  void ShowState(State newState);
  void ShowChest();
  void UpdateCountdown();
  void OnLanguageChanged(const LanguageChangedEventArgs& /*args*/) { UpdateState(); }

  /// Whether a request for the slot's chest is in flight.
  bool WaitingServer() const;
  /// Whether the chest can start opening now. None can while a request for another one is in flight.
  bool CanStartOpening() const;

  void OnButtonClicked();
  void OpenInfoPopup();
  void CloseInfoPopup();
  /// Handles the info popup's button, which either offered to start the opening or named a price.
  void OnInfoPopupAction(bool offeredStart);
  void StartOpening();
  void FinishOpening();
  void SpeedupOpening();
  void BeginRequest();
  /// A callback for the request that ends the waiting and then, if the slot still exists, calls a handler.
  template <class F>
  auto WhenAnswered(F handler);
  void OnChestOpened(const GamePlayer::Rewards& rewards);

  Ref<Animable> animable;  // optional
  Ref<SceneNode> stateAvailable, stateClosed, stateOpening, stateOpen;
  Ref<Transform> iconContainer;           // optional
  Ref<SceneNode> waitingServerContainer;  // optional
  Ref<Text> openingTimeText, closedTimeText, speedupCostText;
  Ref<AudioClip> actionSound;

  int slotIndex = 0;
  ClickedCallback onClicked;
  State state = State::Available;
  int shownRemainingTime = -1;
  Ref<UIPopup> infoPopup;
  Ref<ChestUIIcon> chestIcon;
  bool iconRequested = false;  // so that a missing icon is reported once
};

/// The row of chest slots.
class ChestsContainerUI final
    : public ItemsContainerFromBlueprintUI<std::shared_ptr<GamePlayer::ChestData>, ChestUI> {
public:
  static void Describe(Class<ChestsContainerUI>& c);

  /// Replaces all slots by one for each chest; each reports its taps to the callback.
  void ShowWithItems(const std::vector<std::shared_ptr<GamePlayer::ChestData>>& chests,
                     ChestUI::ClickedCallback clicked);

protected:
  void InitUIItem(ChestUI& slot, const std::shared_ptr<GamePlayer::ChestData>& chest, int index) override {
    slot.Init(chest, index, onClicked);
  }

private:
  ChestUI::ClickedCallback onClicked;
};

}  // namespace Game
