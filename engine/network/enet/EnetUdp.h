#pragma once

#include "engine/network/Udp.h"

namespace GantryEngine {

class EnetWorker;

/// Reliable UDP on ENet. Each host has a thread, so that its links survive a main thread that loads a map.
class EnetUdp final : public Udp {
public:
  /// `linkTimeout` limits both how long connecting takes, once the host's name is looked up, and how long a
  /// peer may leave a packet unanswered.
  explicit EnetUdp(std::chrono::milliseconds linkTimeout = std::chrono::seconds(5)) : timeout(linkTimeout) {}

  std::unique_ptr<UdpHost> StartClient(const UdpSettings& settings) override;
  std::unique_ptr<UdpHost> StartServer(const UdpSettings& settings, const std::string& address,
                                       std::uint16_t port, int maxPeers) override;
  std::string GetLocalAddress() const override;

  /// Whether any host is open.
  bool HasHosts() const;
  /// Blocks until every link has connected and its peer has acknowledged all messages, or it has ended. For
  /// callers whose frames run faster than real time, and would outrun the network.
  void WaitUntilDelivered();

private:
  std::chrono::milliseconds timeout;
  // A destroyed client finishes disconnecting here, in the background. A server is waited for instead, so
  // that its port is free at once.
  std::vector<std::shared_ptr<EnetWorker>> clients;
  std::vector<std::weak_ptr<EnetWorker>> servers;
};

}  // namespace GantryEngine
