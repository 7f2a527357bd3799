// A popup of the menus that has been open before opens, draws its first frame to the null device, and closes.
// None should take more than 8 ms. Last results on one core of a server, release build, in µs:
//
//   CardInfoOfFiveShips  1290    ShopGoldInfo       180    PlayerLevelUp     280
//   CardInfoOfAGadget    1010    PlanetInfo         980    Settings          440
//   CardLevelUp           240    PlanetChests       370    LanguageSelector  180
//   ChestInfo             400    PlanetTransition   310    ChangeName        180
//   ChestReward           440    PlayerProfile     1080

#include <benchmark/benchmark.h>

#include "engine/drawing/Drawing.h"
#include "menus/cards/CardInfoPopup.h"
#include "menus/cards/CardLevelUpPopup.h"
#include "menus/planets/PlanetChestsPopup.h"
#include "menus/planets/PlanetInfoPopup.h"
#include "menus/planets/PlanetTransitionPopup.h"
#include "menus/profile/PlayerProfilePopup.h"
#include "menus/rewards/ChestInfoPopup.h"
#include "menus/rewards/ChestRewardPopup.h"
#include "menus/shop/ShopGoldInfoPopup.h"
#include "model/catalogs/Catalogs.h"
#include "model/game/GameData.h"
#include "tools/robot/Robot.h"
#include "ui/framework/UIManager.h"

namespace Game {
namespace {

using GameCatalog::Catalogs;
using GamePlayer::GameData;

// The id has to be in the catalogue, because the card found is dereferenced at once.
void OpenCardInfo(const char* cardId) {
  const auto card = Catalogs::Instance().GetCards().FindById(cardId);
  CardInfoPopup::Show(*card, *card->GetLevelDefinition(0), CardButtonType::Upgrade | CardButtonType::Use);
}

void OpenChestInfo() {
  ChestInfoPopupParameters parameters;
  parameters.chestDefinition = Catalogs::Instance().GetChests().FindById("courier_Vault");
  parameters.buyFromShop = true;
  UIManager::Instance()->ShowPopup<ChestInfoPopup>(ChestInfoPopup::POPUP_NAME, parameters);
}

void OpenChestReward() {
  using namespace GamePlayer;
  // The popup is told its rewards, here a single one of gold, so no chest has to be opened first.
  ChestRewardPopup::Show(Catalogs::Instance().GetChests().FindById("courier_Vault"),
                         {std::make_shared<RewardData>(RewardType::Gold, 100)});
}

void OpenShopGoldInfo() {
  ShopGoldInfoPopupParameters parameters;
  parameters.item = ShopItemUIData(Catalogs::Instance().GetShopItems().FindById("Shop_GoldHoard"));
  UIManager::Instance()->ShowPopup<ShopGoldInfoPopup>(ShopGoldInfoPopup::POPUP_NAME, parameters);
}

void OpenPlanetTransition() {
  // Needs a catalogue with two maps or more; `at` throws otherwise.
  const auto& maps = Catalogs::Instance().GetMaps().GetEntries();
  PlanetTransitionPopup::Show(maps.at(0), maps.at(1), true, nullptr);
}

// The benchmark's argument is an index into this table, and the name becomes the label of its
// result. The openers are plain function pointers, so a lambda here cannot capture anything. A new
// entry is measured without further changes, provided that its popup is the top one a frame after
// opening.
const std::pair<const char*, void (*)()> MENU_POPUPS[] = {
    {"CardInfoOfFiveShips", [] { OpenCardInfo("Card_Shoal"); }},
    {"CardInfoOfAGadget", [] { OpenCardInfo("Card_Torpedo"); }},
    {"CardLevelUp",
     [] { CardLevelUpPopup::Show(*Catalogs::Instance().GetCards().FindById("Card_Shoal"), 0, 1); }},
    {"ChestInfo", OpenChestInfo},
    {"ChestReward", OpenChestReward},
    {"ShopGoldInfo", OpenShopGoldInfo},
    {"PlanetInfo", [] { PlanetInfoPopup::Show(GameData::GetCurrentMap()); }},
    {"PlanetChests", [] { PlanetChestsPopup::Show(GameData::GetCurrentMap()); }},
    {"PlanetTransition", OpenPlanetTransition},
    {"PlayerProfile", [] { PlayerProfilePopup::Show(GameData::GetPlayer()); }},
    {"PlayerLevelUp", [] { UIManager::Instance()->ShowPopup("PlayerLevelUpPopup"); }},
    {"Settings", [] { UIManager::Instance()->ShowPopup("SettingsPopup"); }},
    {"LanguageSelector", [] { UIManager::Instance()->ShowPopup("LanguageSelectorPopup"); }},
    {"ChangeName", [] { UIManager::Instance()->ShowPopup("ChangeNamePopup"); }}};

void PopupOpens(benchmark::State& state) {
  const auto& popup = MENU_POPUPS[state.range(0)];
  // Without the label, the results would tell the popups apart only by their index.
  state.SetLabel(popup.first);
  // The robot and the wait for the main screen come before the timed loop, so starting the client
  // does not count.
  Robots::Robot robot;
  robot.Wait("MainScreen");
  GetDrawing().rendering = true;
  const auto openAndClose = [&] {
    popup.second();
    // Lets one frame pass while the popup is open, so that its first drawing is part of the time.
    robot.Pass(Robots::Robot::FRAME);
    // The openers return nothing, so the popup is reached through the manager. This closes the
    // same way for every entry of the table.
    UIManager::Instance()->GetTopPopup()->ForceClose();
  };
  // One untimed round, which keeps the cost of the very first opening out of the results.
  openAndClose();
  for (auto _ : state) openAndClose();
}
// DenseRange includes both ends, hence the - 1: the 14 entries give the arguments 0 to 13.
BENCHMARK(PopupOpens)->DenseRange(0, std::size(MENU_POPUPS) - 1)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Game
