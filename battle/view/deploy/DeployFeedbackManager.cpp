/*
 * Holds previews by client event id, refreshes them on each update, and destroys a preview when
 * its id is removed or the list is cleared.
 */
#include "battle/view/deploy/DeployFeedbackManager.h"

#include <algorithm>

#include "battle/view/deploy/DeployFeedback.h"

namespace Game {

void DeployFeedbackManager::AddDeployFeedback(Ref<DeployFeedback> feedback, int clientEventId) {
  deployFeedbacks.push_back({clientEventId, feedback});
}

void DeployFeedbackManager::RemoveFeedback(int clientEventId) {
  const auto found = std::ranges::find(deployFeedbacks, clientEventId, &Pending::clientEventId);
  if (found == deployFeedbacks.end()) return;
  // An entry can hold an empty reference; it is still taken off the list.
  if (found->feedback) found->feedback->Destroy();
  deployFeedbacks.erase(found);
}

void DeployFeedbackManager::Update() {
  for (const Pending& pending : deployFeedbacks)
    if (pending.feedback) pending.feedback->Show();
}

void DeployFeedbackManager::Clear() {
  // The list is emptied before the first preview is destroyed, so nothing called from there finds
  // stale entries.
  for (const Pending& pending : std::exchange(deployFeedbacks, {}))
    if (pending.feedback) pending.feedback->Destroy();
}

}  // namespace Game
