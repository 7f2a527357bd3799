/*
 * Hands requests to a worker thread and events back to the caller, with one mutex over both
 * queues. A byte in a pipe interrupts the worker's sleep, since it can poll a pipe together with
 * its socket.
 */
#include "engine/network/enet/EnetMailbox.h"

#include <fcntl.h>
#include <poll.h>
#include <unistd.h>
#include <utility>

namespace GantryEngine {

EnetMailbox::EnetMailbox() {
  // Without blocking, a full pipe can't stall the caller, and Wait can read an empty one after a
  // timeout.
  if (pipe2(wakePipe, O_NONBLOCK | O_CLOEXEC) != 0) throw UdpException("Can't create a pipe");
}

EnetMailbox::~EnetMailbox() {
  for (const int end : wakePipe) close(end);
}

void EnetMailbox::Post(EnetRequest request) {
  {
    const std::lock_guard lock(mutex);
    requests.push_back(std::move(request));
  }
  // The lock is released first, so the woken worker does not run straight into it.
  Wake();
}

void EnetMailbox::Wake() {
  [[maybe_unused]] const auto written = write(wakePipe[1], "", 1);  // a full pipe wakes the worker as well
}

std::vector<UdpEvent> EnetMailbox::TakeEvents() {
  const std::lock_guard lock(mutex);
  backlogs.clear();
  return std::exchange(events, {});
}

int EnetMailbox::GetPing(UdpPeer peer) const {
  const std::lock_guard lock(mutex);
  const auto found = pings.find(peer);
  return found == pings.end() ? 0 : found->second;
}

void EnetMailbox::WaitUntilIdle() {
  std::unique_lock lock(mutex);
  becameIdle.wait(lock, [this] { return requests.empty() && !busy; });
}

void EnetMailbox::Wait(int socket, std::chrono::milliseconds limit) {
  pollfd sources[] = {{socket, POLLIN, 0}, {wakePipe[0], POLLIN, 0}};
  poll(sources, std::size(sources), static_cast<int>(limit.count()));
  char signals[256];
  [[maybe_unused]] const auto taken = read(wakePipe[0], signals, sizeof signals);
}

std::vector<EnetRequest> EnetMailbox::TakeRequests() {
  const std::lock_guard lock(mutex);
  // Set under the same lock that empties the queue, so WaitUntilIdle can't mistake taken requests
  // for served ones.
  busy |= !requests.empty();
  return std::exchange(requests, {});
}

bool EnetMailbox::Report(UdpEvent event) {
  const std::lock_guard lock(mutex);
  if (event.kind == UdpEvent::Kind::Disconnected) {
    pings.erase(event.peer);
  } else {
    // Links start at 1, so 0 is free for the other events. An empty message weighs 128, so 8192 of
    // them fill the limit of 1048576 and the next is refused.
    std::size_t& backlog = backlogs[event.kind == UdpEvent::Kind::Message ? event.peer : 0];
    backlog += Weight(event.bytes.size());
    if (backlog > MAX_BACKLOG) return false;
  }
  events.push_back(std::move(event));
  return true;
}

void EnetMailbox::SetPing(UdpPeer peer, int milliseconds) {
  const std::lock_guard lock(mutex);
  pings[peer] = milliseconds;
}

void EnetMailbox::SetIdle() {
  const std::lock_guard lock(mutex);
  if (std::exchange(busy, false)) becameIdle.notify_all();
}

}  // namespace GantryEngine
