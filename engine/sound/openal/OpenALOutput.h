#pragma once

#include <AL/alc.h>
#include <chrono>
#include <future>
#include <memory>

namespace GantryEngine {

/// The system's loudspeaker or headset. AL functions reach it while it is open, and do nothing otherwise.
class OpenALOutput {
public:
  /// Opens the first one, if the system has one that works.
  OpenALOutput();
  ~OpenALOutput();
  OpenALOutput(const OpenALOutput&) = delete;
  OpenALOutput& operator=(const OpenALOutput&) = delete;

  bool Opened() const { return current != nullptr; }
  /// False once it was unplugged or its sound server has ended. Not every server tells.
  bool Connected() const;

  /// Closes it. From now on another one is looked for once a second.
  void Close();
  /// Whether another one has been found, which is then open. Call it in every frame after Close.
  bool Reopened();

private:
  struct Connection;

  static std::unique_ptr<Connection> Connect();
  void Use(std::unique_ptr<Connection> connection);
  void Reconnect();

  std::unique_ptr<Connection> current;
  std::future<std::unique_ptr<Connection>> next;
  std::chrono::steady_clock::time_point nextAttempt;
};

}  // namespace GantryEngine
