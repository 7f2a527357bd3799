#pragma once

#include "scripting/locks/GameUnlockConditions.h"
#include "tasks/locks/UnlockConditions.h"

namespace Game {

class NestedUnlockDto;

/// A <lock> of the game's settings file, which may also hold the game's conditions.
class GameLockDto : public MultipleUnlockDto {
public:
  /// Registers the checkers of the game's conditions.
  explicit GameLockDto(int referredId = 0);
  static void Describe(Class<GameLockDto>& c);

  Records GetUnlockDefinitionsDtos() const override;

private:
  std::vector<std::shared_ptr<NestedUnlockDto>> nestedUnlockConditions;
  std::vector<UnlockDto<GameStateUnlockDefinition>> gameStateUnlockConditions;
  std::vector<UnlockDto<BattleStateUnlockDefinition>> battleStateUnlockConditions;
  std::vector<UnlockDto<TutorialFinishedUnlockDefinition>> tutorialFinishedUnlockConditions;
  std::vector<UnlockDto<ChestStateUnlockDefinition>> chestStateUnlockConditions;
  std::vector<UnlockDto<PopupsClosedUnlockDefinition>> popupsClosedUnlockConditions;
  std::vector<UnlockDto<CanUpgradeCardUnlockDefinition>> canUpgradeCardUnlockConditions;
  std::vector<UnlockDto<HasCardLevelUnlockDefinition>> hasCardLevelUnlockConditions;
  std::vector<UnlockDto<NameChangedUnlockDefinition>> nameChangedUnlockConditions;
};

/// A <nested> element: the conditions of a lock, and how to combine them.
class NestedUnlockDto final : public GameLockDto, public IUnlockDto {
public:
  static void Describe(Class<NestedUnlockDto>& c);

  std::shared_ptr<const IUnlockDefinition> GetUnlockDefinition() const override;

private:
  std::string operatorId;
};

}  // namespace Game
