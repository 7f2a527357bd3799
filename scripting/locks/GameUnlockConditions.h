#pragma once

// The conditions that a lock can ask of the game: its states, its popups and its player. Those about the
// player are false until somebody has logged in. docs/triggers.md lists their elements.

#include "tasks/locks/LockService.h"
#include "tasks/locks/UnlockDto.h"
#include "ui/common/Namespaces.h"

namespace Game {

/// The checker of a definition that evaluates itself.
template <class Definition>
class GameUnlockChecker final : public UnlockChecker<Definition> {
  bool CheckCondition(const Definition& definition, const IOperationContext*) const override {
    return definition.Holds();
  }
};

/// Holds while the application is in the named state.
struct GameStateUnlockDefinition : IUnlockDefinition {
  static constexpr const char* NAME = "gameState";
  static void Describe(Class<GameStateUnlockDefinition>& c);

  std::string GetName() const override { return NAME; }
  std::string GetParamsStr() const override { return "GameStateName " + gameStateName; }
  bool Holds() const;

  std::string gameStateName;
};

/// Holds while the battle flow is in the named state.
struct BattleStateUnlockDefinition : IUnlockDefinition {
  static constexpr const char* NAME = "battleState";
  static void Describe(Class<BattleStateUnlockDefinition>& c);

  std::string GetName() const override { return NAME; }
  std::string GetParamsStr() const override { return "BattleStateName " + battleStateName; }
  bool Holds() const;

  std::string battleStateName;
};

/// Holds once the player has finished a tutorial.
struct TutorialFinishedUnlockDefinition : IUnlockDefinition {
  static constexpr const char* NAME = "tutorialFinished";
  static void Describe(Class<TutorialFinishedUnlockDefinition>& c);

  std::string GetName() const override { return NAME; }
  std::string GetParamsStr() const override { return "TutorialId " + tutorialId; }
  bool Holds() const;

  std::string tutorialId;
};

/// Holds while one of the player's chests is in the named state. An unknown name raises an ArgumentException.
struct ChestStateUnlockDefinition : IUnlockDefinition {
  static constexpr const char* NAME = "chestState";
  static void Describe(Class<ChestStateUnlockDefinition>& c);

  std::string GetName() const override { return NAME; }
  std::string GetParamsStr() const override { return "State " + state; }
  bool Holds() const;

  std::string state;
};

/// Holds while no popup is shown.
struct PopupsClosedUnlockDefinition : IUnlockDefinition {
  static constexpr const char* NAME = "popupsClosed";
  static void Describe(Class<PopupsClosedUnlockDefinition>& c);

  std::string GetName() const override { return NAME; }
  std::string GetParamsStr() const override { return ""; }
  bool Holds() const;
};

/// Holds while the player has the parts and the gold to upgrade a card.
struct CanUpgradeCardUnlockDefinition : IUnlockDefinition {
  static constexpr const char* NAME = "canUpgradeCard";
  static void Describe(Class<CanUpgradeCardUnlockDefinition>& c);

  std::string GetName() const override { return NAME; }
  std::string GetParamsStr() const override { return "CardId " + cardId; }
  bool Holds() const;

  std::string cardId;  // empty for any owned card
};

/// Holds while the level of an owned card is above, below or equal to a level.
struct HasCardLevelUnlockDefinition : IUnlockDefinition {
  static constexpr const char* NAME = "hasCardLevel";
  static void Describe(Class<HasCardLevelUnlockDefinition>& c);

  std::string GetName() const override { return NAME; }
  std::string GetParamsStr() const override;
  bool Holds() const;

  std::string cardId;     // empty for any owned card
  std::string operation;  // ">" or "<"; all else means equal
  int level = 0;
};

/// Holds once the player has chosen a name.
struct NameChangedUnlockDefinition : IUnlockDefinition {
  static constexpr const char* NAME = "nameChanged";
  static void Describe(Class<NameChangedUnlockDefinition>& c);

  std::string GetName() const override { return NAME; }
  std::string GetParamsStr() const override { return ""; }
  bool Holds() const;
};

}  // namespace Game
