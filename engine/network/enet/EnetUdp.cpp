/*
 * Opens clients and servers that each run on a worker, and gives the caller a thin host that talks
 * to it through the mailbox. Clients are owned by the list here, so a worker can outlive its host
 * until it reports that it has finished. Servers are only observed, and an expired entry means
 * that the server is gone.
 */
#include "engine/network/enet/EnetUdp.h"

#include <arpa/inet.h>
#include <ifaddrs.h>
#include <net/if.h>

#include "engine/network/enet/EnetWorker.h"

namespace GantryEngine {

namespace {

/// The caller's side of a host: every operation is a note in the worker's mailbox.
class EnetHost final : public UdpHost {
public:
  explicit EnetHost(std::shared_ptr<EnetWorker> running) : worker(std::move(running)) {}
  ~EnetHost() override { worker->Stop(); }

  UdpPeer Connect(const std::string& host, std::uint16_t port) override {
    // The number is given out before the worker sees the request, so the caller can already match
    // later events to it.
    const UdpPeer peer = worker->mailbox.NewPeer();
    worker->mailbox.Post({Request::Connect, peer, host, port});
    return peer;
  }
  std::vector<UdpEvent> Poll() override { return worker->mailbox.TakeEvents(); }
  void Disconnect(UdpPeer peer) override { worker->mailbox.Post({Request::Disconnect, peer}); }
  int GetPing(UdpPeer peer) const override { return worker->mailbox.GetPing(peer); }
  std::uint16_t GetPort() const override { return worker->GetPort(); }

private:
  using Request = EnetRequest::Kind;

  void Queue(UdpPeer peer, std::string_view bytes) override {
    // The bytes are copied, because the caller's view may end before the worker sends them.
    worker->mailbox.Post({Request::Send, peer, std::string(bytes)});
  }

  std::shared_ptr<EnetWorker> worker;
};

}  // namespace

std::unique_ptr<UdpHost> EnetUdp::StartClient(const UdpSettings& settings) {
  // Lets go of the workers that are done, so the list does not grow with each new connection.
  std::erase_if(clients, [](const auto& client) { return client->Finished(); });
  clients.push_back(std::make_shared<EnetWorker>(settings, timeout, nullptr, 1));
  return std::make_unique<EnetHost>(clients.back());
}

std::unique_ptr<UdpHost> EnetUdp::StartServer(const UdpSettings& settings, const std::string& address,
                                              std::uint16_t port, int maxPeers) {
  ENetAddress local{.host = 0, .port = port};
  // Accepts numeric addresses only, so no name look-up can block here.
  if (enet_address_set_host_ip(&local, address.c_str()) != 0)
    throw UdpException("Not a numeric address: " + address);
  auto server = std::make_shared<EnetWorker>(settings, timeout, &local, maxPeers);
  std::erase_if(servers, [](const auto& earlier) { return earlier.expired(); });
  // The list must not keep the server alive; ownership moves to the host in the next line.
  servers.push_back(server);
  return std::make_unique<EnetHost>(std::move(server));
}

bool EnetUdp::HasHosts() const {
  // A client counts until its worker has finished, even when its host is already destroyed.
  return std::ranges::any_of(clients, [](const auto& client) { return !client->Finished(); }) ||
         std::ranges::any_of(servers, [](const auto& server) { return !server.expired(); });
}

void EnetUdp::WaitUntilDelivered() {
  for (const auto& client : clients) client->mailbox.WaitUntilIdle();
  // Locking skips servers that are gone and keeps the others alive during the wait.
  for (const auto& entry : servers)
    if (const auto server = entry.lock()) server->mailbox.WaitUntilIdle();
}

std::string EnetUdp::GetLocalAddress() const {
  ifaddrs* first = nullptr;
  if (getifaddrs(&first) != 0) return Udp::GetLocalAddress();
  const std::unique_ptr<ifaddrs, void (*)(ifaddrs*)> interfaces(first, freeifaddrs);
  for (const ifaddrs* entry = first; entry != nullptr; entry = entry->ifa_next) {
    if (entry->ifa_addr == nullptr || entry->ifa_addr->sa_family != AF_INET) continue;
    // Both flags are masked but only IFF_UP may remain, so interfaces that are down and loopback
    // ones are skipped. The first IPv4 address left is the answer.
    if ((entry->ifa_flags & (IFF_UP | IFF_LOOPBACK)) != IFF_UP) continue;
    char text[INET_ADDRSTRLEN];
    return inet_ntop(AF_INET, &reinterpret_cast<const sockaddr_in*>(entry->ifa_addr)->sin_addr, text,
                     sizeof text);
  }
  return Udp::GetLocalAddress();
}

}  // namespace GantryEngine
