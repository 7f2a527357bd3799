/*
 * Resolves an owned card against the catalogs. The card stores only its id, type and level, so
 * each lookup starts from the type through GetDefinition; an unknown type ends in null, an empty
 * Optional or false.
 */
#include "model/player/CardData.h"

#include "model/catalogs/Catalogs.h"

namespace GamePlayer {

using namespace GameCatalog;

void CardData::Describe(GantryEngine::Class<CardData>& c) {
  c.Name("GamePlayer.Model.Deck.CardData")
      .JsonFields()
      .Field<&CardData::id>("id")
      .Field<&CardData::cardType>("cardType")
      .Field<&CardData::cardLevel>("cardLevel");
}

std::shared_ptr<CardDefinition> CardData::GetDefinition(const CardsCatalog& cards) const {
  return cards.FindById(cardType);
}

const GameBattle::ICardLevelDefinition* CardData::GetLevelDefinition(const CardsCatalog& cards) const {
  const auto definition = GetDefinition(cards);
  return definition && definition->HasLevels() ? definition->GetLevelDefinition(cardLevel) : nullptr;
}

std::shared_ptr<CardParameterLevel> CardData::GetLevelParameters(
    const CardsCatalog& cards, const CardsParametersLevelsCatalog& levels) const {
  const auto definition = GetDefinition(cards);
  return definition ? levels.FindByRarityAndLevel(definition->GetCardRarity(), cardLevel) : nullptr;
}

Solvane::Optional<std::shared_ptr<CardParameterLevel>> CardData::GetNextLevelParameters(
    const CardsCatalog& cards, const CardsParametersLevelsCatalog& levels) const {
  // Runs the lookup on a temporary card one level higher, so this card stays unchanged, and turns
  // a null result into an empty Optional.
  return Solvane::FromNullable(CardData(id, cardType, NextLevel()).GetLevelParameters(cards, levels));
}

bool CardData::HasNextLevel(const CardsCatalog& cards) const {
  const auto definition = GetDefinition(cards);
  // The limit comes from the installed catalogs, not from an argument. With a limit of 5, level 3
  // gives 4 < 5 and true, level 4 gives false.
  return definition && NextLevel() < Catalogs::Instance().GetCardsParametersLevels().GetMaxCardLevelByRarity(
                                         definition->GetCardRarity());
}

}  // namespace GamePlayer
