#pragma once

#include "engine/ui/text/Text.h"
#include "model/RegisterModel.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"
#include "tests/model/ShippedCatalogs.h"
#include "tests/ui/framework/UITest.h"
#include "ui/common/RegisterCommonUI.h"

/// The user interface with the game's texts, sounds, factories and catalogs, and a player who owns nothing.
class CommonUITest : public UITest {
protected:
  CommonUITest() : UITest({Game::RegisterModel, Game::RegisterCommonUI}) {
    for (const std::string manager : {"Localization", "GameLocalization", "Sound", "Factories"})
      Place("Managers/" + manager);
    InstallShippedCatalogs();
    GamePlayer::GameData::Init("id", "token", "USER", player);
    logged.clear();
  }
  void TearDown() override { EXPECT_EQ(logged, Lines{}); }

  /// The catalog's card "Card_<name>".
  static const GameCatalog::CardDefinition& Definition(const std::string& name) {
    return *GameCatalog::Catalogs::Instance().GetCards().FindById("Card_" + name);
  }
  /// Gives the player a card at a level, with parts.
  std::shared_ptr<GamePlayer::CardData> Own(const std::string& name, int level, int parts) {
    auto card = player->GetDeck()->AddNewCard("Card_" + name);
    card->CheatSetLevel(level);
    player->GetInventory().GetCardParts().CheatSetCardParts("Card_" + name, parts);
    return card;
  }
  /// The texts that are shown at and below a component's node, in drawing order.
  static Lines ShownTexts(const GantryEngine::Component& top) {
    Lines texts;
    for (const auto& label : top.GetNode().GetComponentsBelow<GantryEngine::Text>())
      texts.push_back(label->GetText());
    return texts;
  }
  /// The first live component of a class in the scenes, or none.
  template <class T>
  static GantryEngine::Ref<T> Find() {
    return GantryEngine::GetScenes().FindComponent<T>();
  }

  const std::shared_ptr<GamePlayer::PlayerData> player = std::make_shared<GamePlayer::PlayerData>();
};
