/*
 * Owns the port, the clients and the matches, and serves them in a fixed order each frame:
 * transport events first, then clients not yet in a match, then the matches. Bytes that arrive are
 * thus available to their client in the same frame, and a newly made match gets its first update
 * in it too. A client has one owner at a time, first the waiting list and then its match. Entries
 * dropped during a pass only become null and are erased after it, which keeps the iterators valid.
 */
#include "battle/session/testserver/BattleTestServer.h"

#include <algorithm>
#include <utility>

namespace GameBattle {

void BattleTestServer::StartListening() {
  if (Listening()) return;
  try {
    const int port = configuration.GetUdpPort();
    // Checked before the port is used: 70000 or -1 ends in the log below, and the server stays
    // stopped.
    if (!std::in_range<std::uint16_t>(port))
      throw ArgumentException("Invalid UDP port: " + std::to_string(port));
    netServer = GetUdp().StartServer({configuration.GetConnectionKey(), std::chrono::milliseconds(2000)},
                                     configuration.GetListenAddress(), port, MAX_CONNECTIONS);
  } catch (const std::exception& error) {
    logger.LogException(error);
  }
}

void BattleTestServer::StopListening() {
  // Clients reach the transport through GetNetServer, which dereferences the pointer, so they go
  // before it does.
  matches.clear();
  waitingClients.clear();
  netServer = nullptr;
}

void BattleTestServer::LogTraffic(const std::string& line) const {
  if (configuration.LogCommands()) logger.Log(line);
}

void BattleTestServer::Update(float deltaTime) {
  if (!Listening()) return;
  for (const UdpEvent& event : netServer->Poll()) OnTransportEvent(event);

  // The newest client is served first. If A connected before B and both requests for one battle
  // are handled in this frame, B opens the match and plays as Team1.
  for (auto client = waitingClients.rbegin(); client != waitingClients.rend(); ++client)
    UpdateWaitingClient(*client);
  // FindClient dereferences each entry, so no null may remain when the next events are handled.
  std::erase(waitingClients, nullptr);

  for (auto match = matches.rbegin(); match != matches.rend(); ++match)
    if (!(*match)->Update(deltaTime)) match->reset();
  std::erase(matches, nullptr);
}

void BattleTestServer::OnTransportEvent(const UdpEvent& event) {
  switch (event.kind) {
    case UdpEvent::Kind::Connected:
      LogTraffic("Peer connected from " + event.endPoint);
      waitingClients.push_back(std::make_unique<BattleTestMatchClient>(event.peer, event.endPoint, *this));
      break;
    case UdpEvent::Kind::Message:
      // A refused client is no longer found here, so whatever its peer still sends is ignored.
      if (BattleTestMatchClient* client = FindClient(event.peer)) client->OnPeerDataReceived(event.bytes);
      break;
    case UdpEvent::Kind::Disconnected:
      LogTraffic("Peer disconnected from " + event.endPoint);
      OnPeerDisconnected(event.peer);
      break;
    case UdpEvent::Kind::NetworkError:
      LogTraffic("Network error from " + event.endPoint +
                 ", socketErrorCode: " + std::to_string(event.socketError));
      break;
  }
}

void BattleTestServer::OnPeerDisconnected(UdpPeer peer) {
  if (BattleTestMatchClient* client = FindClient(peer)) client->OnPeerDisconnected();
  // A match that still waits for its second player has nobody left.
  std::erase_if(matches, [peer](const auto& match) {
    // Waiting clients are served before matches, so without this one of them could still be paired
    // with the departed player in this frame. The first client exists from the constructor on.
    return match->GetState() == BattleTestMatchState::WaitingPlayers &&
           match->GetClients()[0]->GetPeer() == peer;
  });
}

BattleTestMatchClient* BattleTestServer::FindClient(UdpPeer peer) const {
  for (const auto& client : waitingClients)
    if (client->GetPeer() == peer) return client.get();
  for (const auto& match : matches)
    for (const auto& client : match->GetClients())
      if (client->GetPeer() == peer) return client.get();
  return nullptr;
}

// Takes the list's own slot by reference: both a dropped client and one moved into a match leave
// null there for Update to erase.
void BattleTestServer::UpdateWaitingClient(std::unique_ptr<BattleTestMatchClient>& client) {
  // A refused client is forgotten but stays connected, so that it can read why.
  if (!client->Update() || client->GetState() == BattleTestMatchClientState::InvalidLogin)
    client = nullptr;
  else if (client->GetState() == BattleTestMatchClientState::WaitingStartBattle)
    AddToMatch(std::move(client));
}

void BattleTestServer::AddToMatch(std::unique_ptr<BattleTestMatchClient> client) {
  // Matches in any state are searched, so a battle id stays taken until its match is erased. A
  // third client, or a second one with the same player id, is disconnected.
  const auto found = std::find_if(matches.begin(), matches.end(), [&](const auto& match) {
    return match->GetFindOptions().battleId == client->GetFindOptions().battleId;
  });
  if (found == matches.end())
    matches.push_back(std::make_unique<BattleTestMatch>(*this, std::move(client)));
  else if ((*found)->GetState() == BattleTestMatchState::WaitingPlayers &&
           !(*found)->HasPlayer(client->GetPlayer().id))
    (*found)->AddClient(std::move(client));
  else
    client->Disconnect();
}

}  // namespace GameBattle
