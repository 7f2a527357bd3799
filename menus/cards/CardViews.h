#pragma once

#include "model/catalogs/CardDefinition.h"
#include "model/views/CardViewDefinition.h"
#include "ui/common/cards/CardTypes.h"

namespace Game {

/// How a card of the catalogs is shown.
inline std::shared_ptr<GameCatalog::CardViewDefinition> GetCardView(const ICardDefinition& card) {
  return dynamic_cast<const GameCatalog::CardDefinition&>(card).GetView();
}

}  // namespace Game
