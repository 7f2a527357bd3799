// Steps that read and steer a running battle. Without a battle, or its screen, they do nothing.

#include <map>

#include "battle/hud/BattleScreen.h"
#include "battle/hud/hand/BattleCardUI.h"
#include "battle/hud/hand/BattleDeckUI.h"
#include "battle/rules/entities/WorldEntityManager.h"
#include "battle/rules/players/ActiveCard.h"
#include "battle/rules/players/Card.h"
#include "battle/rules/players/PlayerAI.h"
#include "battle/session/Battle.h"
#include "battle/session/BattleLogic.h"
#include "battle/session/connection/BattleConnectionClient.h"
#include "battle/session/connection/BattleConnectionClientConnectorSingleplayer.h"
#include "foundation/collections/CsvHelper.h"
#include "scripting/steps/GameSteps.h"
#include "scripting/steps/StepUtils.h"
#include "scripting/steps/UnitHandle.h"
#include "ui/common/widgets/HideableUIElement.h"

namespace Game {

namespace {

/// The id of a hand's card; empty for an empty slot.
std::string GetHandCardId(const BattleCardUI& view) {
  return view.GetCard() != nullptr ? view.GetCard()->GetDefinition().GetId() : "";
}

void GetBattleDeckCard(SubTask& step) {
  const auto id = step.GetParameterValue<std::string>("cardId");
  const auto screen = FindActiveScreen<BattleScreen>();
  if (!screen) return;
  for (const Ref<BattleCardUI>& card : screen->deckUI->GetCards())
    if (GetHandCardId(*card) == id) return step.SetParameterValue("card", card);
}

/// Writes the names of both teams, as the other steps take them: the battle server seats the player in
/// either.
void GetBattleTeams(SubTask& step) {
  if (!Battle::Instance().GetBattleSimulation()) return;
  step.TrySetParameterValue("player", EnumText(BattleLogic::Instance()->GetPlayerTeam()));
  step.TrySetParameterValue("opponent", EnumText(BattleLogic::Instance()->GetOpponentPlayerTeam()));
}

/// Writes the units that there are now, as UnitHandles. An id goes before a type.
void GetBattleUnits(SubTask& step) {
  static std::map<const Unit*, Value> handles;  // one for each unit, since scripts compare identities
  ResetWhenHostEnds([] { handles.clear(); });
  std::erase_if(handles, [](const std::pair<const Unit* const, Value>& entry) {
    return !entry.second.As<UnitHandle>()->Lock();
  });
  const auto id = step.TryGetParameterValue<std::string>("id");
  const auto type = TryGetEnumParameter<UnitType>(step, "unitType");
  const auto team = TryGetEnumParameter<PlayerTeam>(step, "team");
  const auto& battle = Battle::Instance().GetBattleSimulation();
  if (!battle) return;
  const WorldEntityManager& entities = *battle->GetEntitiesManager();
  std::vector<Value> units;
  for (Unit* unit :
       team.IsPresent() ? entities.GetPlayerTeamUnits(team.ValueOrDefault()) : entities.GetUnits()) {
    const IUnitDefinition& definition = unit->GetDefinition();
    const bool ofType = !type.IsPresent() || type == Just(definition.GetUnitType());
    if (id.empty() ? ofType : definition.GetId() == id)
      units.push_back(handles.try_emplace(unit, UnitHandle(unit)).first->second);
  }
  step.SetParameterValue("units", units);
}

/// The computer player of a team, or null. It ends with its battle, so it is never kept over a frame.
PlayerAI* FindComputerPlayer(PlayerTeam team) {
  const BattleConnectionClientConnector& connector = BattleConnectionClient::Instance()->GetConnector();
  if (const auto* local = dynamic_cast<const BattleConnectionClientConnectorSingleplayer*>(&connector))
    return local->GetAI(team);
  const auto& battle = Battle::Instance().GetBattleSimulation();
  const auto* manager = battle ? battle->GetSimulation()->GetManager<PlayerAIManager>() : nullptr;
  return manager != nullptr ? manager->GetAI(team) : nullptr;
}

/// Tries in every frame, so it does not end for a card that the computer's deck lacks.
Routine PlayAICard(SubTask& step) {
  const auto id = step.GetParameterValue<std::string>("cardId");
  const auto team = TaskUtils::GetEnum<PlayerTeam>(step.GetParameterValue("team"));
  while (PlayerAI* computer = FindComputerPlayer(team)) {
    if (computer->ForceTryToPlayCard(id)) break;
    co_yield Frame{};
  }
}

void SetBattleCardsVisible(SubTask& step) {
  const bool visible = step.GetParameterValue<bool>("visible");
  const auto skipped = CsvHelper::GetStringsSet(step.TryGetParameterValue<std::string>("skip"));
  const auto screen = FindActiveScreen<BattleScreen>();
  if (!screen) return;
  for (const Ref<BattleCardUI>& card : screen->deckUI->GetCards())
    if (!skipped.contains(GetHandCardId(*card))) card->SetVisible(visible);
  if (step.TryGetParameterValue("includeNextCard", true)) screen->deckUI->SetNextCardVisible(visible);
}

/// Shows or hides a bar, which may be none, by a step's "visible" and "animated".
void SlideBattleBar(const SubTask& step, const Ref<HideableUIElement>& bar) {
  const bool visible = step.GetParameterValue<bool>("visible");
  const bool animated = step.TryGetParameterValue<bool>("animated");
  if (!bar) return;
  if (visible)
    bar->Show(animated);
  else
    bar->Hide(animated);
}

Routine SetBattleDeckBarVisible(SubTask& step) {
  const auto screen = FindActiveScreen<BattleScreen>();
  const Ref<HideableUIElement> bar = screen ? screen->deckBarContainer : nullptr;
  SlideBattleBar(step, bar);
  const bool visible = step.GetParameterValue<bool>("visible");
  const bool waits = step.TryGetParameterValue<bool>("waitForCompletion");
  while (waits && bar && (visible ? bar->Showing() : bar->Hiding())) co_yield Frame{};
  co_yield Frame{};
}

void SetBattleEnergyBarVisible(SubTask& step) {
  const auto screen = FindActiveScreen<BattleScreen>();
  SlideBattleBar(step, screen ? screen->deckUI->energyBarContainer : nullptr);
}

void SetBattleTopBarVisible(SubTask& step) {
  const auto screen = FindActiveScreen<BattleScreen>();
  SlideBattleBar(step, screen ? screen->topBarContainer : nullptr);
}

/// A message that cannot be shown never closes.
Routine ShowBattleMessage(SubTask& step) {
  const auto name = step.GetParameterValue<std::string>("name");
  const bool waitToClose = step.TryGetParameterValue<bool>("waitToClose");
  const auto closeCallback = step.TryGetParameterValue<UIMessage::OnMessageClosedDelegate>("closeCallback");
  const auto closed = std::make_shared<bool>(false);
  if (const auto screen = FindActiveScreen<BattleScreen>())
    screen->ShowMessage(name, [closed, closeCallback](UIMessage& message) {
      *closed = true;
      if (closeCallback) closeCallback(message);
    });
  while (waitToClose && !*closed) co_yield Frame{};
}

const std::string& GetEventCardId(const CardActivatedEventArgs& event) {
  return event.GetActiveCard().GetDefinition().GetId();
}

const std::string& GetEventCardId(const PlayerCardUsedEventArgs& event) {
  return event.GetCard().GetDefinition().GetId();
}

/// Waits for one of the battle's events to name the step's card, or any card.
template <auto cardEvent>
Routine WaitForBattleCard(SubTask& step) {
  const auto id = step.TryGetParameterValue<std::string>("cardId");
  const EventWait card(Battle::Instance().*cardEvent,
                       [&id](Battle&, const auto& event) { return MatchesOrAny(id, GetEventCardId(event)); });
  while (!card.Over()) co_yield Frame{};
}

constexpr StepRow BATTLE_STEPS[] = {
    {"GetBattleDeckCardSubTask", "cardId! card!", GetBattleDeckCard},
    {"GetBattleTeamsSubTask", "player opponent", GetBattleTeams},
    {"GetBattleUnitsSubTask", "id unitType team units!", GetBattleUnits},
    {"PlayAICardSubTask", "cardId! team!", PlayAICard},
    {"SetBattleCardsVisibleSubTask", "visible! skip includeNextCard", SetBattleCardsVisible},
    {"SetBattleDeckBarVisibleSubTask", "visible! animated waitForCompletion", SetBattleDeckBarVisible},
    {"SetBattleEnergyBarVisibleSubTask", "visible! animated", SetBattleEnergyBarVisible},
    {"SetBattleTopBarVisibleSubTask", "visible! animated", SetBattleTopBarVisible},
    {"ShowBattleMessageSubTask", "name! waitToClose closeCallback", ShowBattleMessage},
    {"WaitForCardActivatedSubTask", "cardId", WaitForBattleCard<&Battle::onCardActivated>},
    {"WaitForCardCastedSubTask", "cardId", WaitForBattleCard<&Battle::onCardCasted>},
    {"WaitForPlayerCardUsedSubTask", "cardId", WaitForBattleCard<&Battle::onPlayerCardUsed>},
};

}  // namespace

void AddBattleSteps() { AddSteps("Game.Tasks.GameBattle", BATTLE_STEPS); }

}  // namespace Game
