#pragma once

// Reliable, ordered messages over UDP.
//
//   auto client = GetUdp().StartClient({.key = "secret"});
//   const UdpPeer server = client->Connect("battle.example", 8999);
//   for (const UdpEvent& event : client->Poll())   // once a frame
//     if (event.kind == UdpEvent::Kind::Connected) client->Send(server, "hello");
//
// No call waits for the network, and links stay alive while the caller does not poll. enet/ is the real
// transport, memory/ joins the hosts of one process for tests, and null/ reaches nobody.

#include <chrono>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Enumeration.h"
#include "engine/scene/Service.h"

namespace GantryEngine {

/// Identifies one link of a host. Numbers start at 1 and are never used twice.
using UdpPeer = std::uint64_t;

/// Why a link ended. The numbers are sent to the peer.
enum class DisconnectReason {
  Timeout = 0,
  RemoteClose = 1,
  Rejected = 2,  // the connection keys differ
  QueueFull = 3,
  LocalClose = 4,
  ConnectionFailed = 5,
  UnknownHost = 6
};
constexpr auto EnumTable(DisconnectReason) {
  using enum DisconnectReason;
  return Solvane::EnumMembers<DisconnectReason>({{"Timeout", Timeout},
                                                 {"RemoteClose", RemoteClose},
                                                 {"Rejected", Rejected},
                                                 {"QueueFull", QueueFull},
                                                 {"LocalClose", LocalClose},
                                                 {"ConnectionFailed", ConnectionFailed},
                                                 {"UnknownHost", UnknownHost}});
}

/// Every link ends with exactly one Disconnected, which follows all of its messages.
struct UdpEvent {
  enum class Kind { Connected, Message, Disconnected, NetworkError };

  Kind kind;
  UdpPeer peer = 0;           // 0 for a network error
  std::string endPoint = {};  // "127.0.0.1:8999"; empty for a message
  std::string bytes = {};
  DisconnectReason reason = DisconnectReason::Timeout;
  int socketError = 0;
};

struct UdpSettings {
  /// A server drops the clients whose key differs from its own, and never reports them.
  std::string key;
  std::chrono::milliseconds pingInterval{2500};
};

/// The transport could not do what was asked of it.
class UdpException : public Solvane::Exception {
public:
  using Exception::Exception;
};

/// One socket with its links. Destroying it disconnects all of them.
class UdpHost {
public:
  static constexpr std::size_t MAX_MESSAGE_SIZE = 32768;

  virtual ~UdpHost() = default;

  /// Starts connecting to a name or a numeric address; a Connected or a Disconnected event follows.
  virtual UdpPeer Connect(const std::string& host, std::uint16_t port) = 0;
  /// Takes the events since the last call, oldest first.
  virtual std::vector<UdpEvent> Poll() = 0;
  /// Queues one message; ignored unless the link is up. One that is too long raises a UdpException.
  void Send(UdpPeer peer, std::string_view bytes) {
    if (bytes.size() > MAX_MESSAGE_SIZE)
      throw UdpException("A message of " + std::to_string(bytes.size()) + " bytes is too long to send");
    Queue(peer, bytes);
  }
  /// Ends a link. The peer first gets the messages that are queued for it.
  virtual void Disconnect(UdpPeer peer) = 0;
  /// The round-trip time of a link in milliseconds; 0 unless it is up.
  virtual int GetPing(UdpPeer peer) const = 0;
  /// The local port of a server.
  virtual std::uint16_t GetPort() const = 0;

protected:
  virtual void Queue(UdpPeer peer, std::string_view bytes) = 0;
};

class Udp {
public:
  virtual ~Udp() = default;

  /// A host for one outgoing link, on any local port. Raises a UdpException when there is no socket.
  virtual std::unique_ptr<UdpHost> StartClient(const UdpSettings& settings) = 0;
  /// A host that accepts links at a numeric address; port 0 picks a free one. Raises a UdpException when the
  /// address cannot be bound.
  virtual std::unique_ptr<UdpHost> StartServer(const UdpSettings& settings, const std::string& address,
                                               std::uint16_t port, int maxPeers) = 0;
  /// The address under which other devices of the network find this one.
  virtual std::string GetLocalAddress() const { return "127.0.0.1"; }
};

inline Udp& GetUdp() { return GetService<Udp>(); }

}  // namespace GantryEngine
