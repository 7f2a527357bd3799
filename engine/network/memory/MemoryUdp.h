#pragma once

#include <map>

#include "engine/network/Udp.h"

namespace GantryEngine {

/// Joins the hosts that it has started by their ports, without sockets or threads: what one sends is in the
/// other's next poll. It must outlive them.
class MemoryUdp final : public Udp {
public:
  /// The round-trip time that every link reports, in milliseconds.
  int ping = 0;

  std::unique_ptr<UdpHost> StartClient(const UdpSettings& settings) override;
  std::unique_ptr<UdpHost> StartServer(const UdpSettings& settings, const std::string& address,
                                       std::uint16_t port, int maxPeers) override;

  /// Makes every host report a socket error.
  void RaiseNetworkError(int socketError);

private:
  class MemoryHost;

  std::map<std::uint16_t, MemoryHost*> hosts;
  UdpPeer lastPeer = 0;  // both ends know a link by the same number
};

}  // namespace GantryEngine
