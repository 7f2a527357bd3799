#pragma once

// The two kinds of choice in the deck tab: which deck is played, and which list shows below it.

#include "engine/ui/CanvasGroup.h"
#include "ui/common/widgets/ContainerTabUI.h"
#include "ui/framework/widgets/UIDoubleButtons.h"

namespace Game {

/// The button of one stored deck. Its node has a UIDoubleButtonSelect.
class SelectedDeckButton final : public Component {
public:
  static void Describe(Class<SelectedDeckButton>& c);

  /// Whether the button shows its deck as the selected one.
  bool Selected() const { return selectButton->GetValue(); }
  /// Sets the button's look, without calling `onSelectionChanged`.
  void SetSelected(bool value) { selectButton->ForceValue(value); }
  /// Lets the button react to taps, or not; the component's own switch is Component::SetEnabled.
  void SetEnabled(bool value) { selectButton->SetEnabled(value); }

  void OnCreate() override;

  int deckId = 0;
  std::function<void(int deckId, bool selected)> onSelectionChanged;

private:
  Ref<UIDoubleButtonSelect> selectButton;
};

/// A tab whose list of cards can fade.
class MainScreenTabDeckCardsTab final : public ContainerTabUI {
public:
  static void Describe(Class<MainScreenTabDeckCardsTab>& c);

  MainScreenTabDeckCardsTab() { topSiblingIndexOffset = 1; }

  /// The group that fades the tab's list.
  CanvasGroup& GetCardsCanvasGroup() const { return *cardsCanvasGroup; }
  /// Shows or hides the list again; filling a list shows it.
  void UpdateVisible() { UpdateState(); }

  void OnCreate() override;

private:
  Ref<CanvasGroup> cardsCanvasGroup;
};

}  // namespace Game
