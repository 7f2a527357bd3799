/*
 * Turns a tutorial step's card text into the fixed contents of its chest. GetChances parses the
 * text anew on each call, looks up each card's rarity in the global catalogs and adds up the
 * amounts by rarity, so the cards catalog must be filled first.
 */
#include "model/catalogs/TutorialProgressEntryDefinition.h"

#include <limits>
#include <utility>

#include "base/NumberText.h"
#include "base/Strings.h"
#include "model/catalogs/Catalogs.h"

namespace GameCatalog {

void TutorialProgressEntryDefinition::Describe(Class<TutorialProgressEntryDefinition>& c) {
  c.Name("GameCatalog.Model.TutorialProgressEntryDefinition")
      .Extends<BaseCatalogEntry>()
      .Field<&TutorialProgressEntryDefinition::chestId>("ChestId")
      .Field<&TutorialProgressEntryDefinition::gold>("Gold")
      .Field<&TutorialProgressEntryDefinition::gems>("Gems")
      .Field<&TutorialProgressEntryDefinition::cards>("Cards")
      .Field<&TutorialProgressEntryDefinition::randomEpic>("RandomEpic");
}

std::shared_ptr<ChestChancesDefinition> TutorialProgressEntryDefinition::GetChances() const {
  // The random epics start the epic count: with randomEpic 1, an epic card listed with amount 2
  // brings it to 3.
  std::map<CardRarity, long long> counts{{CardRarity::Epic, randomEpic}};
  for (const std::string_view piece : Split(cards, ',')) {
    const auto parts = Split(piece, ':');
    if (parts.size() != 2) continue;
    const auto card = Catalogs::Instance().GetCards().FindById(parts[0]);
    // An unreadable amount becomes 0 and so adds nothing.
    const long long amount = ReadInteger(parts[1]).ValueOr(0);
    if (card != nullptr && std::in_range<int>(amount)) counts[card->GetCardRarity()] += amount;
  }
  const auto count = [&counts](CardRarity rarity) {
    // Amounts that each fit an int can add up to more: 2,000,000,000 twice is cut to
    // 2,147,483,647. A rarity without cards reads as 0.
    return static_cast<int>(std::clamp<long long>(counts[rarity], std::numeric_limits<int>::min(),
                                                  std::numeric_limits<int>::max()));
  };
  return std::make_shared<ChestChancesDefinition>(
      chestId, ChestChancesDefinition::FixedContents{gold, gems, count(CardRarity::Common),
                                                     count(CardRarity::Rare), count(CardRarity::Epic)});
}

}  // namespace GameCatalog
