/*
 * Runs a host frame by frame, paced by the steady clock, until the host quits or a stop signal
 * comes. The signal handler sets a flag that the loop tests before each frame, so a frame under
 * way is still finished.
 */
#include "engine/MainLoop.h"

#include <atomic>
#include <csignal>
#include <thread>

#include "engine/scene/Host.h"
#include "engine/window/Window.h"

namespace GantryEngine {

namespace {

constexpr int BACKGROUND_FRAME_RATE = 10;  // enough to notice the return

std::atomic<bool> stopSignalled = false;

void OnStopSignal(int number) {
  stopSignalled = true;
  std::signal(number, SIG_DFL);
}

}  // namespace

void CatchStopSignals() {
  for (const int number : {SIGINT, SIGTERM}) std::signal(number, OnStopSignal);
}

void RunMainLoop(Host& host) {
  using Clock = std::chrono::steady_clock;
  auto last = Clock::now();
  auto due = last;
  while (!host.Quitting() && !stopSignalled) {
    const auto now = Clock::now();
    // The exchange yields the previous start and stores this one, so the first frame gets a time
    // near zero.
    host.RunFrame(std::chrono::duration<float>(now - std::exchange(last, now)).count());
    if (!host.Paused()) GetWindow().Present();

    // A late frame moves the schedule: nothing is caught up.
    const int rate = host.Paused() ? BACKGROUND_FRAME_RATE : GetTime().GetTargetFrameRate();
    // At 50 frames a second, due moves on by 20 ms. After a frame of 30 ms the current time is
    // later and wins, so there is no sleep.
    due = std::max(due + Clock::duration(std::chrono::seconds(1)) / rate, Clock::now());
    std::this_thread::sleep_until(due);
  }
}

}  // namespace GantryEngine
