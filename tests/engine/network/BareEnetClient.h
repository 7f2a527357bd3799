#pragma once

#include <chrono>
#include <enet/enet.h>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <thread>

namespace GantryEngine {

/// A peer on ENet itself, without a thread: it connects over loopback and is silent between calls.
class BareEnetClient {
public:
  /// Its first answer takes the given time, from which the server estimates the round trip.
  BareEnetClient(std::uint16_t port, std::string_view key, std::chrono::milliseconds roundTrip = {}) {
    std::uint32_t digest = 0x811C9DC5;
    for (const unsigned char byte : key) digest = (digest ^ byte) * 0x01000193;
    ENetAddress address{.host = 0, .port = port};
    enet_address_set_host_ip(&address, "127.0.0.1");
    peer = enet_host_connect(host.get(), &address, 1, digest);
    ENetEvent event;
    if (enet_host_service(host.get(), &event, 10000) <= 0) throw std::runtime_error("No server answered");
    std::this_thread::sleep_for(roundTrip);
    enet_host_flush(host.get());
  }
  /// Says goodbye, so that the server needn't wait for it.
  ~BareEnetClient() { enet_peer_disconnect_now(peer, 0); }

  /// Sends a message once.
  void Send(std::string_view bytes) {
    enet_peer_send(peer, 0, enet_packet_create(bytes.data(), bytes.size(), ENET_PACKET_FLAG_RELIABLE));
    enet_host_flush(host.get());
  }

  /// Serves the link until a message arrives, but loses the first datagrams that hold a text. Empty when the
  /// link ends instead.
  std::string ReceiveAfterLosing(int count, std::string_view text) {
    losses = count;
    lostText = text;
    host->intercept = [](ENetHost* own, ENetEvent*) {
      const std::string_view datagram(reinterpret_cast<char*>(own->receivedData), own->receivedDataLength);
      return int(datagram.find(lostText) != std::string_view::npos && losses-- > 0);
    };
    ENetEvent event;
    if (enet_host_service(host.get(), &event, 20000) <= 0 || event.packet == nullptr) return "";
    const std::string bytes(event.packet->data, event.packet->data + event.packet->dataLength);
    enet_packet_destroy(event.packet);
    return bytes;
  }

private:
  static inline int losses = 0;
  static inline std::string_view lostText;

  std::unique_ptr<ENetHost, void (*)(ENetHost*)> host{enet_host_create(nullptr, 1, 1, 0, 0),
                                                      enet_host_destroy};
  ENetPeer* peer;
};

}  // namespace GantryEngine
