/*
 * Queues player actions and carries each out in the simulation step stamped on it. AddEvent takes
 * only events for a later step, OnUpdate picks out those whose step is the current one, and
 * HandleEvent turns a card event into an active card of the player. The listener hears of an event
 * once when it is queued and once when it has been handled.
 */
#include "battle/rules/players/BattlePlayerEvents.h"

#include "battle/rules/BattleManager.h"
#include "battle/rules/players/Player.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle {

void BattlePlayerEventsHandler::OnInitDependencies() {
  battleManager = GetManager<BattleManager>();
  playersManager = GetManager<PlayersManager>();
}

void BattlePlayerEventsHandler::OnInit(const SimulationParameters* parameters) {
  listener = ParametersAs<BattlePlayerEventsHandlerParameters>(parameters).listener;
}

void BattlePlayerEventsHandler::AddEvent(const BattlePlayerEventData& playerEvent) {
  const int currentStep = GetSimulationTime().GetStep();
  // OnUpdate compares steps for equality, so an event that came late would stay in the queue for
  // good. At step 10, an event for 10 is refused and one for 11 is accepted.
  if (playerEvent.step <= currentStep) {
    LogError("Can't add player events with a step <= that current simulation step!! (received " +
             std::to_string(playerEvent.step) + ", current step: " + std::to_string(currentStep) +
             ", event type: " + Solvane::EnumText(playerEvent.type) + ")");
    return;
  }
  playerEvents.push_back(playerEvent);
  GetSimulation()->Notify(listener, [&](auto& target) { target.OnEventAdded(playerEvent); });
}

void BattlePlayerEventsHandler::OnUpdate() {
  // Once the battle has finished, events still queued are left unhandled.
  if (battleManager->Finished()) return;
  const int currentStep = GetSimulationTime().GetStep();
  // By index: a listener may add events, or end the simulation.
  for (std::size_t i = 0; i < playerEvents.size() && GetSimulation()->Initialized();) {
    if (playerEvents[i].step != currentStep) {
      i++;
      continue;
    }
    // The event is taken out before it is handled, because a listener that adds events may
    // reallocate the vector and leave a reference dangling.
    const BattlePlayerEventData playerEvent = std::move(playerEvents[i]);
    // The next event moves into slot i, so i stays. At step 5, a queue with steps 5, 6, 5 handles
    // the first and third and keeps the 6.
    playerEvents.erase(playerEvents.begin() + static_cast<std::ptrdiff_t>(i));
    HandleEvent(playerEvent);
  }
}

void BattlePlayerEventsHandler::HandleEvent(const BattlePlayerEventData& playerEvent) {
  if (playerEvent.type == BattlePlayerEventDataType::UseCard) UseCard(playerEvent);
  // Sent for every event, even when UseCard has refused the card.
  GetSimulation()->Notify(listener, [&](auto& target) { target.OnEventHandled(playerEvent); });
}

// Events come from the other player's phone and are untrusted.
void BattlePlayerEventsHandler::UseCard(const BattlePlayerEventData& playerEvent) {
  // The limit itself is accepted on both sides: 400 and -400 pass, 401 does not.
  const auto isFar = [](fint coordinate) {
    return coordinate > MAX_COORDINATE || coordinate < -MAX_COORDINATE;
  };
  if (isFar(playerEvent.position.x) || isFar(playerEvent.position.y)) {
    LogError("Card " + playerEvent.cardId + " is used too far away: " + playerEvent.position.ToString());
    return;
  }
  Player* player = playersManager->GetPlayer(playerEvent.playerTeam);
  if (player == nullptr) {
    LogError("Card " + playerEvent.cardId + " is used by " + Solvane::EnumText(playerEvent.playerTeam) +
             ", which has no player");
    return;
  }
  player->AddActiveCard(playerEvent.position, playerEvent.entityId, playerEvent.cardId, playerEvent.cardLevel,
                        playerEvent.clientEventId);
}

}  // namespace GameBattle
