/*
 * Converts debug decks between two forms: card ids with level indexes, which can be stored, and
 * cards that point into the installed catalogs. Setters reduce a deck to the first form, and
 * getters look each entry up again, so a stored deck holds no pointers into a catalog. Both sides
 * share the same Store and Restore, and both fall back on a freshly shuffled deck of catalog
 * cards. The custom rules are built only when first asked for.
 */
#include "battle/session/connection/SinglePlayerDebugSettings.h"

#include "battle/rules/players/Card.h"
#include "battle/rules/players/Deck.h"
#include "engine/math/Random.h"
#include "engine/scene/Log.h"
#include "model/catalogs/Catalogs.h"
#include "model/game/GameData.h"
#include "simulation/kernel/DeterministicRandom.h"

namespace GameBattle {

int NewSinglePlayerSeed() { return GantryEngine::Random::Int(0, 999999); }

// The card must have a definition, as its id is read unchecked. A missing level definition counts
// as level 0.
DeckCardLevelConfiguration::DeckCardLevelConfiguration(const DeckCard& deckCard)
    : id(deckCard.definition->GetId()),
      level(deckCard.levelDefinition != nullptr ? deckCard.levelDefinition->GetLevel() : 0) {}

void DeckCardLevelConfiguration::Describe(GantryEngine::Class<DeckCardLevelConfiguration>& c) {
  c.Name("GameBattle.Connection.DeckCardLevelConfiguration")
      .Field<&DeckCardLevelConfiguration::id>("Id")
      .Field<&DeckCardLevelConfiguration::level>("Level");
}

DeckCard DeckCardLevelConfiguration::GetDeckCard() const {
  const ICardDefinition* definition = GameCatalog::Catalogs::Instance().GetCards().FindCardById(id);
  return {definition, definition == nullptr ? nullptr : definition->GetLevelDefinition(level)};
}

void SinglePlayerDebugSettings::Describe(GantryEngine::Class<SinglePlayerDebugSettings>& c) {
  using Self = SinglePlayerDebugSettings;
  // The rules go through their getter, so reading this property creates them if there are none.
  // The decks are bound as plain fields instead: their getters could put the default deck in place
  // of the stored ids.
  c.Name("GameBattle.Connection.SinglePlayerDebugSettings")
      .Field<&Self::assignMainPlayerToFirstTeam>("assignMainPlayerToFirstTeam")
      .Field<&Self::useDefaultConfiguration>("useDefaultConfiguration")
      .Property<&Self::GetBattleConfiguration, &Self::SetBattleConfiguration>("battleConfiguration")
      .Field<&Self::usePlayerDefaultCards>("usePlayerDefaultCards")
      .Field<&Self::playerLevel>("playerLevel")
      .Field<&Self::useOpponentDefaultCards>("useOpponentDefaultCards")
      .Field<&Self::opponentLevel>("opponentLevel")
      .Field<&Self::simulatedSendDelay>("simulatedSendDelay")
      .Field<&Self::playerDeck>("playerDeck")
      .Field<&Self::opponentDeck>("opponentDeck");
}

// The reference is to the member itself, so a later SetBattleConfiguration changes what it shows.
// Setting null brings the default rules back at the next call.
const std::shared_ptr<BattleConfigurationData>& SinglePlayerDebugSettings::GetBattleConfiguration() {
  if (battleConfiguration == nullptr)
    battleConfiguration =
        BattleConfigurationData::DefaultConfiguration(GamePlayer::GameData::GetGameConstants());
  return battleConfiguration;
}

DeckConfiguration SinglePlayerDebugSettings::GetPlayerDeckConfiguration() const {
  // With the flag set, each call shuffles a new deck, so a caller that needs a stable order must
  // keep the result.
  return usePlayerDefaultCards ? GetDefaultDeckConfiguration() : Restore(playerDeck);
}

void SinglePlayerDebugSettings::SetPlayerDeckConfiguration(const DeckConfiguration& deckConfiguration) {
  playerDeck = Store(deckConfiguration);
}

DeckConfiguration SinglePlayerDebugSettings::GetOpponentDeckConfiguration() const {
  return useOpponentDefaultCards ? GetDefaultDeckConfiguration() : Restore(opponentDeck);
}

void SinglePlayerDebugSettings::SetOpponentDeckConfiguration(const DeckConfiguration& deckConfiguration) {
  opponentDeck = Store(deckConfiguration);
}

DeckConfiguration SinglePlayerDebugSettings::GetDefaultDeckConfiguration() {
  DeckConfiguration deck;
  for (const auto& entry : GameCatalog::Catalogs::Instance().GetCards().GetEntries()) {
    const DeckCard card = DeckCardLevelConfiguration(entry->GetId(), 0).GetDeckCard();
    if (entry->Enabled() && CardFactory::CanBeBuilt(card)) deck.selectedCards.push_back(card);
  }
  // The seed is drawn for this call and not kept, so the same order cannot be asked for again.
  DeterministicRandom::CreateStandAloneRandom(NewSinglePlayerSeed()).Shuffle(deck.selectedCards);
  return deck;
}

SinglePlayerDebugSettings::StoredDeck SinglePlayerDebugSettings::Store(
    const DeckConfiguration& deckConfiguration) {
  const std::vector<DeckCard>& cards = deckConfiguration.selectedCards;
  // The range constructor applies the explicit conversion from DeckCard to each element and keeps
  // the order of the cards.
  return Solvane::Just(std::vector<DeckCardLevelConfiguration>(cards.begin(), cards.end()));
}

DeckConfiguration SinglePlayerDebugSettings::Restore(const StoredDeck& stored) {
  DeckConfiguration deck;
  for (const DeckCardLevelConfiguration& entry : stored.ValueOrDefault()) {
    const DeckCard card = entry.GetDeckCard();
    if (CardFactory::CanBeBuilt(card))
      deck.selectedCards.push_back(card);
    else
      GantryEngine::GetLog().Warning("The stored debug deck has an unknown card: " + entry.GetId());
  }
  // The count is taken after unusable cards are dropped. Of six stored cards with two unknown,
  // four remain, one short of the five needed, so the whole deck is replaced, those four included.
  return deck.selectedCards.size() < Deck::MinDeckSize ? GetDefaultDeckConfiguration() : deck;
}

}  // namespace GameBattle
