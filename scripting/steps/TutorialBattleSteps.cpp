// Steps that start a battle by a script's rules, and change them while it runs. An argument whose name ends
// in Base100 is in hundredths.

#include "battle/hud/BattleScreen.h"
#include "battle/hud/hand/BattleDeckUI.h"
#include "battle/hud/popups/ScreensFlowManager.h"
#include "battle/rules/players/Deck.h"
#include "battle/session/BattleLogic.h"
#include "battle/session/connection/BattleConnectionClient.h"
#include "foundation/collections/CsvHelper.h"
#include "foundation/localization/GameLocalizationManager.h"
#include "model/game/GameData.h"
#include "model/game/GameLogic.h"
#include "model/player/PlayerData.h"
#include "scripting/steps/GameSteps.h"
#include "scripting/steps/StepUtils.h"
#include "server/Server.h"
#include "simulation/math/FMath.h"

namespace Game {

using GamePlayer::GameData;

namespace {

// An absent argument stays an empty Optional through Map, so callers can tell it from a given 0. A
// given 150 becomes 1.5.
Optional<fint> TryGetBase100(const SubTask& step, std::string_view name) {
  return step.TryGetParameterValue<Optional<int>>(name).Map(fint::CreateFromBase100);
}

// Each ReadRule overwrites a rule with the argument of that name, if the script gives it.

template <class T>
void ReadRule(const SubTask& step, std::string_view name, T& rule) {
  // The present value doubles as the fallback, so an absent argument writes the rule back
  // unchanged.
  rule = step.TryGetParameterValue(name, rule);
}

// A non-template overload wins over the template for a fint, so such a rule is read in hundredths:
// 250 gives 2.5. A new fint rule therefore needs an argument in hundredths.
void ReadRule(const SubTask& step, std::string_view name, fint& rule) {
  rule = TryGetBase100(step, name).ValueOr(rule);
}

// Absent and empty text are treated alike: both keep the ids that the rule already has, so a
// script can replace the list but not clear it.
void ReadRule(const SubTask& step, std::string_view name, std::vector<std::string>& rule) {
  const auto ids = step.TryGetParameterValue<std::string>(name);
  if (!ids.empty()) rule = TaskUtils::SplitNames(ids);
}

// Starts from the game's default configuration, so a script names only what differs. The battle
// type and the disabled reactions are fixed here and have no argument.
std::shared_ptr<BattleConfigurationData> ReadTutorialRules(const SubTask& step) {
  const auto rules = BattleConfigurationData::DefaultConfiguration(GameData::GetGameConstants());
  rules->battleType = BattleType::Tutorial;
  rules->reactionsEnabled = false;
  ReadRule(step, "startTimeDelayBase100", rules->startTimeDelay);
  ReadRule(step, "battleDuration", rules->battleDuration);
  ReadRule(step, "useAI", rules->useAI);
  ReadRule(step, "dummyMainShips", rules->dummyMainShips);
  ReadRule(step, "startingEnergy", rules->startingEnergy);
  ReadRule(step, "energyCap", rules->energyCap);
  ReadRule(step, "energyPerSecondBase100", rules->energyPerSecond);
  ReadRule(step, "mainTrackUnitId", rules->mainTrackUnitId);
  ReadRule(step, "companionTrackUnitIds", rules->companionTrackUnitIds);
  ReadRule(step, "battleEndTask", rules->battleEndTask);
  ReadRule(step, "playerStartingHand", rules->playerStartingHand);
  ReadRule(step, "opponentStartingHand", rules->opponentStartingHand);
  ReadRule(step, "aiFirstTurnDelayBase100", rules->aiFirstTurnDelay);
  ReadRule(step, "aiMinDelayBetweenTurnsBase100", rules->aiMinDelayBetweenTurns);
  ReadRule(step, "aiMaxDelayBetweenTurnsBase100", rules->aiMaxDelayBetweenTurns);
  return rules;
}

/// The cards of "playerDeck" at their first level, or else the player's own. A card named twice throws.
std::shared_ptr<GamePlayer::DeckData> ReadTutorialDeck(const SubTask& step) {
  const auto ids = step.TryGetParameterValue<std::string>("playerDeck");
  if (ids.empty()) return GameData::GetPlayer()->GetDeck();
  const auto deck = std::make_shared<GamePlayer::DeckData>();
  for (const std::string& id : CsvHelper::GetStrings(ids)) deck->AddNewCard(id);
  // Adding a card does not select it by itself here, so all the added cards are selected in one
  // go.
  deck->SetSelectedCards(0, deck->GetOwnedCards());
  return deck;
}

// Reads everything from the script before it touches the connection, then starts the search
// without waiting for its outcome. EnterTutorialBattle does the waiting.
void FindTutorialBattle(const SubTask& step) {
  const auto mapId = step.GetParameterValue<std::string>("mapId");
  const auto rules = ReadTutorialRules(step);
  const auto deck = ReadTutorialDeck(step);
  const bool offline = GameServer::Server::Instance()->GetServerType() == GameServer::ServerType::Fake;
  if (offline) GetLog().Warning("WARNING! Playing tutorial battle in FAKE server.");
  // The connector type has to be set before FindBattle starts the search. A fake server gets the
  // singleplayer connector, and any other server type the multiplayer one.
  BattleConnectionClient::Instance()->SetConnectorType(offline ? BattleConnectionConnectorType::Singleplayer
                                                               : BattleConnectionConnectorType::Multiplayer);
  GameLogic::Instance()->FindBattle({mapId, ""}, deck, rules);
}

// Makes the search popup fit a scripted battle: it gets its own title, and no cancel button with
// which the player could leave. The two names go to BattleLogic, not to the popup.
void DressFindingPopup(BattleFindingPopup& popup) {
  const GameLocalizationManager& texts = *GameLocalizationManager::Instance();
  popup.title->SetText(texts.GetText("TID_your_way_to_drot"));
  popup.cancelButton->GetNode().SetActive(false);
  BattleLogic::Instance()->overridePlayerName = texts.GetText("TID_you");
  BattleLogic::Instance()->overrideOpponentName = texts.GetText("TID_your_rival");
}

// Runs in three stages: start the search, wait for its popup and dress it, then wait until the
// battle is playing. The steps that follow in a script can thus count on a battle that has begun.
Routine EnterTutorialBattle(SubTask& step) {
  FindTutorialBattle(step);
  while (!ScreensFlowManager::Instance().GetBattleFindingPopup()) co_yield Frame{};
  // Only valid after the loop above, since the popup is dereferenced without a check.
  DressFindingPopup(*ScreensFlowManager::Instance().GetBattleFindingPopup());
  while (BattleLogic::Instance()->GetState() != BattleState::Playing) co_yield Frame{};
}

/// Takes one speed multiplier of the current rules from its present value to a script's, if that gives one.
class SpeedRamp {
public:
  // The starting value is taken at construction, so a ramp must be made before the first change to
  // its rule. The unary * binds tighter than .*, so the rules are dereferenced first and the
  // member is picked from them.
  SpeedRamp(fint BattleConfigurationData::*multiplier, Optional<fint> wanted)
      : rule(multiplier), start(*BattleLogic::GetRulesOrDefault().*rule), target(wanted) {}

  // Interpolates from the stored start and not from the present value, so repeated calls do not
  // compound. From 1 to 2, a fraction of 0.5 gives 1.5 and a fraction of 1 gives 2. Without a
  // target the rule is left alone.
  void MoveTo(fint fraction) const {
    target.IfPresent([&](fint end) {
      *BattleLogic::GetRulesOrDefault().*rule = DeterministicSimulation::FMath::Lerp(start, end, fraction);
    });
  }

private:
  // Must stay declared before the start value, whose initializer reads through it; members are
  // initialized in the order of declaration.
  fint BattleConfigurationData::*rule;
  fint start;
  Optional<fint> target;
};

// Both ramps capture their starting values before the first frame and then move in step, over
// "applyDelay" seconds.
Routine SetBattleRules(SubTask& step) {
  const SpeedRamp mainShips(&BattleConfigurationData::mainshipSpeedMultiplier,
                            TryGetBase100(step, "mainshipSpeedMultiplierBase100"));
  const SpeedRamp units(&BattleConfigurationData::unitsSpeedMultiplier,
                        TryGetBase100(step, "unitsSpeedMultiplierBase100"));
  const auto delay = step.TryGetParameterValue<float>("applyDelay");
  // The time is added before the fraction is worked out. With a delay of 1 and frames of 0.4
  // seconds, the fractions are 0.4, 0.8 and then one, as 1.2 is past the delay; the next check
  // ends the loop.
  for (float elapsed = 0; elapsed <= delay;) {
    elapsed += GetTime().GetDeltaTime();
    // The comparison also guards the division: elapsed is not negative, so a delay above it cannot
    // be zero. It keeps the fraction from passing one on a long last frame.
    const fint fraction = elapsed < delay ? fint::CreateFromFloat_Warning(elapsed / delay) : fint::one;
    mainShips.MoveTo(fraction);
    units.MoveTo(fraction);
    co_yield Frame{};
  }
  // A negative delay skips the loop entirely, and then these two calls alone apply the targets.
  mainShips.MoveTo(fint::one);
  units.MoveTo(fint::one);
  // The two switches change only when the ramp is over, and an absent argument keeps the present
  // setting.
  const auto rules = BattleLogic::GetRulesOrDefault();
  ReadRule(step, "useAI", rules->useAI);
  ReadRule(step, "dummyMainShips", rules->dummyMainShips);
}

// Changes the deck that the battle screen shows, not the "energyCap" rule that EnterTutorialBattle
// reads. Without a screen or a deck nothing happens.
void SetEnergyCap(SubTask& step) {
  const int cap = step.GetParameterValue<int>("energyCap");
  const auto screen = FindActiveScreen<BattleScreen>();
  if (Deck* deck = screen ? screen->deckUI->GetDeck() : nullptr) deck->SetEnergyCap(cap);
}

// Sets the same flag as "useAI" in SetBattleRules, but at once and without waiting a frame.
void SetSinglePlayerAI(SubTask& step) {
  BattleLogic::GetRulesOrDefault()->useAI = step.GetParameterValue<bool>("enabled");
}

// The names must match those that the functions ask for, including the ones passed to ReadRule.
// Here an exclamation mark goes with an argument read by GetParameterValue; the others fall back
// to a default or to the present rule.
constexpr StepRow TUTORIAL_BATTLE_STEPS[] = {
    {"EnterTutorialBattleSubTask",
     "mapId! startTimeDelayBase100 battleDuration useAI dummyMainShips startingEnergy energyCap "
     "energyPerSecondBase100 mainTrackUnitId companionTrackUnitIds battleEndTask playerDeck "
     "playerStartingHand opponentStartingHand aiFirstTurnDelayBase100 aiMinDelayBetweenTurnsBase100 "
     "aiMaxDelayBetweenTurnsBase100",
     EnterTutorialBattle},
    {"SetBattleRulesSubTask",
     "mainshipSpeedMultiplierBase100 unitsSpeedMultiplierBase100 applyDelay useAI dummyMainShips",
     SetBattleRules},
    {"SetEnergyCapSubTask", "energyCap!", SetEnergyCap},
    {"SetSinglePlayerAISubTask", "enabled!", SetSinglePlayerAI},
};

}  // namespace

void AddTutorialBattleSteps() { AddSteps("Game.Tasks.Tutorial", TUTORIAL_BATTLE_STEPS); }

}  // namespace Game
