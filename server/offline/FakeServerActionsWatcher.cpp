/*
 * Keeps pending completions in one list and runs them together when the shared wait ends. Watch
 * adds to the list and starts the node that drives Update; a completion added 0.2 seconds after
 * the first waits only about 0.05 more.
 */
#include "server/offline/FakeServerActionsWatcher.h"

#include "engine/scene/Log.h"
#include "engine/scene/Time.h"
#include "server/web/WatcherNode.h"

namespace GameServer::FakeServerActionsWatcher {

namespace {

std::vector<std::function<void()>> fakeActionsToComplete;
float fakeActionsTime = 0;

void Update() {
  if (fakeActionsToComplete.empty()) return;
  fakeActionsTime += GantryEngine::GetTime().GetUnscaledDeltaTime();
  if (fakeActionsTime < DelayInSeconds) return;
  fakeActionsTime = 0;
  // The list is emptied before the calls, so a completion that calls Watch joins the next batch
  // instead of altering the list being walked.
  for (const auto& complete : std::exchange(fakeActionsToComplete, {}))
    GantryEngine::GetLog().Guard(nullptr, complete);
}

void Clear() {
  fakeActionsToComplete.clear();
  fakeActionsTime = 0;
}

Solvane::WatcherNode goWatcher{"FakeActionsWatcher", Update, [] { return !fakeActionsToComplete.empty(); },
                               Clear};

}  // namespace

void Watch(std::function<void()> toComplete) {
  fakeActionsToComplete.push_back(std::move(toComplete));
  goWatcher.Start();
}

}  // namespace GameServer::FakeServerActionsWatcher
