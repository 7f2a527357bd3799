#pragma once

// The full-screen description of one card: its live model, categories and stats. The deck tab opens it with
// the buttons that upgrade the card and put it into the deck; the shop and the planets open it without any:
//
//   CardInfoPopup::Show(card);

#include "engine/sound/AudioClip.h"
#include "ui/common/cards/CardUI.h"
#include "ui/common/cards/CardUtils.h"
#include "ui/common/cards/StatsUtils.h"
#include "ui/framework/UIPopup.h"

namespace Game {

class CardInfoCategories;
class CardInfoPreview;
class TopBar;

class CardInfoPopupParameters : public UIPopupParameters {
public:
  using OnUseClicked = std::function<void(const ICardDefinition&, const ICardLevelDefinition&)>;

  /// Whether the popup has any action button.
  bool ShowButtons() const { return buttons != CardButtonType::None; }
  /// Whether the popup offers the upgrade.
  bool Upgradeable() const { return HasAny(buttons, CardButtonType::Upgrade); }
  /// Whether the popup offers to put the card into the deck.
  bool Usable() const { return HasAny(buttons, CardButtonType::Use); }

  const ICardDefinition* cardDefinition = nullptr;
  const ICardLevelDefinition* cardLevelDefinition = nullptr;
  CardButtonType buttons = CardButtonType::None;
  OnUseClicked onUseClicked;  // has to close the popup itself
};

class CardInfoPopup final : public UIPopupWith<CardInfoPopupParameters> {
public:
  static constexpr const char* POPUP_NAME = "CardInfoPopup";

  static void Describe(Class<CardInfoPopup>& c);

  /// Opens the popup for a card at a level. An upgrade closes it with the result Cancel.
  static Ref<CardInfoPopup> Show(const ICardDefinition& card, const ICardLevelDefinition& level,
                                 CardButtonType buttons,
                                 CardInfoPopupParameters::OnUseClicked onUseClicked = {},
                                 OnPopupClosedDelegate popupClosedCallback = {});
  /// Opens the popup without buttons, at the level of the player's card; one that is not owned has the first.
  static Ref<CardInfoPopup> Show(const ICardDefinition& card);

  /// The card that the popup describes; null when it was opened without its parameters.
  const ICardDefinition* GetCardDefinition() const { return shown.GetDefinition(); }
  /// The level that the popup describes; after an upgrade, the new one.
  const ICardLevelDefinition* GetCardLevelDefinition() const { return shown.GetLevelDefinition(); }

protected:
  void OnPopupAwake() override;
  void OnPopupInit(const CardInfoPopupParameters& parameters) override;

private:
  bool UpgradeVisible() const;
  void RefreshTexts();
  void RefreshActions();
  void FillStats(Transform& grid, CardStatType type) const;
  void ShowPage(bool summary);
  void OnUpgradeClicked();
  void OnUpgradeLockedClicked() const;

  Ref<TopBar> topBarBlueprint;
  Ref<SceneNode> topBarContainer;
  std::vector<Ref<SceneNode>> classSkies;  // the backdrop of the model, by card class
  Ref<CardInfoPreview> model3D;
  Ref<CardUI> cardUI;
  Ref<SceneNode> unitsAmountContainer;
  Ref<Text> unitsAmountTxt;
  Ref<CardInfoCategories> categories;
  Ref<Button> summaryButton, statsButton;
  Ref<SceneNode> summaryButtonContainer, statsButtonContainer, summaryContainer, statsContainer;
  Ref<Transform> summaryGrid, statsGrid;
  Ref<SceneNode> xpRewardContainer;
  Ref<Text> xpReward;
  Ref<Button> upgradeButton, upgradeLockedButton, useButton;
  Ref<Text> upgradeCostText, upgradeLockedCostText;
  Ref<SceneNode> nextLevelContainer, maxLevelContainer;  // the two faces of the locked button
  Color upgradeOutOfCoins{1, 0, 0, 1};
  Ref<AudioClip> upgradeSound;

  CardInfoPopupParameters popupParameters;
  CardUIData shown;  // keeps the definitions alive over a reload
  bool showingSummary = true;
};

}  // namespace Game
