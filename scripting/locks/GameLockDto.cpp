/*
 * Turns the lock elements of the settings into unlock definitions. The constructor registers the
 * checkers, Describe ties each XML element to a list, and GetUnlockDefinitionsDtos gathers the
 * lists into one. A nested element is itself such a lock, so it reuses all this and builds a
 * definition from its own children.
 */
#include "scripting/locks/GameLockDto.h"

#include "foundation/xml/XmlSerializer.h"
#include "scripting/locks/NestedUnlockCondition.h"

namespace Game {

namespace {

// The fold adds one checker for each definition type, under that type's NAME.
template <class... Definitions>
void AddGameCheckers() {
  (LockService::Instance().AddChecker(Definitions::NAME, std::make_shared<GameUnlockChecker<Definitions>>()),
   ...);
}

}  // namespace

// This runs for each lock and each nested element, so AddChecker has to cope with names that it
// already knows.
GameLockDto::GameLockDto(int referredId) : MultipleUnlockDto(referredId) {
  // Nested conditions have a checker class of their own instead of the template that calls
  // Holds().
  LockService::Instance().AddChecker(NestedUnlockDefinition::NAME, std::make_shared<NestedUnlockChecker>());
  AddGameCheckers<GameStateUnlockDefinition, BattleStateUnlockDefinition, TutorialFinishedUnlockDefinition,
                  ChestStateUnlockDefinition, PopupsClosedUnlockDefinition, CanUpgradeCardUnlockDefinition,
                  HasCardLevelUnlockDefinition, NameChangedUnlockDefinition>();
}

void GameLockDto::Describe(Class<GameLockDto>& c) {
  using Self = GameLockDto;
  c.Name("Game.Locks.Parsers.GameLockDto").Extends<MultipleUnlockDto>();
  // The element name is the same NAME under which the checker is registered, so an element and its
  // checker cannot drift apart. A new condition needs a list, an entry here, a checker in the
  // constructor and a place in GetUnlockDefinitionsDtos.
  c.Field<&Self::nestedUnlockConditions>("NestedUnlockConditions")
      .With(XmlElementAttribute(NestedUnlockDefinition::NAME));
  c.Field<&Self::gameStateUnlockConditions>("GameStateUnlockConditions")
      .With(XmlElementAttribute(GameStateUnlockDefinition::NAME));
  c.Field<&Self::battleStateUnlockConditions>("BattleStateUnlockConditions")
      .With(XmlElementAttribute(BattleStateUnlockDefinition::NAME));
  c.Field<&Self::tutorialFinishedUnlockConditions>("TutorialFinishedUnlockConditions")
      .With(XmlElementAttribute(TutorialFinishedUnlockDefinition::NAME));
  c.Field<&Self::chestStateUnlockConditions>("ChestStateUnlockConditions")
      .With(XmlElementAttribute(ChestStateUnlockDefinition::NAME));
  c.Field<&Self::popupsClosedUnlockConditions>("PopupsClosedUnlockConditions")
      .With(XmlElementAttribute(PopupsClosedUnlockDefinition::NAME));
  c.Field<&Self::canUpgradeCardUnlockConditions>("CanUpgradeCardUnlockConditions")
      .With(XmlElementAttribute(CanUpgradeCardUnlockDefinition::NAME));
  c.Field<&Self::hasCardLevelUnlockConditions>("HasCardLevelUnlockConditions")
      .With(XmlElementAttribute(HasCardLevelUnlockDefinition::NAME));
  c.Field<&Self::nameChangedUnlockConditions>("NameChangedUnlockConditions")
      .With(XmlElementAttribute(NameChangedUnlockDefinition::NAME));
}

GameLockDto::Records GameLockDto::GetUnlockDefinitionsDtos() const {
  Records records = MultipleUnlockDto::GetUnlockDefinitionsDtos();
  // The records are raw pointers to entries that this object owns, so they must not outlive it.
  // Nested conditions are held by pointer, unlike the lists passed to Join, and are added one by
  // one ahead of them.
  for (const auto& nested : nestedUnlockConditions) records.push_back(nested.get());
  return Join(std::move(records), gameStateUnlockConditions, battleStateUnlockConditions,
              tutorialFinishedUnlockConditions, chestStateUnlockConditions, popupsClosedUnlockConditions,
              canUpgradeCardUnlockConditions, hasCardLevelUnlockConditions, nameChangedUnlockConditions);
}

void NestedUnlockDto::Describe(Class<NestedUnlockDto>& c) {
  c.Name("Game.Locks.Parsers.NestedUnlockDto").Extends<GameLockDto>();
  c.Field<&NestedUnlockDto::operatorId>("OperatorId").With(XmlAttributeAttribute("type"));
}

std::shared_ptr<const IUnlockDefinition> NestedUnlockDto::GetUnlockDefinition() const {
  const auto definition = std::make_shared<NestedUnlockDefinition>(operatorId);
  // The children come from the inherited gathering, so nesting recurses to any depth. An element
  // with a gameState and an inner nested element of two conditions gets two children, the inner
  // one first, which in turn has two.
  for (const IUnlockDto* child : GetUnlockDefinitionsDtos())
    definition->AddUnlockCondition(child->GetUnlockDefinition());
  return definition;
}

}  // namespace Game
