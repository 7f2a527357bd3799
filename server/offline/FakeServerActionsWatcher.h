#pragma once

#include <functional>

/// The offline server's latency: one shared wait, after which everything that is pending completes.
namespace GameServer::FakeServerActionsWatcher {

/// The wait in unscaled time, counted from the first pending completion.
inline constexpr float DelayInSeconds = 0.25F;

/// Calls `toComplete` when the wait is over. What it throws is logged and holds up no other.
void Watch(std::function<void()> toComplete);

}  // namespace GameServer::FakeServerActionsWatcher
