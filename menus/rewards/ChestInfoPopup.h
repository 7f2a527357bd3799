#pragma once

// Tells what a chest holds and offers one action: to start opening it, to open it now for gems, or to buy it.
// Whoever opens the popup carries the action out and closes it.

#include "menus/chests/ChestUI.h"
#include "menus/rewards/ChestContents.h"
#include "model/catalogs/ChestDefinition.h"
#include "model/catalogs/MapDefinition.h"
#include "model/player/ChestData.h"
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

class ChestInfoPopup final : public UIPopupWith<ChestInfoPopupParameters>, public ChestContents {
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
  void ShowAction();
  void ShowPriceAndTime();

  Ref<Transform> chestContainer;
  std::vector<Ref<Transform>> popupContainers;  // centred in the shop
  std::vector<Ref<SceneNode>> smallPopupContainers, bigPopupContainers;
  Ref<SceneNode> startUnlockContainer, buyFromShopContainer, openingContainer, lockedByOtherContainer;
  Ref<SceneNode> slotPointersContainer, homeContainer, shopContainer;
  Ref<Button> startUnlockBtn, openingOpenNowBtn, lockedByOtherOpenNowBtn, buyFromShopBtn;
  Ref<Text> openingTimer, openingOpenNowCost, lockedByOtherOpenNowCost, buyFromShopCost;

  ChestInfoPopupParameters popupParameters;
};

}  // namespace Game
