/*
 * Registers the classes, then fills a host with launch options, engine, resources and preferences
 * before it asks for the first scene. The order matters: the preferences' folder depends on the
 * server address, which has to be filled in first when the options name none.
 */
#include "app/StartClient.h"

#include "app/RegisterApp.h"
#include "battle/flow/RegisterBattleFlow.h"
#include "battle/hud/RegisterBattleHud.h"
#include "battle/session/RegisterBattleSession.h"
#include "battle/view/RegisterBattleView.h"
#include "devtools/RegisterDevTools.h"
#include "engine/StartEngine.h"
#include "engine/preferences/Preferences.h"
#include "engine/scene/Host.h"
#include "foundation/RegisterFoundation.h"
#include "foundation/startup/Arguments.h"
#include "menus/RegisterMenus.h"
#include "model/RegisterModel.h"
#include "scripting/RegisterScripting.h"
#include "server/RegisterServer.h"
#include "server/Server.h"
#include "tasks/subtasks/GeneralSteps.h"
#include "ui/common/RegisterCommonUI.h"
#include "ui/framework/RegisterUIFramework.h"

namespace Game {

using namespace GantryEngine;

void RegisterClient() {
  static bool registered = false;
  // The exchange returns the old value: false on the first call, which goes on, and true on a
  // later one, which returns before anything is registered twice.
  if (std::exchange(registered, true)) return;
  // From the ground up: a floor may set what it owes those below.
  for (const auto floor : {RegisterEngine, Solvane::RegisterFoundation, Solvane::RegisterTasks,
                           Solvane::RegisterUIFramework, RegisterModel, RegisterCommonUI, RegisterServer,
                           RegisterBattleSession, RegisterBattleView, RegisterBattleHud, RegisterBattleFlow,
                           RegisterMenus, RegisterScripting, RegisterDevTools, RegisterApp})
    floor(Registry::Instance());
}

void StartClient(Host& host, Backends backends, Solvane::LaunchOptions options) {
  RegisterClient();
  // The host owns the options from here on, and this reference writes to the host's object, not to
  // the moved-from parameter.
  auto& launch = host.Add(std::make_unique<Solvane::LaunchOptions>(std::move(options)));
  AddEngine(host, std::move(backends));
  AddResources(host);
  if (launch.server.empty()) launch.server = GameServer::Server::ReadAuthoredUrl();  // it names the profile
  host.Add(std::make_unique<Preferences>(launch.GetProfileFolder()));
  // Tested here so that a wrong name fails at the start and not in a later frame.
  if (!GetResources().Load<SceneNode>("Scenes/" + launch.scene))
    throw Solvane::UsageException("There is no scene " + launch.scene);
  if (launch.dev) GetScenes().Load("Dev");
  GetScenes().Load(launch.scene);
}

}  // namespace Game
