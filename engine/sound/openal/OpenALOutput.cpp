#include "engine/sound/openal/OpenALOutput.h"

#include <AL/alext.h>
#include <cstdlib>
#include <thread>

namespace GantryEngine {

struct OpenALOutput::Connection {
  struct CloseDevice {
    void operator()(ALCdevice* device) const { alcCloseDevice(device); }
  };

  std::unique_ptr<ALCdevice, CloseDevice> device;
  /// Goes with its device. To destroy it first can take half a minute, in which every AL function would wait.
  ALCcontext* context = nullptr;
};

OpenALOutput::OpenALOutput() {
  setenv("ALSOFT_LOGLEVEL", "0", 0);  // else every attempt to replace a lost output prints an error
  Use(Connect());
}

OpenALOutput::~OpenALOutput() {
  // A process that ends while OpenAL opens an output may crash, so a running attempt gets a second. One that
  // a frozen sound server holds up for longer does no harm.
  if (next.valid() && next.wait_for(std::chrono::seconds(1)) == std::future_status::ready)
    current = next.get();
  alcMakeContextCurrent(nullptr);
}

std::unique_ptr<OpenALOutput::Connection> OpenALOutput::Connect() {
  auto connection = std::make_unique<Connection>();
  connection->device.reset(alcOpenDevice(nullptr));
  if (connection->device == nullptr) return nullptr;
  // Explosions that coincide add up beyond full scale, and not every output is limited by default.
  const ALCint attributes[] = {ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0};
  connection->context = alcCreateContext(connection->device.get(), attributes);
  if (connection->context == nullptr) return nullptr;
  return connection;
}

void OpenALOutput::Use(std::unique_ptr<Connection> connection) {
  current = std::move(connection);
  alcMakeContextCurrent(current == nullptr ? nullptr : current->context);
}

bool OpenALOutput::Connected() const {
  ALCint connected = ALC_TRUE;
  alcGetIntegerv(current->device.get(), ALC_CONNECTED, 1, &connected);
  return connected == ALC_TRUE;
}

void OpenALOutput::Close() {
  alcMakeContextCurrent(nullptr);
  Reconnect();
}

bool OpenALOutput::Reopened() {
  if (next.valid()) {
    if (next.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return false;
    Use(next.get());
  }
  if (!Opened() && nextAttempt <= std::chrono::steady_clock::now()) Reconnect();
  return Opened();
}

void OpenALOutput::Reconnect() {
  // A sound server that is just starting can keep an attempt waiting for half a minute, so it has a thread
  // for which nobody waits, but for a second at the end of the game.
  std::packaged_task<std::unique_ptr<Connection>()> attempt([lost = std::move(current)]() mutable {
    lost.reset();
    return Connect();
  });
  next = attempt.get_future();
  nextAttempt = std::chrono::steady_clock::now() + std::chrono::seconds(1);
  std::thread(std::move(attempt)).detach();
}

}  // namespace GantryEngine
