#pragma once

#include "battle/session/testserver/BattleTestServer.h"
#include "engine/panels/Panels.h"
#include "foundation/singletons/SceneActorSingleton.h"

namespace GameBattle {

/// Hosts the development battle server, which listens when the client is started with -listen.
class BattleTestServerBehavior final : public SceneActorSingleton<BattleTestServerBehavior>,
                                       public PanelOwner,
                                       public BattleTestServerLogger,
                                       public BattleTestServerExternalApiReporter,
                                       public BattleTestServerConfiguration {
public:
  static void Describe(Class<BattleTestServerBehavior>& c);

  int udpPort = 8999;  // -port replaces it; the offline matchmaking sends its clients here
  bool logCommands = true;
  std::string apiServerUrl = "http://127.0.0.1:8090";

  /// Opens the port: on loopback, unless -listen names an address. Port 0 becomes a free one.
  void StartListening();
  /// Closes the port and drops all matches.
  void StopListening() { battleTestServer.StopListening(); }
  bool Listening() const { return battleTestServer.Listening(); }
  /// Whether somebody has asked for a battle and waits for the second player.
  bool HasWaitingPlayer() const;

  void LogException(const std::exception& error) override { GetLog().Exception(error); }
  void Log(const std::string& line) override { GetLog().Info(line); }
  void ReportBattleFinished(const std::string& serverUrl, const std::string& battleId,
                            const std::string& winningLoginId,
                            std::function<void(bool)> onReportCompleted) override;
  int GetBattleDuration() const override;
  int GetSuddenDeathDuration() const override;
  std::string GetListenAddress() const override;
  int GetUdpPort() const override { return udpPort; }
  std::string GetConnectionKey() const override;
  bool LogCommands() const override { return logCommands; }
  std::string GetApiServerUrl() const override { return apiServerUrl; }

  void OnUpdate() override;
  void OnPanel(Panels& panels) override;

protected:
  void Initialize() override;
  void Destroy() override { StopListening(); }

private:
  BattleTestServer battleTestServer{*this, *this, *this};
  std::string localAddress;  // looked up for the overlay, once
};

}  // namespace GameBattle
