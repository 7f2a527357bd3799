#include "engine/network/enet/EnetWorker.h"

#include <algorithm>
#include <cerrno>
#include <enet/time.h>
#include <span>

namespace GantryEngine {

namespace {

constexpr std::chrono::milliseconds SERVICE_INTERVAL{20};
/// What a name look-up may take beyond the link timeout: the system repeats a lost query after 5 s.
constexpr std::chrono::seconds LOOK_UP_GRACE{5};
/// How long a stopped host waits for its peers to acknowledge.
constexpr std::chrono::milliseconds SHUTDOWN_LIMIT{1000};
/// The longest wait before a message is sent again for the first time.
constexpr enet_uint32 FIRST_RESEND_DELAY_MS = 50;
/// The longest wait before any other resend, unless the round trip takes longer.
constexpr enet_uint32 RESEND_DELAY_MS = 150;
/// How far ENet's time may be from the steady clock.
constexpr enet_uint32 MAX_TIME_DRIFT_MS = 100;
/// A flood must not keep the thread from its requests.
constexpr int MAX_EVENTS_PER_PASS = 1024;

/// 32-bit FNV-1a, which fits ENet's connect data.
std::uint32_t DigestOfKey(std::string_view key) {
  std::uint32_t digest = 2166136261U;
  for (const unsigned char byte : key) digest = (digest ^ byte) * 16777619U;
  return digest;
}

std::string EndPointText(const ENetAddress& address) {
  char ip[16] = "";
  enet_address_get_host_ip(&address, ip, sizeof ip);
  return std::string(ip) + ":" + std::to_string(address.port);
}

/// A look-up cannot be interrupted, so it gets a thread that nobody waits for.
std::future<std::optional<ENetAddress>> LookUpHost(const std::string& name, std::uint16_t port) {
  std::packaged_task task([name, port]() -> std::optional<ENetAddress> {
    ENetAddress address{.host = 0, .port = port};
    if (enet_address_set_host(&address, name.c_str()) != 0) return std::nullopt;
    return address;
  });
  auto result = task.get_future();
  if (ENetAddress numeric; enet_address_set_host_ip(&numeric, name.c_str()) == 0)
    task();
  else
    std::thread(std::move(task)).detach();
  return result;
}

/// Whether the socket itself is lost; the system aborts one whose network it takes away. All other errors may
/// pass, such as those of a firewall that refuses packets, and time-outs deal with those that stay.
bool IsFatalSocketError(int code) { return code == EBADF || code == ENOTSOCK || code == ECONNABORTED; }

/// ENet waits for the estimated round trip before a resend and doubles the wait each time, so four losses in
/// a row would stall a battle for seconds and then end it. Here the wait stays near the estimate. A message's
/// first resend doesn't even await the round trip, since all later messages wait behind it. But where a slow
/// link's queue has filled, the additional traffic would only lengthen it.
void LimitResendDelays(ENetPeer& peer) {
  const enet_uint32 estimate = peer.roundTripTime + 4 * peer.roundTripTimeVariance;
  const enet_uint32 longest = std::max(estimate, RESEND_DELAY_MS);
  const bool congested = peer.roundTripTime > ENET_PEER_DEFAULT_ROUND_TRIP_TIME;
  ENetList& sent = peer.sentReliableCommands;
  for (ENetListIterator node = enet_list_begin(&sent); node != enet_list_end(&sent); node = node->next) {
    auto& command = *reinterpret_cast<ENetOutgoingCommand*>(node);
    enet_uint32& delay = command.roundTripTimeout;
    if (command.sendAttempts > 1)  // ENet has doubled the first delay, however short it was
      delay = std::clamp(delay, std::min(2 * estimate, longest), longest);
    else  // only messages have a packet, and only connected peers have messages
      delay = std::min(delay, command.packet == nullptr || congested ? longest : FIRST_RESEND_DELAY_MS);
    const enet_uint32 due = command.sentTime + delay;
    if (ENET_TIME_LESS(due, peer.nextTimeout)) peer.nextTimeout = due;
  }
}

/// ENet's time, which all hosts of the process share, follows the calendar clock. When that is set forward,
/// every link seems to have been silent for as long; when it is set back, lost packets wait for as long.
void KeepTimeSteady() {
  using namespace std::chrono;
  const auto steady =
      static_cast<enet_uint32>(duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count());
  const enet_uint32 time = enet_time_get();
  if (ENET_TIME_DIFFERENCE(steady, time) > MAX_TIME_DRIFT_MS) enet_time_set(steady);
}

}  // namespace

EnetWorker::EnetWorker(const UdpSettings& settings, std::chrono::milliseconds linkTimeout,
                       const ENetAddress* local, int maxPeers)
    : keyDigest(DigestOfKey(settings.key)),
      pingInterval(settings.pingInterval),
      timeout(linkTimeout),
      accepting(local != nullptr),
      slots(maxPeers),
      host(nullptr, enet_host_destroy) {
  static const bool initialized = enet_initialize() == 0;
  KeepTimeSteady();
  if (initialized) host.reset(enet_host_create(local, maxPeers, 1, 0, 0));
  if (host == nullptr)
    throw UdpException(accepting ? "Can't listen on " + EndPointText(*local) : "Can't open a UDP socket");
  host->maximumPacketSize = UdpHost::MAX_MESSAGE_SIZE;
  host->maximumWaitingData = EnetMailbox::MAX_BACKLOG;
  port = host->address.port;
  thread = std::thread(&EnetWorker::Run, this);
}

EnetWorker::~EnetWorker() {
  Stop();
  thread.join();
}

void EnetWorker::Stop() {
  stopping = true;
  mailbox.Wake();
}

void EnetWorker::Run() {
  while (true) {
    const bool lastPass = stopping;  // read first: the requests from before Stop are still served
    for (const EnetRequest& request : mailbox.TakeRequests()) Serve(request);
    if (lastPass) break;
    UpdateLinks();
    ServiceHost();
    if (Idle()) mailbox.SetIdle();
    mailbox.Wait(host->socket, SERVICE_INTERVAL);
  }
  Shutdown();
  mailbox.SetIdle();
  finished = true;
}

bool EnetWorker::Idle() {
  return std::ranges::all_of(links, [this](const auto& entry) {
    return entry.second.connected && SlotOf(*entry.second.peer).unacknowledged == 0;
  });
}

void EnetWorker::Serve(const EnetRequest& request) {
  const auto found = links.find(request.peer);
  switch (request.kind) {
    case EnetRequest::Kind::Connect:
      links[request.peer] = {.endPoint = request.text + ":" + std::to_string(request.port),
                             .lookUp = LookUpHost(request.text, request.port),
                             .connectDeadline = Clock::now() + timeout + LOOK_UP_GRACE};
      break;
    case EnetRequest::Kind::Send:
      if (found != links.end() && found->second.connected)
        Send(request.peer, *found->second.peer, request.text);
      break;
    case EnetRequest::Kind::Disconnect: Close(request.peer, DisconnectReason::LocalClose); break;
  }
}

void EnetWorker::Send(UdpPeer id, ENetPeer& peer, const std::string& bytes) {
  Slot& slot = SlotOf(peer);
  ENetPacket* packet = enet_packet_create(bytes.data(), bytes.size(), ENET_PACKET_FLAG_RELIABLE);
  if (packet == nullptr) return Close(id, DisconnectReason::QueueFull);
  slot.unacknowledged += EnetMailbox::Weight(bytes.size());
  packet->userData = &slot;
  packet->freeCallback = [](ENetPacket* done) {
    static_cast<Slot*>(done->userData)->unacknowledged -= EnetMailbox::Weight(done->dataLength);
  };
  if (slot.unacknowledged > EnetMailbox::MAX_BACKLOG) {
    enet_packet_destroy(packet);
    Close(id, DisconnectReason::QueueFull);
  } else if (enet_peer_send(&peer, 0, packet) != 0) {
    enet_packet_destroy(packet);  // the peer is disconnecting, and its event follows
  }
}

void EnetWorker::UpdateLinks() {
  for (auto next = links.begin(); next != links.end();) {
    auto& [id, link] = *next++;  // Close erases it
    if (link.peer != nullptr) LimitResendDelays(*link.peer);
    if (link.connected)
      mailbox.SetPing(id, static_cast<int>(link.peer->roundTripTime));
    else if (Clock::now() >= link.connectDeadline)  // ENet itself would try for half a minute
      Close(id, DisconnectReason::ConnectionFailed);
    else if (link.peer == nullptr && link.lookUp.wait_for(Clock::duration()) == std::future_status::ready)
      StartConnecting(id, link);
  }
}

void EnetWorker::StartConnecting(UdpPeer id, Link& link) {
  const std::optional<ENetAddress> address = link.lookUp.get();
  if (!address) return Close(id, DisconnectReason::UnknownHost);
  link.connectDeadline = Clock::now() + timeout;
  link.peer = enet_host_connect(host.get(), &*address, 1, keyDigest);
  if (link.peer == nullptr) return Close(id, DisconnectReason::ConnectionFailed);
  SlotOf(*link.peer).link = id;
}

void EnetWorker::ServiceHost() {
  for (int count = 0; count < MAX_EVENTS_PER_PASS; ++count) {
    ENetEvent event;
    KeepTimeSteady();
    errno = 0;
    const int result = enet_host_service(host.get(), &event, 0);
    if (const int code = errno; result < 0 && IsFatalSocketError(code)) {
      mailbox.Report({.kind = UdpEvent::Kind::NetworkError,
                      .endPoint = EndPointText(host->address),
                      .socketError = code});
      return;
    }
    // At any other error ENet skips the remaining peers and what has arrived, so it is called again.
    if (result == 0) return;
    if (event.type == ENET_EVENT_TYPE_CONNECT) OnConnect(*event.peer, event.data);
    if (event.type == ENET_EVENT_TYPE_RECEIVE) OnReceive(*event.peer, event.packet);
    if (event.type == ENET_EVENT_TYPE_DISCONNECT) OnDisconnect(*event.peer, event.data);
  }
  mailbox.Wake();  // more is waiting
}

void EnetWorker::OnConnect(ENetPeer& peer, std::uint32_t digest) {
  UdpPeer& id = SlotOf(peer).link;
  if (id == 0) {
    if (!accepting || digest != keyDigest)
      return enet_peer_disconnect_now(&peer, static_cast<enet_uint32>(DisconnectReason::Rejected));
    id = mailbox.NewPeer();
  }
  Link& link = links[id] = {.endPoint = EndPointText(peer.address), .peer = &peer, .connected = true};
  enet_peer_ping_interval(&peer, pingInterval.count());
  enet_peer_timeout(&peer, 0, timeout.count(), timeout.count());
  if (mailbox.Report({.kind = UdpEvent::Kind::Connected, .peer = id, .endPoint = link.endPoint})) return;
  // The caller has not polled for thousands of connections, and never hears of this one.
  links.erase(std::exchange(id, 0));
  enet_peer_disconnect_now(&peer, static_cast<enet_uint32>(DisconnectReason::QueueFull));
}

void EnetWorker::OnReceive(ENetPeer& peer, ENetPacket* packet) {
  std::string bytes(packet->data, packet->data + packet->dataLength);
  enet_packet_destroy(packet);
  const UdpPeer id = SlotOf(peer).link;
  if (id != 0 && !mailbox.Report({.kind = UdpEvent::Kind::Message, .peer = id, .bytes = std::move(bytes)}))
    Close(id, DisconnectReason::QueueFull);
}

void EnetWorker::OnDisconnect(ENetPeer& peer, std::uint32_t data) {
  const bool known = data <= static_cast<std::uint32_t>(DisconnectReason::QueueFull);
  Close(SlotOf(peer).link, known ? static_cast<DisconnectReason>(data) : DisconnectReason::RemoteClose);
}

void EnetWorker::Close(UdpPeer id, DisconnectReason reason) {
  const auto closed = links.extract(id);
  if (closed.empty()) return;
  if (ENetPeer* peer = closed.mapped().peer) {
    SlotOf(*peer).link = 0;
    // Both calls do nothing for a peer that ENet has dropped already.
    if (reason == DisconnectReason::QueueFull)
      enet_peer_disconnect_now(peer, static_cast<enet_uint32>(reason));
    else
      enet_peer_disconnect_later(peer, static_cast<enet_uint32>(DisconnectReason::RemoteClose));
  }
  mailbox.Report({.kind = UdpEvent::Kind::Disconnected,
                  .peer = id,
                  .endPoint = closed.mapped().endPoint,
                  .reason = reason});
}

void EnetWorker::Shutdown() {
  accepting = false;
  while (!links.empty()) Close(links.begin()->first, DisconnectReason::LocalClose);
  const std::span peers(host->peers, host->peerCount);
  const auto disconnecting = [](const ENetPeer& peer) {
    return peer.state >= ENET_PEER_STATE_DISCONNECT_LATER;
  };
  const auto deadline = Clock::now() + SHUTDOWN_LIMIT;
  ServiceHost();
  while (std::any_of(peers.begin(), peers.end(), disconnecting) && Clock::now() < deadline) {
    mailbox.Wait(host->socket, SERVICE_INTERVAL);
    ServiceHost();
  }
  for (ENetPeer& peer : peers)
    enet_peer_disconnect_now(&peer, static_cast<enet_uint32>(DisconnectReason::RemoteClose));
  host.reset();
}

}  // namespace GantryEngine
