#pragma once

#include <memory>

#include "ui/common/cards/CardTypes.h"

namespace Game {

/// What a card widget shows: a card at a given level, or an owned card at whatever level it has by now.
class CardUIData {
public:
  static void Describe(Class<CardUIData>& c);

  CardUIData() = default;
  /// A card at a level. Definitions of the catalogs are kept alive, also over a reload.
  CardUIData(const ICardDefinition* card, const ICardLevelDefinition* level);
  /// An owned card, whose definitions are looked up at each read.
  explicit CardUIData(std::shared_ptr<CardData> owned) : cardData(std::move(owned)) {}

  /// The card's definition, or null.
  const ICardDefinition* GetDefinition() const;
  /// The definition of the card's level, or null.
  const ICardLevelDefinition* GetLevelDefinition() const;

  /// Equal data has the same definitions, or equal owned cards.
  bool operator==(const CardUIData& other) const;
  std::uint32_t GetHashCode() const;

private:
  std::shared_ptr<const ICardDefinition> definition;
  std::shared_ptr<const ICardLevelDefinition> levelDefinition;
  std::shared_ptr<CardData> cardData;
};

}  // namespace Game
