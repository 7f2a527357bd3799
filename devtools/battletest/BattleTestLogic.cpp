/*
 * Runs the test scene as a cycle of states: one logs in and loads the game data, one starts a long
 * battle under test rules, and one tears everything down. Loading and Reload poll their steps on
 * each update and switch by themselves when these are done, whereas Battle is left only by a
 * switch from outside, such as BattleTestLogic::Reload. The chosen map travels from one round to
 * the next through the preferences, which are read when Battle is entered.
 */
#include "devtools/battletest/BattleTestLogic.h"

#include "battle/flow/BattleTeardown.h"
#include "battle/session/BattleLogic.h"
#include "battle/session/connection/BattleConnectionClient.h"
#include "battle/view/Namespaces.h"
#include "devtools/TestSceneLoading.h"
#include "engine/device/Device.h"
#include "engine/drawing/Drawing.h"
#include "engine/preferences/Preferences.h"
#include "loading/ReloadSteps.h"
#include "model/catalogs/Catalogs.h"
#include "model/game/GameData.h"
#include "model/game/PlayerUtils.h"
#include "model/player/PlayerData.h"
#include "model/views/ViewCatalogs.h"
#include "server/Server.h"
#include "ui/common/popups/MessagePopup.h"
#include "ui/framework/widgets/PixelDragThreshold.h"

namespace Game {

using GamePlayer::GameData;

namespace {

constexpr const char* SELECTED_MAP_KEY = "BattleTestSelectedMapId";
constexpr int TEST_BATTLE_SECONDS = 24 * 60 * 60;

/// Logs in as a new player and loads the packaged data. A failed login leaves the loading screen standing.
class BattleTestStateLoading final : public BattleTestStateLogic {
  void OnEnterState() override {
    loading.Begin();
    TryLogin();
  }

  void OnUpdateState() override {
    if (loading.Finished(stateTime, stateUpdatesCount)) stateMachine->SwitchToState(BattleTest::Battle);
  }

  // This also runs again after a refused login, so the progress bar goes back to 0 first.
  void TryLogin() {
    loading.GetScreen().SetProgress(0);
    loading.GetScreen().SmoothProgressTo(5);
    GameServer::Server::Instance()->Login(
        {"", "", GameCommon::ClientConstants::ClientVersion, GamePlayer::PlayerUtils::GetPlatformType()},
        Bound(&loading.GetScreen(), [this](const auto& response) { OnLoginOk(response); }));
  }

  // A response that carries a server status counts as a refusal. The popup's result is ignored:
  // however it is closed, the login is tried again, and loading starts only after a response
  // without a status.
  void OnLoginOk(const GamePlayer::LoginActionResponse& response) {
    if (const auto& status = response.GetServerStatus()) {
      MessagePopup::Show(status->GetStatusDescription(), {},
                         OnResult(&loading.GetScreen(), [this](UIPopupResult) { TryLogin(); }));
      return;
    }
    // The response is captured as a copy, because the step may run after this callback has
    // returned and its reference has expired.
    loading.Load(20, [login = response] {
      GameData::Init(login.GetLoginId(), login.GetSessionToken(), login.GetUserRole(), login.GetPlayer());
      login.GetPlayer()->CheckAndFixIntegrity(GameCatalog::Catalogs::Instance());
    });
  }

  TestSceneLoading loading;
};

// The teardown happens once, on entry. The steps then advance with each update until they call
// back, and only then does the scene return to Loading.
class BattleTestStateReload final : public BattleTestStateLogic {
  void OnEnterState() override { ReloadSteps::TearDown(AbandonBattle); }
  void OnUpdateState() override {
    steps.Update(*BattleTestLogic::Instance(), [this] { stateMachine->SwitchToState(BattleTest::Loading); });
  }

  ReloadSteps steps;
};

}  // namespace

void BattleTestLogic::Describe(Class<BattleTestLogic>& c) { c.Name("BattleTest.Model.BattleTestLogic"); }

void BattleTestLogic::OnSetupStates() {
  AddState<BattleTestStateLoading>(BattleTest::Loading);
  AddState<BattleTestStateBattle>(BattleTest::Battle);
  AddState<BattleTestStateReload>(BattleTest::Reload);
}

std::string BattleTestStateBattle::GetSavedSelectedMapId() {
  // A map that has been removed since would cancel every battle, before the tester could choose another.
  const std::string stored = GetPreferences().GetText(SELECTED_MAP_KEY);
  const bool known = GameCatalog::ViewCatalogs::Instance().GetMaps().FindById(stored) != nullptr;
  // The fallback reads GameData, which is filled after the login, so this needs the Loading state
  // to be done.
  return known ? stored : GameData::GetCurrentMap()->GetId();
}

void BattleTestStateBattle::SaveSelectedMapId(const std::string& mapId) {
  GetPreferences().SetText(SELECTED_MAP_KEY, mapId);
  GetPreferences().Save();
}

void BattleTestStateBattle::OnEnterState() {
  // These settings are global. Setting them on each entry keeps a new battle independent of what
  // the last one left behind.
  GetTime().SetTimeScale(1);
  GetDevice().SetScreenSleep(false);
  GetDrawing().SetAmbientLight(WHITE);
  // OnExitState undoes this, so the changed threshold lasts only as long as the state.
  if (const auto threshold = PixelDragThreshold::Find()) threshold->SetPrevPixelDragThreshold();
  // Comes before FindBattle, so that the request already goes through the single-player connector.
  BattleConnectionClient::Instance()->SetConnectorType(BattleConnectionConnectorType::Singleplayer);

  const auto rules = BattleConfigurationData::DefaultConfiguration(GameData::GetGameConstants());
  rules->cheatsEnabled = true;
  rules->battleDuration = TEST_BATTLE_SECONDS;
  rules->useAI = false;
  rules->immuneMainShips = true;
  rules->dummyMainShips = true;
  rules->startTimeDelay = fint::zero;
  BattleLogic::Instance()->FindBattle({GetSavedSelectedMapId(), ""}, GameData::GetPlayer()->GetDeck(), rules);
}

void BattleTestStateBattle::OnExitState() {
  if (const auto threshold = PixelDragThreshold::Find()) threshold->ResetPixelDragThreshold();
}

}  // namespace Game
