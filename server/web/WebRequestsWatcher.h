#pragma once

#include <functional>

#include "engine/network/Http.h"
#include "foundation/Engine.h"

namespace Solvane {

/// Looks at running web requests once a frame and reports those that have finished, the newest first.
class WebRequestsWatcher {
public:
  using Callback = std::function<void(const HttpTransfer&)>;

  /// Calls `onComplete` once when the request is done. What the callback throws is logged.
  static void Watch(std::shared_ptr<HttpTransfer> request, Callback onComplete);
  /// Forgets a request and its callback, if it is watched.
  static void StopWatching(const std::shared_ptr<HttpTransfer>& request);
};

}  // namespace Solvane
