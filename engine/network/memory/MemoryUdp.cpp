/*
 * Connects hosts inside one process by direct calls. A host enters itself in the port map that its
 * MemoryUdp owns, Connect finds the server there, and both ends then keep a pointer to each other
 * under one peer number. What happens to a link is appended to the event list of the host
 * concerned, where it waits for that host's Poll.
 */
#include "engine/network/memory/MemoryUdp.h"

#include <utility>

namespace GantryEngine {

class MemoryUdp::MemoryHost final : public UdpHost {
public:
  MemoryHost(MemoryUdp& owner, std::string connectionKey, std::uint16_t wantedPort, int maxIncoming)
      : udp(owner), key(std::move(connectionKey)), port(wantedPort), maxPeers(maxIncoming) {
    // Port 0 asks for a free one: the first such host gets 49152, the next 49153 while that one
    // lives. Clients come this way with room for 0 peers, so nobody can connect to them.
    if (port == 0)
      for (port = FIRST_FREE_PORT; udp.hosts.contains(port);) ++port;
    // A taken port leaves the map as it was. Since the constructor throws, the destructor doesn't
    // run, and the entry of the port's owner isn't erased.
    if (!udp.hosts.emplace(port, this).second) throw UdpException("Can't listen on " + GetEndPoint());
  }
  // Closing the links first makes the other hosts drop their pointers to this one.
  ~MemoryHost() override {
    while (!links.empty()) Disconnect(links.begin()->first);
    udp.hosts.erase(port);
  }

  UdpPeer Connect(const std::string&, std::uint16_t serverPort) override {
    // A failed attempt gets a number, too, so that the caller can match it with the event that
    // explains the failure.
    const UdpPeer peer = ++udp.lastPeer;
    const auto found = udp.hosts.find(serverPort);
    MemoryHost* server = found == udp.hosts.end() ? nullptr : found->second;
    if (server == nullptr || std::ssize(server->links) >= server->maxPeers) {
      events.push_back(
          {.kind = Kind::Disconnected, .peer = peer, .reason = DisconnectReason::ConnectionFailed});
    } else if (server->key != key) {
      events.push_back({.kind = Kind::Disconnected, .peer = peer, .reason = DisconnectReason::Rejected});
    } else {
      AddLink(peer, *server);
      server->AddLink(peer, *this);
    }
    return peer;
  }
  void Disconnect(UdpPeer peer) override {
    if (!links.contains(peer)) return;
    links[peer]->RemoveLink(peer, DisconnectReason::RemoteClose);
    RemoveLink(peer, DisconnectReason::LocalClose);
  }
  std::vector<UdpEvent> Poll() override { return std::exchange(events, {}); }
  int GetPing(UdpPeer peer) const override { return links.contains(peer) ? udp.ping : 0; }
  std::uint16_t GetPort() const override { return port; }

  void RaiseNetworkError(int socketError) {
    events.push_back({.kind = Kind::NetworkError, .endPoint = GetEndPoint(), .socketError = socketError});
  }

private:
  using Kind = UdpEvent::Kind;
  static constexpr std::uint16_t FIRST_FREE_PORT = 49152;

  void Queue(UdpPeer peer, std::string_view bytes) override {
    if (links.contains(peer))
      links[peer]->events.push_back({.kind = Kind::Message, .peer = peer, .bytes = std::string(bytes)});
  }
  void AddLink(UdpPeer peer, MemoryHost& other) {
    links[peer] = &other;
    events.push_back({.kind = Kind::Connected, .peer = peer, .endPoint = other.GetEndPoint()});
  }
  void RemoveLink(UdpPeer peer, DisconnectReason reason) {
    // The event reads the end point through the link, so it must be built before the link is
    // erased.
    events.push_back(
        {.kind = Kind::Disconnected, .peer = peer, .endPoint = links[peer]->GetEndPoint(), .reason = reason});
    links.erase(peer);
  }
  std::string GetEndPoint() const { return "127.0.0.1:" + std::to_string(port); }

  MemoryUdp& udp;
  std::string key;
  std::uint16_t port;
  int maxPeers;
  std::map<UdpPeer, MemoryHost*> links;
  std::vector<UdpEvent> events;
};

std::unique_ptr<UdpHost> MemoryUdp::StartClient(const UdpSettings& settings) {
  return std::make_unique<MemoryHost>(*this, settings.key, 0, 0);
}

std::unique_ptr<UdpHost> MemoryUdp::StartServer(const UdpSettings& settings, const std::string&,
                                                std::uint16_t port, int maxPeers) {
  return std::make_unique<MemoryHost>(*this, settings.key, port, maxPeers);
}

void MemoryUdp::RaiseNetworkError(int socketError) {
  for (const auto& [port, host] : hosts) host->RaiseNetworkError(socketError);
}

}  // namespace GantryEngine
