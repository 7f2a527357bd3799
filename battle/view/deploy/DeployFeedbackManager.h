#pragma once

#include <vector>

#include "battle/view/Namespaces.h"
#include "engine/scene/Object.h"

namespace Game {

class DeployFeedback;

/// Keeps the previews of used cards on the battlefield until the simulation reports their casts.
class DeployFeedbackManager {
public:
  /// Takes over a preview, under the client event id of its card's use.
  void AddDeployFeedback(Ref<DeployFeedback> feedback, int clientEventId);
  /// Destroys the preview of a use, if there is one.
  void RemoveFeedback(int clientEventId);
  /// Refreshes all previews. Call every frame.
  void Update();
  void Clear();

private:
  struct Pending {
    int clientEventId;
    Ref<DeployFeedback> feedback;
  };

  std::vector<Pending> deployFeedbacks;  // oldest first; a few at most
};

}  // namespace Game
