#pragma once

#include "menus/chests/ChestUI.h"
#include "menus/chests/FreeChestsUI.h"
#include "menus/home/QuestChestUI.h"
#include "menus/home/TutorialProgressUI.h"
#include "menus/main/MainScreenTab.h"
#include "model/battle/BattleConfigurationData.h"
#include "model/battle/BattleConnectionConnectorType.h"
#include "ui/common/pictures/PlanetHolderUI.h"
#include "ui/common/widgets/HideableUIElement.h"
#include "ui/framework/interactables/ClickEventListener.h"

namespace Game {

/// The tab from which battles start. It shows the player's planet, chests and quest.
class MainScreenTabHome final : public MainScreenTab {
public:
  using ConnectorType = GameBattle::BattleConnectionConnectorType;

  static void Describe(Class<MainScreenTabHome>& c);

  /// The rules to ask for: the developer's own, or with cheats when a tester trains. Otherwise null, which
  /// leaves them to matchmaking.
  static std::shared_ptr<GameBattle::BattleConfigurationData> GetBattleConfiguration(
      ConnectorType connectorType);

  // Scripts show one of these lists and hide the other.
  std::vector<Ref<HideableUIElement>> tutorialModeContainers, defaultModeContainers;
  Ref<TutorialProgressUI> tutorialProgress;
  Ref<ChestsContainerUI> chestsContainer;

protected:
  void OnAwake() override;
  void OnTabInit() override;
  void OnTabRefresh() override;
  void OnTabFocusLost() override { questChest->CloseQuestTooltip(); }

private:
  void UpdateMap();
  void UpdateChests();
  void OnStartMultiplayerBattleButtonClicked();
  void OnStartSinglePlayerBattleButtonClicked();
  static void StartBattleClicked(const std::string& mapId, ConnectorType battleConnectorType);
  void OnOpenFreeChestClicked();
  void OnOpenQuestChestClicked();
  static void ShowRewards(const std::string& chestId, const GamePlayer::Rewards& rewards);

  Ref<ClickEventListener> containerClickListener;
  Ref<Text> playerNameText, trophiesText, versionText;
  Ref<PlanetHolderUI> planetHolder;
  Ref<Button> startMultiplayerBattleButton, startSinglePlayerBattleButton, profileButton, mapSelector;
  Ref<FreeChestsUI> freeChests;
  Ref<QuestChestUI> questChest;
  std::string shownMapId;
};

}  // namespace Game
