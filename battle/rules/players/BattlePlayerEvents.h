#pragma once

// What players do, each action stamped with the step in which both phones carry it out.

#include <string>
#include <vector>

#include "battle/rules/Forward.h"
#include "battle/rules/definitions/BattleEnumerations.h"
#include "simulation/kernel/SimulationManager.h"

namespace GameBattle {

enum class BattlePlayerEventDataType { None = 0, UseCard = 1 };
constexpr auto EnumTable(BattlePlayerEventDataType) {
  return EnumMembers<BattlePlayerEventDataType>(
      {{"None", BattlePlayerEventDataType::None}, {"UseCard", BattlePlayerEventDataType::UseCard}});
}

/// A player's action, sent as JSON with exactly these keys.
struct BattlePlayerEventData {
  BattlePlayerEventDataType type = BattlePlayerEventDataType::None;
  int step = 0;  // senders leave it 0; who receives it sets it from its command
  PlayerTeam playerTeam = PlayerTeam::None;
  FVector2 position;
  int entityId = 0;  // -1: no target entity
  std::string cardId;
  int cardLevel = 0;
  int clientEventId = 0;  // the sender's number, echoed with the cast's result
};

class IBattlePlayerEventsHandlerListener {
public:
  virtual ~IBattlePlayerEventsHandlerListener() = default;
  virtual void OnEventAdded(const BattlePlayerEventData& playerEvent) = 0;
  virtual void OnEventHandled(const BattlePlayerEventData& playerEvent) = 0;
};

struct BattlePlayerEventsHandlerParameters : SimulationParameters {
  IBattlePlayerEventsHandlerListener* listener = nullptr;
};

/// Holds the events until their step has come; those of one step are handled in the order of their arrival.
class BattlePlayerEventsHandler final : public SimulationManager {
public:
  static constexpr std::string_view NAME = "GameBattle.Simulation.BattlePlayerEventsHandler";

  /// An event whose step is not after the current one is refused with an error in the log.
  void AddEvent(const BattlePlayerEventData& playerEvent);

protected:
  void OnInitDependencies() override;
  void OnInit(const SimulationParameters* parameters) override;
  void OnUpdate() override;

private:
  /// The largest coordinate accepted, in metres; beyond it squared lengths overflow.
  static constexpr fint MAX_COORDINATE = fint::CreateFromInt(400);

  void HandleEvent(const BattlePlayerEventData& playerEvent);
  void UseCard(const BattlePlayerEventData& playerEvent);

  BattleManager* battleManager = nullptr;
  IBattlePlayerEventsHandlerListener* listener = nullptr;
  PlayersManager* playersManager = nullptr;
  std::vector<BattlePlayerEventData> playerEvents;
};

}  // namespace GameBattle
