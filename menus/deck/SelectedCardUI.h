#pragma once

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "ui/common/cards/CardUI.h"
#include "ui/common/cards/CardUtils.h"

namespace Game {

/// The overlay of a tapped card: the card again, on a plate with the buttons for what can be done with it.
class SelectedCardUI final : public CardUI {
public:
  using OnButtonClicked = std::function<void(const CardUIData&, CardButtonType)>;

  static void Describe(Class<SelectedCardUI>& c);

  /// Shows a card at a point of the world.
  void Show(CardUIData data, Vector3 position, CardButtonType buttons, OnClicked onClicked,
            OnButtonClicked onButton);
  using CardUI::Refresh;
  /// Shows the card again, with these buttons.
  void Refresh(CardButtonType buttons);
  /// Hides the overlay at once.
  void Hide();
  /// Whether the overlay is up. Scripts wait for it.
  bool Showing() const { return showing; }
  /// Drops plate and buttons, and lets the card glide to where it waits during a swap.
  void PrepareToSwap(const Transform& swapTarget);
  /// Hides the card that waited during a swap.
  void CancelCardSwap();

  Vector3 GetBaseScale() const override { return Vector3::one * 1.05F; }
  void OnCreate() override;

private:
  void ShowButtons(CardButtonType buttons);

  Ref<Button> infoButton, upgradeButton, useButton;
  Ref<Text> upgradeCostText;
  Color insufficientFunds{1, 0, 0, 1};
  Ref<CanvasGroup> mainContainer;
  Ref<Image> background;
  Curve showAnimation;

  OnButtonClicked onButtonClicked;
  Tween showTween, swapTween, backgroundTween;
  bool showing = false;
};

}  // namespace Game
