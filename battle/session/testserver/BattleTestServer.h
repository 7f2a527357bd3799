#pragma once

// A battle server for development that runs inside the client: it greets clients, pairs the two that ask for
// the same battle id, and runs their matches. It cannot check a login's token, which another server issues,
// so it trusts whoever has the connection key.

#include "battle/session/testserver/BattleTestMatch.h"
#include "battle/session/testserver/BattleTestServerHost.h"

namespace GameBattle {

class BattleTestServer {
public:
  /// The host's three parts must outlive the server.
  BattleTestServer(BattleTestServerLogger& hostLogger, BattleTestServerExternalApiReporter& hostReporter,
                   const BattleTestServerConfiguration& hostConfiguration)
      : logger(hostLogger), externalApiReporter(hostReporter), configuration(hostConfiguration) {}

  /// Opens the port. A failure is logged and leaves the server stopped.
  void StartListening();
  /// Closes the port and drops all clients and matches.
  void StopListening();
  bool Listening() const { return netServer != nullptr; }
  /// Serves one frame: at most one command of each client.
  void Update(float deltaTime);

  /// The transport, while the server is listening.
  UdpHost& GetNetServer() const { return *netServer; }
  BattleTestServerLogger& GetLogger() const { return logger; }
  BattleTestServerExternalApiReporter& GetExternalApiReporter() const { return externalApiReporter; }
  const BattleTestServerConfiguration& GetConfiguration() const { return configuration; }
  const std::vector<std::unique_ptr<BattleTestMatch>>& GetMatches() const { return matches; }
  /// Logs a line if the configuration asks for the traffic.
  void LogTraffic(const std::string& line) const;

private:
  static constexpr int MAX_CONNECTIONS = 512;

  void OnTransportEvent(const UdpEvent& event);
  void OnPeerDisconnected(UdpPeer peer);
  BattleTestMatchClient* FindClient(UdpPeer peer) const;
  void UpdateWaitingClient(std::unique_ptr<BattleTestMatchClient>& client);
  void AddToMatch(std::unique_ptr<BattleTestMatchClient> client);

  BattleTestServerLogger& logger;
  BattleTestServerExternalApiReporter& externalApiReporter;
  const BattleTestServerConfiguration& configuration;
  std::unique_ptr<UdpHost> netServer;
  std::vector<std::unique_ptr<BattleTestMatchClient>> waitingClients;  // in no match yet
  std::vector<std::unique_ptr<BattleTestMatch>> matches;
};

}  // namespace GameBattle
