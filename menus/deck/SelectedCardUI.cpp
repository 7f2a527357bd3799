/*
 * Shows a tapped card enlarged with its buttons, and moves it aside for a swap. Show sets up card,
 * callbacks and buttons and starts the growth; PrepareToSwap then strips buttons and plate while
 * the card glides away. Show undoes whatever an earlier swap left behind, so the hiding methods
 * only touch visibility and the showing flag.
 */
#include "menus/deck/SelectedCardUI.h"

#include "engine/registry/MathTypes.h"
#include "foundation/localization/LocalizationUtils.h"
#include "menus/deck/DeckCardUI.h"
#include "ui/framework/widgets/GantryUIUtils.h"

namespace Game {

namespace {

constexpr float OVERLAY_SHOW_SECONDS = 0.2F;

}  // namespace

void SelectedCardUI::Describe(Class<SelectedCardUI>& c) {
  using Overlay = SelectedCardUI;
  c.Name("Game.UI.SelectedCardUI").Extends<CardUI>().Field<&Overlay::infoButton>("InfoButton");
  c.Field<&Overlay::upgradeButton>("UpgradeButton").Field<&Overlay::useButton>("UseButton");
  c.Field<&Overlay::upgradeCostText>("UpgradeCostText")
      .Field<&Overlay::insufficientFunds>("InsuficientFunds");
  c.Field<&Overlay::mainContainer>("MainContainer").Field<&Overlay::background>("Background");
  c.Field<&Overlay::showAnimation>("showAnimation").Property<&Overlay::Showing>("Showing");
}

void SelectedCardUI::OnCreate() {
  CardUI::OnCreate();
  const auto report = [this](Button& source, CardButtonType type) {
    source.onClick.Add(this, [this, type] {
      // The callback is copied because it may lead to a new Show, which replaces the member while
      // it is still running. The card is passed as a copy for the same reason.
      if (const auto callback = onButtonClicked) callback(CardUIData(item), type);
    });
  };
  report(*infoButton, CardButtonType::Info);
  report(*upgradeButton, CardButtonType::Upgrade);
  report(*useButton, CardButtonType::Use);
}

void SelectedCardUI::Show(CardUIData data, Vector3 position, CardButtonType buttons, OnClicked onClicked,
                          OnButtonClicked onButton) {
  showing = true;
  // A glide or fade left from a swap would go on moving the card and clearing the plate after they
  // are set below.
  for (Tween* tween : {&showTween, &swapTween, &backgroundTween}) tween->Stop();
  Init(std::move(data), std::move(onClicked));
  GetTransform().SetPosition(position);
  onButtonClicked = std::move(onButton);
  Refresh(buttons);
  // Restores the opacity that PrepareToSwap fades to 0.
  background->SetColor(WHITE);
  GantryUIUtils::SetCanvasGroupVisible(*mainContainer, true, 0);
  // The card grows from scale 1 to the base scale of 1.05, along the curve in showAnimation.
  GetTransform().SetLocalScale(Vector3::one);
  showTween = Tween::LocalScale(GetTransform(), GetBaseScale(), OVERLAY_SHOW_SECONDS);
  showTween.SetCurve(showAnimation).Start();
}

void SelectedCardUI::Refresh(CardButtonType buttons) {
  ShowButtons(buttons);
  // The price is looked up only when the upgrade button shows; the card must be set by then, which
  // Show ensures by calling Init first.
  if (HasAny(buttons, CardButtonType::Upgrade)) {
    const ICardDefinition& card = *item.GetDefinition();
    upgradeCostText->SetText(LocalizationUtils::FormatNumber(CardUtils::GetUpgradeCostGold(card)));
    upgradeCostText->SetColor(CardUtils::HasResourcesToUpgradeCard(card) ? WHITE : insufficientFunds);
  }
  Refresh();
}

void SelectedCardUI::ShowButtons(CardButtonType buttons) {
  infoButton->GetNode().SetActive(HasAny(buttons, CardButtonType::Info));
  upgradeButton->GetNode().SetActive(HasAny(buttons, CardButtonType::Upgrade));
  useButton->GetNode().SetActive(HasAny(buttons, CardButtonType::Use));
}

void SelectedCardUI::Hide() {
  // The item is kept, so GetItem still returns the last card after hiding.
  showing = false;
  GantryUIUtils::SetCanvasGroupVisible(*mainContainer, false, 0);
}

void SelectedCardUI::PrepareToSwap(const Transform& swapTarget) {
  Transform& place = GetTransform();
  // The tween works in the parent's space, so the target's world position is converted first.
  const Vector3 target = place.GetParent()->PointToLocal(swapTarget.GetPosition());
  swapTween = Tween::LocalPosition(place, target, DeckCardUI::MOVE_SECONDS);
  swapTween.SetEase(EaseType::CubicOut).Start();
  backgroundTween = Tween::Tint(*background, {1, 1, 1, 0}, DeckCardUI::MOVE_SECONDS).Start();
  ShowButtons(CardButtonType::None);
}

void SelectedCardUI::CancelCardSwap() { GantryUIUtils::SetCanvasGroupVisible(*mainContainer, false, 0); }

}  // namespace Game
