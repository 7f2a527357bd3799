/*
 * Turns the text of a game constant into the type that the caller asks for, and passes the catalog
 * on to the session's GameConstants when it is initialised. The text is parsed at each call, so a
 * malformed number shows only when it is read.
 */
#include "model/catalogs/GameConstantDefinition.h"

#include <utility>

#include "base/NumberText.h"
#include "base/Strings.h"
#include "model/catalogs/GameConstants.h"
#include "model/game/GameData.h"

namespace GameCatalog {

void GameConstantDefinition::Describe(Class<GameConstantDefinition>& c) {
  c.Name("GameCatalog.Model.GameConstantDefinition")
      .Extends<BaseCatalogEntry>()
      .Field<&GameConstantDefinition::value>("Value");
}

int GameConstantDefinition::GetInt() const {
  const Optional<long long> number = ReadInteger(value);
  // The range check keeps the cast below from changing the number: 3000000000 fits a long long but
  // exceeds 2147483647, so it throws.
  if (!number.IsPresent() || !std::in_range<int>(number.ValueOr(0)))
    throw FormatException("Not a 32-bit integer: " + value);
  return static_cast<int>(number.ValueOr(0));
}

fint GameConstantDefinition::GetFint() const {
  if (value.empty()) throw FormatException("The value is missing");
  return fint::CreateFromString(value);
}

bool GameConstantDefinition::GetBoolean() const { return EqualsIgnoreCase(value, "true"); }

void GameConstantsCatalog::OnInit(const Catalogs&) { GamePlayer::GameData::GetGameConstants().Init(*this); }

}  // namespace GameCatalog
