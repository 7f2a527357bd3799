/*
 * Tests the UDP hosts over loopback. The tests of UdpBackend run on both ENet and memory; the
 * others depend on ENet's timing, resending and datagrams. UdpEnd hands out a host's events one by
 * one, and UdpPair starts from a link that is already connected. Two system functions are replaced
 * for the whole program, so that a test can have packets refused through refusedPort, or slow down
 * a look-up by its name. BareEnetClient plays the peer that falls silent or loses datagrams.
 */
#include <atomic>
#include <cerrno>
#include <deque>
#include <dlfcn.h>
#include <enet/enet.h>
#include <gtest/gtest.h>
#include <netdb.h>
#include <netinet/in.h>
#include <random>
#include <thread>

#include "engine/network/enet/EnetUdp.h"
#include "engine/network/memory/MemoryUdp.h"
#include "tests/engine/network/BareEnetClient.h"

// ENet calls these two in place of the system's functions.

/// Packets to this port are refused, as by a firewall.
static std::atomic<int> refusedPort = -1;
extern "C" ssize_t sendmsg(int socket, const msghdr* message, int flags) {
  // The next definition after this one is the system's own; calling sendmsg by its name would end
  // up here again.
  static const auto real = reinterpret_cast<decltype(&sendmsg)>(dlsym(RTLD_NEXT, "sendmsg"));
  const auto* target = static_cast<const sockaddr_in*>(message->msg_name);
  // The port is stored in network byte order. While refusedPort is -1 it equals no port, and all
  // packets pass.
  if (target == nullptr || ntohs(target->sin_port) != refusedPort) return real(socket, message, flags);
  errno = EPERM;
  return -1;
}

/// The name "slow" stands for loopback, and its look-up takes a while.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints, addrinfo** results) {
  static const auto real = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
  if (name == nullptr || std::string_view(name) != "slow") return real(name, service, hints, results);
  // Longer than the timeout of 200 ms in the test that uses this name.
  std::this_thread::sleep_for(std::chrono::milliseconds(300));
  return real("127.0.0.1", service, hints, results);
}

namespace GantryEngine {
namespace {

using namespace std::chrono_literals;
using UdpKind = UdpEvent::Kind;

/// A host whose events are read one by one.
struct UdpEnd {
  std::unique_ptr<UdpHost> host;
  std::deque<UdpEvent> events = {};

  // Waits for about 20 seconds at least before it gives up. Poll may return several events at
  // once, so the rest are kept for the next call. An event of another kind fails the test but is
  // still returned and used up, whereas no event at all throws.
  UdpEvent Next(UdpKind expected) {
    for (int tries = 0; events.empty() && tries < 20000; ++tries) {
      for (UdpEvent& event : host->Poll()) events.push_back(std::move(event));
      if (events.empty()) std::this_thread::sleep_for(1ms);
    }
    if (events.empty()) throw std::runtime_error("No event arrived");
    UdpEvent event = std::move(events.front());
    events.pop_front();
    EXPECT_EQ(event.kind, expected);
    return event;
  }
};

std::uint16_t PortOf(const std::string& endPoint) {
  return static_cast<std::uint16_t>(std::stoi(endPoint.substr(endPoint.find(':') + 1)));
}

struct UdpPair {
  explicit UdpPair(Udp& udp)
      : server{udp.StartServer({"key", 100ms}, "127.0.0.1", 0, 4)}, client{udp.StartClient({"key", 100ms})} {
    // Port 0 let the system choose, so the real one has to be asked for. Each side has its own
    // handle for the other: toServer is valid at the client's host, toClient at the server's.
    toServer = client.host->Connect("localhost", server.host->GetPort());
    EXPECT_EQ(client.Next(UdpKind::Connected).peer, toServer);
    toClient = server.Next(UdpKind::Connected).peer;
  }

  UdpEnd server, client;
  UdpPeer toServer, toClient;
};

template <class Backend>
class UdpBackend : public testing::Test {
protected:
  Backend udp;
};
using UdpBackends = testing::Types<EnetUdp, MemoryUdp>;
// Runs the tests below once for each backend, which holds them to the same behaviour.
TYPED_TEST_SUITE(UdpBackend, UdpBackends);

TYPED_TEST(UdpBackend, MessagesArriveWholeAndInOrderBeforeTheLinkEnds) {
  // Sizes and contents at the limits: nothing, the largest size, and bytes that aren't text. The
  // length of 2 must be given, as the string would otherwise end at its first zero.
  const std::vector<std::string> messages = {"first", "", std::string(UdpHost::MAX_MESSAGE_SIZE, 'x'),
                                             std::string("\0\xff", 2), "last"};
  for (const bool byStopping : {false, true}) {
    UdpPair pair(this->udp);
    // One byte too many is refused with an exception. The link must survive that, and nothing of
    // the message may arrive.
    EXPECT_THROW(pair.client.host->Send(pair.toServer, messages[2] + "x"), UdpException);
    for (const std::string& message : messages) pair.client.host->Send(pair.toServer, message);
    if (byStopping) {
      // The host is destroyed right after sending, so it has to deliver what is still waiting
      // before it goes.
      pair.client.host.reset();
    } else {
      pair.client.host->Disconnect(pair.toServer);
      // Must neither throw nor arrive: the server's next event after "last" has to be the end of
      // the link.
      pair.client.host->Send(pair.toServer, "too late");
      EXPECT_EQ(pair.client.Next(UdpKind::Disconnected).reason, DisconnectReason::LocalClose);
    }
    for (const std::string& message : messages) EXPECT_EQ(pair.server.Next(UdpKind::Message).bytes, message);
    const UdpEvent end = pair.server.Next(UdpKind::Disconnected);
    EXPECT_EQ(end.reason, DisconnectReason::RemoteClose);
    EXPECT_EQ(end.peer, pair.toClient);
    EXPECT_TRUE(end.endPoint.starts_with("127.0.0.1:"));
  }
}

TYPED_TEST(UdpBackend, APortHasOneServerAtATime) {
  UdpPair pair(this->udp);
  const std::uint16_t port = pair.server.host->GetPort();
  EXPECT_THROW(this->udp.StartServer({}, "127.0.0.1", port, 1), UdpException);
  pair.server.host.reset();
  // The host is destroyed at the end of the statement, so the port is free again afterwards.
  EXPECT_NO_THROW(this->udp.StartServer({}, "127.0.0.1", port, 1));
  EXPECT_EQ(pair.client.Next(UdpKind::Disconnected).reason, DisconnectReason::RemoteClose);
}

TEST(EnetUdp, AWrongKeyIsRejectedAndNeverReported) {
  EnetUdp udp;
  UdpEnd server{udp.StartServer({"key"}, "127.0.0.1", 0, 4)}, client{udp.StartClient({"other"})};
  const UdpPeer peer = client.host->Connect("127.0.0.1", server.host->GetPort());
  client.Next(UdpKind::Connected);  // the key is read once ENet's handshake is over
  client.host->Send(peer, "let me in");
  EXPECT_EQ(client.Next(UdpKind::Disconnected).reason, DisconnectReason::Rejected);
  // Neither the connection nor the message becomes an event at the server, although the client was
  // connected for a moment.
  EXPECT_TRUE(server.host->Poll().empty());
}

TEST(EnetUdp, ConnectingOutlastsAClosedPortUntilTheTimeout) {
  EnetUdp udp, impatient(200ms);
  // Starts a server just to learn a free port; it is gone by the end of the line, so both clients
  // first meet a closed port.
  const std::uint16_t port = udp.StartServer({}, "127.0.0.1", 0, 1)->GetPort();
  UdpEnd early{udp.StartClient({})}, failing{impatient.StartClient({})};
  const auto start = std::chrono::steady_clock::now();
  early.host->Connect("127.0.0.1", port);
  failing.host->Connect("127.0.0.1", port);
  EXPECT_EQ(failing.Next(UdpKind::Disconnected).reason, DisconnectReason::ConnectionFailed);
  EXPECT_LT(std::chrono::steady_clock::now() - start, 4s);
  // The server comes up after the other client has already failed, and the patient one must still
  // get through to it.
  const auto server = udp.StartServer({}, "127.0.0.1", port, 2);
  early.Next(UdpKind::Connected);
}

TEST(EnetUdp, ASlowLookUpTakesNoTimeFromConnecting) {
  EnetUdp udp(200ms);
  // The name takes 300 ms to look up and the timeout is 200 ms, so this succeeds only if the time
  // counts from the end of the look-up.
  const auto server = udp.StartServer({}, "127.0.0.1", 0, 1);
  UdpEnd client{udp.StartClient({})};
  client.host->Connect("slow", server->GetPort());
  client.Next(UdpKind::Connected);
}

TEST(EnetUdp, RefusedPacketsAreSentAgainAndDelayNoOtherPeer) {
  EnetUdp udp;
  UdpEnd server{udp.StartServer({"key"}, "127.0.0.1", 0, 2)};
  UdpEnd refused{udp.StartClient({"key"})}, other{udp.StartClient({"key"})};
  refused.host->Connect("127.0.0.1", server.host->GetPort());
  refused.Next(UdpKind::Connected);
  const UdpEvent toRefused = server.Next(UdpKind::Connected);
  other.host->Connect("127.0.0.1", server.host->GetPort());
  other.Next(UdpKind::Connected);
  const UdpPeer toOther = server.Next(UdpKind::Connected).peer;

  // Set after both clients are connected, so that just the traffic to the first one is refused
  // from here on.
  refusedPort = PortOf(toRefused.endPoint);
  const auto end = std::chrono::steady_clock::now() + 500ms;
  const std::string messages[] = {std::string(UdpHost::MAX_MESSAGE_SIZE, 'x'),  // of many packets
                                  std::string(UdpHost::MAX_MESSAGE_SIZE, 'y')};
  for (const std::string& message : messages) server.host->Send(toRefused.peer, message);
  server.host->Send(toOther, "meanwhile");
  EXPECT_EQ(other.Next(UdpKind::Message).bytes, "meanwhile");
  // Had the refused messages held up the server, this one would have come after the half second.
  EXPECT_LT(std::chrono::steady_clock::now(), end);
  std::this_thread::sleep_until(end);
  // Lets the resent packets through. Both messages must then arrive whole and in order, and the
  // empty poll below shows that the server didn't give up the link.
  refusedPort = -1;
  for (const std::string& message : messages) EXPECT_EQ(refused.Next(UdpKind::Message).bytes, message);
  EXPECT_TRUE(server.host->Poll().empty());
}

TEST(EnetUdp, ASilentPeerTimesOutButOneThatDoesNotPollStays) {
  EnetUdp udp(1s);
  UdpPair pair(udp);
  const BareEnetClient silent(pair.server.host->GetPort(), "key");
  const UdpPeer vanished = pair.server.Next(UdpKind::Connected).peer;
  // The bare client answers nothing between calls and is dropped after a second. The pair's client
  // isn't polled in that time either, but its link has to be kept up regardless.
  const UdpEvent end = pair.server.Next(UdpKind::Disconnected);
  EXPECT_EQ(end.peer, vanished);
  EXPECT_EQ(end.reason, DisconnectReason::Timeout);

  pair.server.host->Send(pair.toClient, "still there");
  EXPECT_EQ(pair.client.Next(UdpKind::Message).bytes, "still there");
  EXPECT_GT(pair.client.host->GetPing(pair.toServer), 0);
}

TEST(EnetUdp, AMessageThatIsLostManyTimesInARowStillArrives) {
  EnetUdp udp;
  UdpEnd server{udp.StartServer({"key"}, "127.0.0.1", 0, 1)};
  BareEnetClient client(server.host->GetPort(), "key");
  server.host->Send(server.Next(UdpKind::Connected).peer, "unlucky");
  // The client drops the first 14 datagrams that hold the text, so at least the fifteenth must
  // still be sent, and the link must not end before.
  EXPECT_EQ(client.ReceiveAfterLosing(14, "unlucky"), "unlucky");
}

TEST(EnetUdp, OnlyTheFirstResendComesBeforeTheRoundTripIsOver) {
  const auto roundTrip = 150ms;
  EnetUdp udp;
  UdpEnd server{udp.StartServer({"key"}, "127.0.0.1", 0, 1)};
  // The late first answer makes the server reckon with a round trip of 150 ms.
  BareEnetClient client(server.host->GetPort(), "key", roundTrip);
  const UdpPeer peer = server.Next(UdpKind::Connected).peer;
  const auto timeToArrive = [&](int losses) {
    const auto start = std::chrono::steady_clock::now();
    server.host->Send(peer, "unlucky");
    EXPECT_EQ(client.ReceiveAfterLosing(losses, "unlucky"), "unlucky");
    return std::chrono::steady_clock::now() - start;
  };
  // With two losses the message arrives by the second resend, which has to wait: more than 300 ms
  // in all. With one loss the first resend is enough, and that should come within 150 ms.
  EXPECT_GT(timeToArrive(2), 2 * roundTrip);
  // A busy machine may delay some of these, but hardly all.
  int tries = 0;
  while (timeToArrive(1) > roundTrip) ASSERT_LT(++tries, 10);
}

TEST(EnetUdp, AClockThatIsSetMeanwhileEndsNoLinkAndDelaysNothing) {
  EnetUdp udp;
  // One hour forwards and one hour back, in milliseconds.
  for (const int change : {3'600'000, -3'600'000}) {
    SCOPED_TRACE(change);
    UdpEnd server{udp.StartServer({"key"}, "127.0.0.1", 0, 1)};
    BareEnetClient client(server.host->GetPort(), "key");
    server.host->Send(server.Next(UdpKind::Connected).peer, "unlucky");
    std::this_thread::sleep_for(50ms);  // the first datagram is on its way
    const enet_uint32 time = enet_time_get();
    enet_time_set(time + change);  // as the calendar clock does, which ENet follows
    // The unsigned difference wraps, and as an int it gives the distance in either direction. The
    // change is an hour, so being within half an hour means that the clock has been put right; the
    // client, which shares this clock, is served only after that.
    for (int tries = 0; std::abs(int(enet_time_get() - time)) > 1'800'000; ++tries) {  // until it is right
      ASSERT_LT(tries, 20'000);
      std::this_thread::sleep_for(1ms);
    }
    EXPECT_EQ(client.ReceiveAfterLosing(1, "unlucky"), "unlucky");
  }
}

TEST(EnetUdp, AFullQueueEndsTheLink) {
  EnetUdp udp;
  UdpPair pair(udp);
  const std::string big(UdpHost::MAX_MESSAGE_SIZE, 'x');
  for (int i = 0; i < 80; ++i) {  // the server never polls
    pair.client.host->Send(pair.toServer, big);
    // Gives the messages time to travel, so that they pile up at the server.
    std::this_thread::sleep_for(2ms);
  }
  pair.client.Next(UdpKind::Disconnected);
  // Fewer than half of the 80 messages may be held for a server that doesn't poll; the link ends
  // before more pile up.
  EXPECT_LT(pair.server.host->Poll().size(), 40U);

  UdpEnd server{udp.StartServer({"key"}, "127.0.0.1", 0, 1)};
  const BareEnetClient silent(server.host->GetPort(), "key");  // it acknowledges nothing
  const UdpPeer peer = server.Next(UdpKind::Connected).peer;
  // Here the sender's side fills up instead, because nothing it sends is acknowledged.
  for (int i = 0; i < 40; ++i) server.host->Send(peer, big);
  EXPECT_EQ(server.Next(UdpKind::Disconnected).reason, DisconnectReason::QueueFull);
}

TEST(EnetUdp, ArbitraryDatagramsDisturbNeitherEnd) {
  EnetUdp udp;
  UdpEnd server{udp.StartServer({"key"}, "127.0.0.1", 0, 4)}, client{udp.StartClient({"key"})};
  const UdpPeer toServer = client.host->Connect("127.0.0.1", server.host->GetPort());
  client.Next(UdpKind::Connected);
  const std::uint16_t clientPort = PortOf(server.Next(UdpKind::Connected).endPoint);

  // The fixed seed makes the bytes the same in each run.
  std::mt19937 random(1);
  const ENetSocket stranger = enet_socket_create(ENET_SOCKET_TYPE_DATAGRAM);
  for (int i = 0; i < 400; ++i) {
    // Of every 20 datagrams the first two are large, 9000 bytes, and the others have 0 to 99. Even
    // ones go to the client and odd ones to the server, so both ends get 20 large ones.
    std::string bytes(i % 20 < 2 ? 9000 : random() % 100, 0);
    for (char& byte : bytes) byte = static_cast<char>(random());
    ENetAddress target{.host = 0, .port = i % 2 == 0 ? clientPort : server.host->GetPort()};
    enet_address_set_host_ip(&target, "127.0.0.1");
    const ENetBuffer buffer{bytes.data(), bytes.size()};
    enet_socket_send(stranger, &target, &buffer, 1);
  }
  enet_socket_destroy(stranger);
  client.host->Send(toServer, "ping");
  // The server's next event must be the ping itself: an event caused by the random bytes would
  // come before it and fail the test.
  server.host->Send(server.Next(UdpKind::Message).peer, "pong");
  EXPECT_EQ(client.Next(UdpKind::Message).bytes, "pong");
}

}  // namespace
}  // namespace GantryEngine
