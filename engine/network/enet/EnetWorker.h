#pragma once

// The thread of one host. ENet is not thread-safe, so after the constructor only this thread touches it; the
// caller talks to it through the mailbox.

#include <enet/enet.h>
#include <future>
#include <optional>
#include <thread>

#include "engine/network/enet/EnetMailbox.h"

namespace GantryEngine {

class EnetWorker {
public:
  EnetMailbox mailbox;

  /// Opens the socket and starts the thread. With a local address the host accepts connections.
  EnetWorker(const UdpSettings& settings, std::chrono::milliseconds linkTimeout, const ENetAddress* local,
             int maxPeers);
  /// Stops the thread and waits for it.
  ~EnetWorker();

  /// Lets the thread send what is queued, disconnect its peers and end. Returns at once.
  void Stop();
  /// Whether the thread has closed its socket.
  bool Finished() const { return finished; }
  /// The local port of a server.
  std::uint16_t GetPort() const { return port; }

private:
  using Clock = std::chrono::steady_clock;

  struct Link {
    std::string endPoint;
    ENetPeer* peer = nullptr;  // none during the name look-up
    bool connected = false;
    std::future<std::optional<ENetAddress>> lookUp = {};
    Clock::time_point connectDeadline = {};
  };
  /// What is kept for each of ENet's peer records, which outlive their links while they disconnect.
  struct Slot {
    UdpPeer link = 0;
    std::size_t unacknowledged = 0;  // the weight of the messages sent
  };

  void Run();
  bool Idle();
  void Serve(const EnetRequest& request);
  void Send(UdpPeer id, ENetPeer& peer, const std::string& bytes);
  void UpdateLinks();
  void StartConnecting(UdpPeer id, Link& link);
  void ServiceHost();
  void OnConnect(ENetPeer& peer, std::uint32_t digest);
  void OnReceive(ENetPeer& peer, ENetPacket* packet);
  void OnDisconnect(ENetPeer& peer, std::uint32_t data);
  void Close(UdpPeer id, DisconnectReason reason);
  void Shutdown();
  Slot& SlotOf(const ENetPeer& peer) { return slots[&peer - host->peers]; }

  const std::uint32_t keyDigest;
  const std::chrono::milliseconds pingInterval, timeout;
  bool accepting;
  std::uint16_t port = 0;
  std::vector<Slot> slots;  // before the host, whose last packets count down in them
  std::unique_ptr<ENetHost, void (*)(ENetHost*)> host;
  std::map<UdpPeer, Link> links;
  std::atomic<bool> stopping = false, finished = false;
  std::thread thread;
};

}  // namespace GantryEngine
