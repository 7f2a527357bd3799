#pragma once

#include <memory>
#include <vector>

#include "battle/session/commands/BattleCommand.h"
#include "engine/scene/Event.h"
#include "foundation/singletons/Singleton.h"

namespace GameBattle {

/// Keeps the commands that arrive between the start command and the state Playing. The other phone may have
/// loaded its map sooner and played a card already; without that card the two would desynchronise.
class EarlyCommands final : public Singleton<EarlyCommands> {
public:
  /// Keeps every battle command from now on.
  void Start();
  /// Stops keeping, and gives the kept commands in their order.
  std::vector<std::unique_ptr<BattleCommand>> Take();

private:
  Subscription listening;
  std::vector<std::unique_ptr<BattleCommand>> kept;
};

}  // namespace GameBattle
