/*
 * Adds the classes of the server client and the account services to the registry, and arranges for
 * their static data to be cleared when the host ends.
 */
#include "server/RegisterServer.h"

#include "engine/scene/Statics.h"
#include "server/Server.h"
#include "server/account/LocalProperties.h"
#include "server/account/Settings.h"
#include "server/account/SocialManager.h"
#include "server/analytics/AnalyticsManager.h"
#include "server/services/GameNotificationsManager.h"
#include "server/services/MusicManager.h"

namespace Game {

void RegisterServer(GantryEngine::Registry& registry) {
  registry.Add<GameServer::Server>();
  registry.Add<GameSettings::Settings>();
  registry.Add<GameSocial::SocialManager>();
  registry.Add<GameAnalytics::AnalyticsManager>();
  registry.Add<GameMusic::MusicManager>();
  registry.Add<GameLocalNotifications::GameNotificationsManager>();

  // These values are static and outlive the registered objects, so without the reset the next host
  // would start with them.
  GantryEngine::ResetWhenHostEnds([] {
    GameSettings::Settings::debugSettings = {};
    GameSettings::LocalProperties::SetProperties({});
  });
}

}  // namespace Game
