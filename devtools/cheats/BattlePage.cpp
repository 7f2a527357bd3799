/*
 * Draws the cheat page for single-player battles and writes each edit straight into the
 * connector's static debug settings. Every control takes the current value and gives back the new
 * one, so drawing and editing happen in the same pass. The decks take a detour: Init copies them
 * into the page, Draw edits the copies and then stores them in the settings. Init must therefore
 * run first, or a side with custom cards would have its deck replaced by the page's unfilled one.
 */
#include "devtools/cheats/BattlePage.h"

#include "battle/session/BattleLogic.h"
#include "battle/session/connection/BattleConnectionClientConnectorSingleplayer.h"
#include "devtools/cheats/CheatControls.h"
#include "model/catalogs/Catalogs.h"
#include "model/game/GameData.h"

namespace Game::CheatMenu {

using GameBattle::BattleConfigurationData;
using GameBattle::SinglePlayerDebugSettings;

namespace {

SinglePlayerDebugSettings& GetLiveSettings() {
  return GameBattle::BattleConnectionClientConnectorSingleplayer::debugSettings;
}

void DrawHeading(const std::string& text) {
  Splitter();
  Label(text);
  Splitter();
  Space();
}

void EditRules(SinglePlayerDebugSettings& settings) {
  if (Button("Reset"))
    settings.SetBattleConfiguration(
        BattleConfigurationData::DefaultConfiguration(GamePlayer::GameData::GetGameConstants()));
  // Taken after the reset, which puts another configuration in place; a reference from before it
  // would still point at the old rules.
  BattleConfigurationData& rules = *settings.GetBattleConfiguration();
  rules.immuneMainShips = EditBoolean(rules.immuneMainShips, "Immune Mainships");
  rules.dummyUnits = EditBoolean(rules.dummyUnits, "Dummy Units");
  rules.useAI = EditBoolean(rules.useAI, "AI Enabled");
  rules.dummyMainShips = EditBoolean(rules.dummyMainShips, "Dummy Mainships");

  // These rules share the upper bound 10 and a second step of one half. At a battle speed of 1,
  // the quarter step down stays at the minimum 1, and the half step up gives 1.5.
  const auto edit = [](fint& value, const char* description, fint min, fint smallStep) {
    value = EditNumber(value, description, min, fint::CreateFromInt(10), {smallStep, fint::half}, true);
  };
  edit(rules.battleSpeedMultiplier, "Battle Speed", fint::one, fint::quarter);
  edit(rules.energyPerSecond, "Energy Per Second", fint::zero, fint::CreateFromBase100(10));
  edit(rules.mainshipSpeedMultiplier, "Main Ship Speed", fint::one, fint::quarter);
  edit(rules.unitsSpeedMultiplier, "Units Speed", fint::one, fint::quarter);
}

/// Edits the main ships' level and the deck of one side.
void EditSide(int& level, GameBattle::DeckConfiguration& deck, const CardChoices& choices) {
  bool toMin = false, toMax = false;
  {
    // The block ends this row early, so that the level editor below gets a row of its own.
    const Row row;
    toMin = Button("Set Min Level");
    toMax = Button("Set Max Level");
  }
  // Levels are indices from 0, so a maximum level of 50 gives 49. An empty catalog would give -1,
  // which is raised to 0.
  const int highest = std::max(0, GameCatalog::Catalogs::Instance().GetPlayerLevels().GetMaxLevel() - 1);
  if (toMin) level = 0;
  if (toMax) level = highest;
  level = EditNumber(level, "Main Ships Level", 0, highest, {1});
  // The same click is handed on, so that the deck editor can follow the main ships to the lowest
  // or highest level.
  deck = DeckConfigurationEditor(deck, choices, toMin, toMax);
}

}  // namespace

void BattlePage::Init() {
  playerDeckConfiguration = GetLiveSettings().GetPlayerDeckConfiguration();
  opponentDeckConfiguration = GetLiveSettings().GetOpponentDeckConfiguration();
}

void BattlePage::Draw(const CardChoices& choices) {
  GameBattle::BattleLogic& flow = *GameBattle::BattleLogic::Instance();
  SinglePlayerDebugSettings& settings = GetLiveSettings();
  flow.SetAutoplay(EditBoolean(flow.AutoPlay(), "AutoPlay"));
  settings.assignMainPlayerToFirstTeam = EditBoolean(settings.assignMainPlayerToFirstTeam, "Player Is Blue");
  // The last argument turns typing off, so the delay moves only by the buttons, between 0 and 3.
  settings.simulatedSendDelay =
      EditNumber(settings.simulatedSendDelay, "Fake LAG", 0.0F, 3.0F, {0.1F, 0.5F}, false);

  DrawHeading("Battle Rules");
  settings.useDefaultConfiguration = EditBoolean(settings.useDefaultConfiguration, "Use Default Rules");
  // While the default rules are on, the page leaves the custom ones untouched, and they reappear
  // when the switch is turned off.
  if (!settings.useDefaultConfiguration) EditRules(settings);

  DrawHeading("Opponent Deck");
  settings.useOpponentDefaultCards = EditBoolean(settings.useOpponentDefaultCards, "Default Cards");
  // With default cards, neither the level nor the deck is written, and the page's copy keeps the
  // tester's last edits.
  if (!settings.useOpponentDefaultCards) {
    EditSide(settings.opponentLevel, opponentDeckConfiguration, choices);
    settings.SetOpponentDeckConfiguration(opponentDeckConfiguration);
  }

  Space();
  DrawHeading("Player Deck");
  settings.usePlayerDefaultCards = EditBoolean(settings.usePlayerDefaultCards, "Default Cards");
  if (!settings.usePlayerDefaultCards) {
    EditSide(settings.playerLevel, playerDeckConfiguration, choices);
    // The copy is stored on every draw of this section, whether or not anything was edited.
    settings.SetPlayerDeckConfiguration(playerDeckConfiguration);
  }
}

}  // namespace Game::CheatMenu
