#pragma once

// The card widget of the menus and of the battle hand. Its template is UI/Cards/Card; a subclass nests the
// classless UI/Cards/CardFace instead and names its nodes in the same fields. An override runs the base
// first.

#include <functional>

#include "engine/animation/Tween.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/text/Text.h"
#include "engine/ui/widgets/Button.h"
#include "ui/common/cards/CardProgressBarUI.h"
#include "ui/framework/UITooltip.h"
#include "ui/framework/interactables/ClickEventListener.h"
#include "ui/framework/widgets/ItemsContainerUI.h"

namespace Game {

class CardUI : public ItemUI<CardUIData> {
public:
  using OnClicked = std::function<void(const CardUIData&)>;

  static void Describe(Class<CardUI>& c);

  /// Shows a card and stores what a tap does. It may be called again with another card.
  void Init(CardUIData data, OnClicked onClicked = {});
  /// Shows the card again, as after a change of the player's data.
  virtual void Refresh() { UpdateCard(); }

  bool Selected() const { return selected; }
  /// Selects or deselects the card; a change calls OnSelectionChanged.
  void SetSelected(bool value);
  /// The card's scale at rest.
  virtual Vector3 GetBaseScale() const { return Vector3::one * (selected ? 1.1F : 1); }
  /// Whether the card takes touches; false without a button.
  bool Interactable() const { return button && button->interactable; }
  virtual void SetInteractable(bool value);
  void SetCostVisible(bool visible);
  void SetLevelVisible(bool visible);
  /// The listener on the button's node; none without a button.
  Ref<ClickEventListener> GetClickListener() const { return clickListener; }

  /// Makes the card wobble until ResetTweens.
  void StartShaking();
  /// Stops the wobble and the press animation.
  virtual void ResetTweens();

  void OnCreate() override;

  // Every node is optional.
  Ref<Button> button;
  Ref<RectTransform> tooltipTarget;  // what the stats tooltip points at
  Ref<RawImage> cardTexture;
  Ref<Text> nameTxt, energyCostTxt, levelTxt;
  Ref<CardProgressBarUI> progressBar;
  Ref<Transform> contentHolder;
  Ref<SceneNode> costContainer, levelContainer, selectedContainer;
  float shakeStrength = 1.5F;  // degrees
  float shakeTime = 0.1F;      // seconds a swing

protected:
  void OnInit() override { UpdateCard(); }
  /// Fills portrait, parts bar, rarity and labels from the item; does nothing when it lacks a definition.
  virtual void UpdateCard();
  virtual void OnPointerClick(PointerEvent& event);
  virtual void OnPointerDown(PointerEvent& event);
  virtual void OnPointerUp(PointerEvent& event);
  virtual void OnPointerExit(PointerEvent& event);
  /// Opens the stats tooltip.
  virtual void OnTapAndHold();
  /// Shows or hides the selection frame.
  virtual void OnSelectionChanged();

  /// Stops the press animation and returns the card to its resting scale.
  void StopPointerDownTween();
  /// Closes the stats tooltip if it is still open.
  void CloseStatsTooltip();

  bool selected = false;

private:
  bool HasDefinitions() const {
    return item.GetDefinition() != nullptr && item.GetLevelDefinition() != nullptr;
  }
  void StartSwing();
  void StopShaking();

  OnClicked onCardUIClicked;
  Tween pointerDownTween, shakeTween;
  float shakeTarget = 0;  // the angle at which the current swing ends
  Ref<ClickEventListener> clickListener;
  Ref<UITooltip> statsTooltip;
};

/// A list of cards that share one tap callback.
class CardsContainerUI : public ItemsContainerFromBlueprintUI<CardUIData, CardUI> {
public:
  static void Describe(Class<CardsContainerUI>& c);

  /// Replaces all cards by these.
  void ShowWithItems(const std::vector<CardUIData>& cards, CardUI::OnClicked onClicked);

protected:
  void InitUIItem(CardUI& uiItem, const CardUIData& item, int /*index*/) override {
    uiItem.Init(item, onCardClicked);
  }

private:
  CardUI::OnClicked onCardClicked;
};

}  // namespace Game
