#pragma once

// Tells what a chest holds and offers one action: to start opening it, to open it now for gems, or to buy it.
// Whoever opens the popup carries the action out and closes it.

#include "engine/ui/Layout.h"
#include "engine/ui/text/Text.h"
#include "menus/chests/ChestUI.h"
#include "model/catalogs/ChestChancesDefinition.h"
#include "model/catalogs/ChestDefinition.h"
#include "model/catalogs/MapDefinition.h"
#include "model/player/ChestData.h"
#include "ui/common/cards/CardTypes.h"
#include "ui/framework/UIPopup.h"

namespace Game {

class ChestInfoPopupParameters : public UIPopupParameters {
public:
  std::shared_ptr<GamePlayer::ChestData> chestData;               // the player's chest, or null
  std::shared_ptr<GameCatalog::ChestDefinition> chestDefinition;  // used when there is no chestData
  std::shared_ptr<GameCatalog::MapDefinition> planetDefinition;
  ChestUI::State state = ChestUI::State::Available;
  int slotIndex = -1;
  bool lockedByOther = false;  // another chest is opening
  bool buyFromShop = false;
  int shopGemsPrice = 0;
  std::function<void()> onActionClicked;
};

/// The least number of cards of one rarity in a chest.
class ChestInfoPopupItem final : public Component {
public:
  static void Describe(Class<ChestInfoPopupItem>& c);

  /// Shows a number of cards and their rarity.
  void Init(int count, CardRarity rarity);

private:
  Ref<Text> value;
};

class ChestInfoPopup final : public UIPopupWith<ChestInfoPopupParameters> {
public:
  static constexpr const char* POPUP_NAME = "ChestInfoPopup";

  static void Describe(Class<ChestInfoPopup>& c);

  void OnUpdate() override { ShowPriceAndTime(); }

protected:
  void OnPopupAwake() override;
  void OnPopupInit(const ChestInfoPopupParameters& parameters) override;

private:
  int GetMapNumber() const;
  std::shared_ptr<GameCatalog::ChestChancesDefinition> FindChances() const;
  void ShowPlace();
  void ShowContents(const GameCatalog::ChestChancesDefinition& chances);
  void ShowAction();
  void ShowPriceAndTime();

  Ref<Transform> chestContainer;
  std::vector<Ref<Transform>> popupContainers;  // centred in the shop
  std::vector<Ref<SceneNode>> smallPopupContainers, bigPopupContainers;
  Ref<SceneNode> startUnlockContainer, buyFromShopContainer, openingContainer, lockedByOtherContainer;
  Ref<SceneNode> slotPointersContainer, homeContainer, shopContainer;
  Ref<SceneNode> goldContainer, cardsContainer, detailsContainer;
  Ref<Button> startUnlockBtn, openingOpenNowBtn, lockedByOtherOpenNowBtn, buyFromShopBtn;
  Ref<Text> openingTimer, openingOpenNowCost, lockedByOtherOpenNowCost, buyFromShopCost;
  Ref<Text> goldReward, cardsReward;
  Ref<GridLayout> contentsGrid;
  Ref<ChestInfoPopupItem> contentsGridItemBlueprint;

  ChestInfoPopupParameters popupParameters;
};

}  // namespace Game
