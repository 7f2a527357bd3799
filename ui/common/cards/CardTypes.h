#pragma once

// The battle's and the model's card types, by their short names.

#include "battle/rules/definitions/BattleDefinitions.h"
#include "model/player/CardData.h"
#include "ui/common/Namespaces.h"

namespace Game {

using GameBattle::CardRarity;
using GameBattle::ICardDefinition;
using GameBattle::ICardLevelDefinition;
using GamePlayer::CardData;

}  // namespace Game
