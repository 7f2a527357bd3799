/*
 * Runs the home tab: it shows the player's name, trophies, map and chests, and starts battles and
 * chest openings. A refresh reads everything from GameData, but redraws map and chests only when
 * they have changed. Both battle buttons meet in StartBattleClicked, which sets the connector
 * before it asks for a battle. Both kinds of chest check on the client whether they can be opened,
 * send a request and pass the reply's rewards to ShowRewards.
 */
#include "menus/home/MainScreenTabHome.h"

#include <algorithm>

#include "battle/session/BattleLogic.h"
#include "battle/session/connection/BattleConnectionClient.h"
#include "battle/session/connection/BattleConnectionClientConnectorSingleplayer.h"
#include "engine/registry/Class.h"
#include "foundation/localization/LocalizationHelper.h"
#include "foundation/localization/LocalizationManager.h"
#include "menus/main/MenuUtils.h"
#include "menus/planets/PlanetInfoPopup.h"
#include "menus/profile/PlayerProfilePopup.h"
#include "menus/rewards/ChestRewardPopup.h"
#include "model/catalogs/Catalogs.h"
#include "model/catalogs/GameConstants.h"
#include "model/game/GameData.h"
#include "model/game/GameLogic.h"
#include "model/player/PlayerData.h"
#include "server/analytics/AnalyticsManager.h"
#include "ui/common/CountFromOne.h"

namespace Game {

using GamePlayer::ChestData;
using GamePlayer::GameData;

void MainScreenTabHome::Describe(Class<MainScreenTabHome>& c) {
  using Self = MainScreenTabHome;
  c.Name("Game.UI.MainScreenTabHome").Extends<MainScreenTab>();
  c.Field<&Self::containerClickListener>("containerClickListener");
  c.Field<&Self::tutorialModeContainers>("tutorialModeContainers");
  c.Field<&Self::defaultModeContainers>("defaultModeContainers");
  c.Field<&Self::playerNameText>("playerNameText").Field<&Self::trophiesText>("trophiesText");
  c.Field<&Self::versionText>("versionText").Field<&Self::planetHolder>("planetHolder");
  c.Field<&Self::startMultiplayerBattleButton>("startMultiplayerBattleButton");
  c.Field<&Self::startSinglePlayerBattleButton>("startSinglePlayerBattleButton");
  c.Field<&Self::profileButton>("profileButton").Field<&Self::mapSelector>("mapSelector");
  c.Field<&Self::chestsContainer>("chestsContainer").Field<&Self::freeChests>("freeChests");
  c.Field<&Self::questChest>("questChest").Field<&Self::tutorialProgress>("tutorialProgress");
}

void MainScreenTabHome::OnAwake() {
  using Self = MainScreenTabHome;
  MainScreenTab::OnAwake();
  // The quest tooltip is closed from many places in this tab: here, on swipes, on taps on chests
  // and when the tab loses focus.
  containerClickListener->onPointerUp.Add(this, [this](PointerEvent&) { questChest->CloseQuestTooltip(); });
  startMultiplayerBattleButton->onClick.Add(this, &Self::OnStartMultiplayerBattleButtonClicked);
  startSinglePlayerBattleButton->onClick.Add(this, &Self::OnStartSinglePlayerBattleButtonClicked);
  profileButton->onClick.Add(this, [] { PlayerProfilePopup::Show(GameData::GetPlayer()); });
  mapSelector->onClick.Add(this, [] { PlanetInfoPopup::Show(GameData::GetCurrentMap()); });
  freeChests->onOpenClicked.Add(this, &Self::OnOpenFreeChestClicked);
  questChest->onOpenClicked.Add(this, &Self::OnOpenQuestChestClicked);
}

void MainScreenTabHome::OnTabInit() {
  // The tab may have no pager around it, and then there is no swipe to listen for.
  if (const auto pager = GetMainScrollDragListener())
    pager->onBeginDrag.Add(this, [this](PointerEvent&) { questChest->CloseQuestTooltip(); });
  versionText->SetText(GetClientVersionText());
}

// --- What the tab shows ---

void MainScreenTabHome::OnTabRefresh() {
  playerNameText->SetText(GameData::GetPlayer()->GetName());
  trophiesText->SetText(std::to_string(GameData::GetPlayer()->GetMMR()));
  UpdateMap();
  UpdateChests();
  // The quest chest is not refreshed here, since it does that itself about once a second.
  freeChests->Refresh();
}

void MainScreenTabHome::UpdateMap() {
  const auto map = GameData::GetCurrentMap();
  // Stores the new id and compares the old one in a single step, so the planet and the label are
  // rebuilt only when the map changes and not on each refresh.
  if (std::exchange(shownMapId, map->GetId()) == map->GetId()) return;
  if (!map->GetView()) GetLog().Error("Missing view of map " + map->GetId());
  planetHolder->ShowPlanet(map->GetView());
  LocalizationHelper::RefreshLabels(mapSelector->GetNode(),
                                    {{"stadiumNumber", CountFromOne(map->GetMapNumber())}});
}

// Rebuilds the slots only when the player's chests differ from those on display. Shown and owned
// chests are compared as pointers, so a chest whose data object was replaced counts as changed
// even if its contents are equal.
void MainScreenTabHome::UpdateChests() {
  const GamePlayer::ChestsData& chests = GameData::GetPlayer()->GetInventory().GetChests();
  std::vector<std::shared_ptr<ChestData>> shown;
  for (const Ref<ChestUI>& slot : chestsContainer->GetUIItems())
    if (!slot->GetItem()->IsEmpty()) shown.push_back(slot->GetItem());
  auto owned = chests.GetChests();
  // The widgets were created in slot order, so the owned chests need the same order before the two
  // lists can be compared.
  std::ranges::stable_sort(owned, {}, &ChestData::GetSlotNumber);
  // The first test matters for a player without chests: both lists are empty and equal, yet the
  // empty slots still have to be built once.
  if (!chestsContainer->GetUIItems().empty() && shown == owned) return;

  std::vector<std::shared_ptr<ChestData>> slots;
  // Slots are numbered from 0, and each gets an item. With a maximum of 4 and chests in slots 0
  // and 2, placeholders fill 1 and 3.
  for (int slot = 0; slot < chests.GetMax(); ++slot)
    slots.push_back(chests.FindChestBySlotNumber(slot).ValueOr(ChestData::BuildEmptyChest(slot)));
  chestsContainer->ShowWithItems(slots, Bound(this, [this](ChestUI&) { questChest->CloseQuestTooltip(); }));
  // Up to four slots keep their full size; five are scaled to 0.8 and eight to 0.5.
  const float scale = std::min(1.0F, 4.0F / float(slots.size()));  // the tab is as wide as four slots
  chestsContainer->GetTransform().SetLocalScale(Vector3::one * scale);
}

// --- Battles ---

void MainScreenTabHome::OnStartMultiplayerBattleButtonClicked() {
  StartBattleClicked(GameData::GetCurrentMap()->GetId(), ConnectorType::Multiplayer);
}

void MainScreenTabHome::OnStartSinglePlayerBattleButtonClicked() {
  // Set before the battle is requested, and looked up at each press, so the name follows the
  // language in use at that time.
  GameBattle::BattleLogic::Instance()->overrideOpponentName =
      LocalizationManager::Instance()->GetText("TID_trainer");
  StartBattleClicked(GameData::GetGameConstants().GetTrainingMapId(), ConnectorType::Singleplayer);
}

// Both buttons end here. The connector type has to be set first, because FindBattle is not given
// it as an argument. The configuration may be null.
void MainScreenTabHome::StartBattleClicked(const std::string& mapId, ConnectorType battleConnectorType) {
  const auto player = GameData::GetPlayer();
  GameBattle::BattleConnectionClient::Instance()->SetConnectorType(battleConnectorType);
  GameLogic::Instance()->FindBattle({mapId, ""}, player->GetDeck(),
                                    GetBattleConfiguration(battleConnectorType));
  // Reporting is optional: without an analytics manager the search goes ahead all the same.
  GameAnalytics::AnalyticsManager::IfAvailable([&](GameAnalytics::AnalyticsManager& analytics) {
    analytics.SearchBattle(*player, battleConnectorType);
  });
}

// The first match decides. Custom debug settings win for both connector types. With the default
// settings, a tester who presses the multiplayer button gets null, as any other player does, and
// one who trains gets the default rules with cheats on.
std::shared_ptr<GameBattle::BattleConfigurationData> MainScreenTabHome::GetBattleConfiguration(
    ConnectorType connectorType) {
  auto& debugSettings = GameBattle::BattleConnectionClientConnectorSingleplayer::debugSettings;
  if (!debugSettings.useDefaultConfiguration) return debugSettings.GetBattleConfiguration();
  if (connectorType == ConnectorType::Multiplayer || !GameData::IsRoleAdminOrTester()) return nullptr;
  auto rules = GameBattle::BattleConfigurationData::DefaultConfiguration(GameData::GetGameConstants());
  rules->cheatsEnabled = true;
  return rules;
}

// --- Free chests and the quest's ---

void MainScreenTabHome::OnOpenFreeChestClicked() {
  questChest->CloseQuestTooltip();
  const auto& player = GameData::GetPlayer();
  // Compared with the server's time and not the device's, so a wrong local clock does not decide
  // whether the request is sent.
  if (!player->GetFreeChest().CanBeOpened(GetServerNow())) return;
  const auto onOpened = Bound(this, [](const GamePlayer::OpenFreeChestActionResponse& reply) {
    // The reply holds just the rewards; the chest shown with them comes from the game constants.
    ShowRewards(GameData::GetGameConstants().GetFreeChestId(), reply.GetRewards());
  });
  const ServerWait wait;
  // Success and failure both go through the wait object; on failure it is given nothing further to
  // run.
  GameServer::Server::Instance()->OpenFreeChest(GamePlayer::OpenFreeChestActionParameter(player),
                                                wait.Then(onOpened), wait.Then());
}

void MainScreenTabHome::OnOpenQuestChestClicked() {
  const auto& player = GameData::GetPlayer();
  // The quest chest raises its event on each tap, also while the quest is still running, so this
  // check is what keeps such taps from sending a claim.
  if (!player->GetQuests().GetActiveQuest()->CanBeClaimed(GameCatalog::Catalogs::Instance().GetQuests(),
                                                          *player))
    return;
  const auto onClaimed = Bound(this, [](const GameQuest::ClaimActiveQuestActionResponse& reply) {
    ShowRewards(GameData::GetGameConstants().GetQuestChestId(), reply.GetRewardResponses());
  });
  const ServerWait wait;
  GameServer::Server::Instance()->ClaimActiveQuest(GameQuest::ClaimActiveQuestActionParameter(player),
                                                   wait.Then(onClaimed), wait.Then());
}

void MainScreenTabHome::ShowRewards(const std::string& chestId, const GamePlayer::Rewards& rewards) {
  ChestRewardPopup::Show(GameCatalog::Catalogs::Instance().GetChests().FindById(chestId), rewards);
}

}  // namespace Game
