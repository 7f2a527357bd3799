#pragma once

#include <atomic>
#include <condition_variable>
#include <map>
#include <mutex>

#include "engine/network/Udp.h"

namespace GantryEngine {

struct EnetRequest {
  enum class Kind { Connect, Send, Disconnect };

  Kind kind;
  UdpPeer peer;
  std::string text = {};  // the host to connect to, or the bytes to send
  std::uint16_t port = 0;
};

/// All that a host's caller and its worker thread share: requests go one way, events and pings the other.
class EnetMailbox {
public:
  /// The most that one link may have waiting in either direction, by Weight.
  static constexpr std::size_t MAX_BACKLOG = 1 << 20;
  /// The memory that a queued message is charged with; empty ones count, too.
  static constexpr std::size_t Weight(std::size_t bytes) { return bytes + 128; }

  EnetMailbox();
  ~EnetMailbox();

  /// The number for a new link.
  UdpPeer NewPeer() { return ++lastPeer; }

  // For the caller.
  /// Queues a request and wakes the worker.
  void Post(EnetRequest request);
  /// Makes the worker's Wait return.
  void Wake();
  /// Takes the events, which makes room for more.
  std::vector<UdpEvent> TakeEvents();
  /// The last ping that the worker has published for a link, or 0.
  int GetPing(UdpPeer peer) const;
  /// Blocks until the worker has served all requests and has published that it is idle.
  void WaitUntilIdle();

  // For the worker.
  /// Sleeps until the socket has data, the caller wakes it, or the time is over.
  void Wait(int socket, std::chrono::milliseconds limit);
  /// Takes the requests, oldest first. The worker counts as busy with them until it calls SetIdle.
  std::vector<EnetRequest> TakeRequests();
  /// Queues an event. False when the caller is too far behind to take it; a Disconnected always fits.
  bool Report(UdpEvent event);
  /// Publishes the ping of a link, until its Disconnected is reported.
  void SetPing(UdpPeer peer, int milliseconds);
  /// Publishes that no link is connecting or waiting for an acknowledgement.
  void SetIdle();

private:
  std::atomic<UdpPeer> lastPeer = 0;
  int wakePipe[2];
  std::condition_variable becameIdle;
  mutable std::mutex mutex;  // guards all below
  bool busy = false;
  std::vector<EnetRequest> requests;
  std::vector<UdpEvent> events;
  std::map<UdpPeer, std::size_t> backlogs;  // of the events; those that are no message count under 0
  std::map<UdpPeer, int> pings;
};

}  // namespace GantryEngine
