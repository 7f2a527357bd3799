#pragma once

#include <memory>

#include "battle/rules/BattleSimulation.h"
#include "battle/view/Namespaces.h"

namespace Game {

/// Plays the user's side, for unattended tests of a battle server.
class IAutoplay {
public:
  virtual ~IAutoplay() = default;
  /// Called once a frame while a battle runs.
  virtual void UpdateAutoplay() = 0;
};

/// Leaves the play to the user.
class AutoplayDummy final : public IAutoplay {
public:
  void UpdateAutoplay() override {}
};

/// Every second or two it casts an affordable power-up that needs no target.
class AutoplayMultiplayer final : public IAutoplay {
public:
  explicit AutoplayMultiplayer(std::shared_ptr<BattleSimulation> running) : battle(std::move(running)) {}
  void UpdateAutoplay() override;

private:
  float nextTryToUseCardsTime = 0;
  std::shared_ptr<BattleSimulation> battle;
  int nextUseCardEventId = 0;
};

}  // namespace Game
