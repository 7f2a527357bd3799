#pragma once

#include <deque>

#include "battle/session/RegisterBattleSession.h"
#include "battle/session/commands/BattleFrames.h"
#include "battle/session/connection/BattleConnectionClient.h"
#include "engine/network/memory/MemoryUdp.h"
#include "model/RegisterModel.h"
#include "server/RegisterServer.h"
#include "tests/foundation/HeadlessTest.h"

namespace GameBattle {

/// A text with its length in front.
inline std::string FrameOf(const std::string& json) {
  return std::string{static_cast<char>(json.size() % 256), static_cast<char>(json.size() / 256)} + json;
}

/// One end of a link that speaks in plain JSON texts, as a stranger's program would.
struct PlainPeer {
  std::unique_ptr<UdpHost> host;
  UdpPeer peer = 0;  // of the newest link
  bool closed = false;
  std::deque<std::string> received = {};  // without their lengths

  void Poll() {
    for (const UdpEvent& event : host->Poll()) {
      if (event.kind == UdpEvent::Kind::Connected) peer = event.peer;
      if (event.kind == UdpEvent::Kind::Disconnected) closed = true;
      if (event.kind != UdpEvent::Kind::Message) continue;
      received.push_back(event.bytes.substr(2));
      EXPECT_EQ(FrameOf(received.back()), event.bytes);
    }
  }
  void Send(const std::string& json) { host->Send(peer, FrameOf(json)); }
};

/// The battle connection and the battle flow without its states, on an in-memory network unless a test brings
/// another.
class SessionTest : public HeadlessTest {
protected:
  explicit SessionTest(std::unique_ptr<Udp> udp = std::make_unique<MemoryUdp>())
      : HeadlessTest({Game::RegisterModel, Game::RegisterServer, Game::RegisterBattleSession},
                     BackendsWith(std::move(udp))) {
    Place("Managers/BattleConnection");
    Place("Managers/BattleLogic");
  }

  static BattleConnectionClient& Client() { return *BattleConnectionClient::Instance(); }
  void RunFrames(int count) { Pass(count / 60.0); }
  /// How many log lines contain a text.
  long CountLogged(std::string_view text) const {
    return std::count_if(logged.begin(), logged.end(),
                         [&](const std::string& line) { return line.find(text) != std::string::npos; });
  }

private:
  static Backends BackendsWith(std::unique_ptr<Udp> udp) {
    Backends backends = Backends::Headless();
    backends.udp = std::move(udp);
    return backends;
  }
};

}  // namespace GameBattle
