#pragma once

#include <enet/enet.h>
#include <memory>
#include <stdexcept>
#include <string_view>

namespace GantryEngine {

/// A peer on ENet itself, without a thread: it connects over loopback and is silent between calls.
class BareEnetClient {
public:
  BareEnetClient(std::uint16_t port, std::string_view key) {
    std::uint32_t digest = 0x811C9DC5;
    for (const unsigned char byte : key) digest = (digest ^ byte) * 0x01000193;
    ENetAddress address{.host = 0, .port = port};
    enet_address_set_host_ip(&address, "127.0.0.1");
    peer = enet_host_connect(host.get(), &address, 1, digest);
    ENetEvent event;
    if (enet_host_service(host.get(), &event, 10000) <= 0) throw std::runtime_error("No server answered");
    enet_host_flush(host.get());
  }

  /// Sends a message once.
  void Send(std::string_view bytes) {
    enet_peer_send(peer, 0, enet_packet_create(bytes.data(), bytes.size(), ENET_PACKET_FLAG_RELIABLE));
    enet_host_flush(host.get());
  }

private:
  std::unique_ptr<ENetHost, void (*)(ENetHost*)> host{enet_host_create(nullptr, 1, 1, 0, 0),
                                                      enet_host_destroy};
  ENetPeer* peer;
};

}  // namespace GantryEngine
