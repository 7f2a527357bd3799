/*
 * Evaluates the game's lock conditions against live state. Each definition reads its parameters
 * from XML attributes, and its Holds() asks the game logic, the battle logic, the UI or the player
 * data anew at each call, so an answer can change between calls. Conditions on the player test for
 * a missing player first and are then false. The two card conditions share one search over the
 * owned cards.
 */
#include "scripting/locks/GameUnlockConditions.h"

#include <algorithm>

#include "base/Strings.h"
#include "battle/session/BattleLogic.h"
#include "foundation/xml/XmlSerializer.h"
#include "menus/main/MenuUtils.h"
#include "model/game/GameData.h"
#include "model/game/GameLogic.h"
#include "model/player/PlayerData.h"
#include "tasks/runtime/TaskUtils.h"
#include "ui/common/cards/CardUtils.h"
#include "ui/framework/UIManager.h"

namespace Game {

using GamePlayer::GameData;

namespace {

/// Whether the player owns a card of a type, or of any type if that is empty, that passes a test.
template <class F>
bool OwnsCardThat(const std::string& cardType, F passes) {
  // Without a player the search is skipped and the result is false. One passing card is enough,
  // and the test runs only on cards whose type fits.
  const auto& player = GameData::GetPlayer();
  return player && std::ranges::any_of(player->GetDeck()->GetOwnedCards(), [&](const auto& card) {
           return (cardType.empty() || card->GetCardType() == cardType) && passes(*card);
         });
}

}  // namespace

void GameStateUnlockDefinition::Describe(Class<GameStateUnlockDefinition>& c) {
  c.Name("Game.Locks.Definitions.GameStateUnlockDefinition");
  // The field name and the attribute name are separate: the value is read from the attribute
  // "state".
  c.Field<&GameStateUnlockDefinition::gameStateName>("GameStateName").With(XmlAttributeAttribute("state"));
}

bool GameStateUnlockDefinition::Holds() const {
  // Case is ignored. A name that fits no state raises nothing; the condition just never holds.
  return EqualsIgnoreCase(EnumText(GameLogic::Instance()->GetState()), gameStateName);
}

void BattleStateUnlockDefinition::Describe(Class<BattleStateUnlockDefinition>& c) {
  using Self = BattleStateUnlockDefinition;
  c.Name("Game.Locks.Definitions.BattleStateUnlockDefinition");
  c.Field<&Self::battleStateName>("BattleStateName").With(XmlAttributeAttribute("state"));
}

bool BattleStateUnlockDefinition::Holds() const {
  // Compared like the application's state, but the battle logic must exist even when no battle is
  // wanted.
  return EqualsIgnoreCase(EnumText(GameBattle::BattleLogic::Instance()->GetState()), battleStateName);
}

void TutorialFinishedUnlockDefinition::Describe(Class<TutorialFinishedUnlockDefinition>& c) {
  c.Name("Game.Locks.Definitions.TutorialFinishedUnlockDefinition");
  c.Field<&TutorialFinishedUnlockDefinition::tutorialId>("TutorialId").With(XmlAttributeAttribute("id"));
}

bool TutorialFinishedUnlockDefinition::Holds() const {
  const auto& player = GameData::GetPlayer();
  // The id is compared by plain equality, without the tolerance for case that the state names
  // have.
  return player && std::ranges::count(player->GetTutorialProgress().GetFinishedTutorials(), tutorialId) > 0;
}

void ChestStateUnlockDefinition::Describe(Class<ChestStateUnlockDefinition>& c) {
  c.Name("Game.Locks.Definitions.ChestStateUnlockDefinition");
  c.Field<&ChestStateUnlockDefinition::state>("State").With(XmlAttributeAttribute("state"));
}

bool ChestStateUnlockDefinition::Holds() const {
  // Converted before the player is looked at, so an unknown state name raises even when nobody is
  // logged in.
  const auto wanted = TaskUtils::GetEnum<GamePlayer::ChestState>(state);
  const auto& player = GameData::GetPlayer();
  // The chests are counted for the current server time, so the result can change without any
  // change to the player's data.
  return player && player->GetInventory().GetChests().GetInStateChestsCount(GetServerNow(), wanted) > 0;
}

void PopupsClosedUnlockDefinition::Describe(Class<PopupsClosedUnlockDefinition>& c) {
  c.Name("Game.Locks.Definitions.PopupsClosedUnlockDefinition");
}

// Needs no player, so it can hold before the login.
bool PopupsClosedUnlockDefinition::Holds() const { return !UIManager::Instance()->ShowingAnyPopup(); }

void CanUpgradeCardUnlockDefinition::Describe(Class<CanUpgradeCardUnlockDefinition>& c) {
  c.Name("Game.Locks.Definitions.CanUpgradeCardUnlockDefinition");
  c.Field<&CanUpgradeCardUnlockDefinition::cardId>("CardId").With(XmlAttributeAttribute("cardId"));
}

bool CanUpgradeCardUnlockDefinition::Holds() const {
  // The cardId is matched against the card's type. If it is empty, a single upgradable card of any
  // type is enough.
  return OwnsCardThat(cardId, [](const CardData& card) { return CardUtils::HasEverythingToUpgrade(card); });
}

void HasCardLevelUnlockDefinition::Describe(Class<HasCardLevelUnlockDefinition>& c) {
  using Self = HasCardLevelUnlockDefinition;
  c.Name("Game.Locks.Definitions.HasCardLevelUnlockDefinition");
  c.Field<&Self::cardId>("CardId").With(XmlAttributeAttribute("cardId"));
  c.Field<&Self::operation>("Operation").With(XmlAttributeAttribute("operation"));
  c.Field<&Self::level>("Level").With(XmlAttributeAttribute("level"));
}

std::string HasCardLevelUnlockDefinition::GetParamsStr() const {
  return "CardId " + cardId + " Operation " + operation + " Level " + std::to_string(level);
}

bool HasCardLevelUnlockDefinition::Holds() const {
  return OwnsCardThat(cardId, [this](const CardData& card) {
    // With level 3, ">" accepts a card of level 4 but not 3, and "<" accepts level 2. Any other
    // text, including ">=" or an empty one, asks for exactly 3.
    if (operation == ">") return card.GetLevel() > level;
    if (operation == "<") return card.GetLevel() < level;
    return card.GetLevel() == level;
  });
}

void NameChangedUnlockDefinition::Describe(Class<NameChangedUnlockDefinition>& c) {
  c.Name("Game.Locks.Definitions.NameChangedUnlockDefinition");
}

bool NameChangedUnlockDefinition::Holds() const {
  const auto& player = GameData::GetPlayer();
  // Counts changes instead of looking at the name: 0 is false, and 1 or more is true.
  return player && player->GetPlayerStats().GetNameChanges() > 0;
}

}  // namespace Game
