/*
 * Keeps running transfers in one static list, which the node's update polls for finished ones.
 * Watch adds an entry and makes sure that the node exists; reporting or StopWatching removes it,
 * and the list is emptied when the host ends.
 */
#include "server/web/WebRequestsWatcher.h"

#include "engine/scene/Log.h"
#include "server/web/WatcherNode.h"

namespace Solvane {

namespace {

struct WatchedRequest {
  std::shared_ptr<HttpTransfer> request;
  WebRequestsWatcher::Callback onComplete;
};

std::vector<WatchedRequest> watchedRequests;

bool RemoveWatched(const std::shared_ptr<HttpTransfer>& request) {
  return std::erase_if(watchedRequests, [&](const auto& watched) { return watched.request == request; }) > 0;
}

void ReportFinishedRequests() {
  // Collected first: a callback may watch new requests, or stop watching others.
  std::vector<WatchedRequest> finished;
  std::copy_if(watchedRequests.rbegin(), watchedRequests.rend(), std::back_inserter(finished),
               [](const auto& watched) { return watched.request->done; });
  // Removal comes before the callback and decides whether it runs: a request that an earlier
  // callback stopped is no longer in the list, and one that is reported now is not found again
  // next frame.
  for (const WatchedRequest& watched : finished)
    if (RemoveWatched(watched.request) && watched.onComplete)
      GetLog().Guard(nullptr, [&] { watched.onComplete(*watched.request); });
}

WatcherNode webWatcherNode{"WebRequestsWatcher", ReportFinishedRequests,
                           [] { return !watchedRequests.empty(); }, [] { watchedRequests.clear(); }};

}  // namespace

void WebRequestsWatcher::Watch(std::shared_ptr<HttpTransfer> request, Callback onComplete) {
  watchedRequests.push_back({std::move(request), std::move(onComplete)});
  webWatcherNode.Start();
}

void WebRequestsWatcher::StopWatching(const std::shared_ptr<HttpTransfer>& request) {
  RemoveWatched(request);
}

}  // namespace Solvane
