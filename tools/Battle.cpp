// Battles without a screen:
//   battle [seed]                    plays one between two computer players and tells how it went
//   battle describe <record> <step>  prints the state after a step of a recorded battle, to compare builds
//   battle record <record>           writes the hashes of this build into the record

#include <chrono>
#include <iomanip>
#include <iostream>
#include <map>
#include <random>

#include "base/NumberText.h"
#include "battle/sample/RecordedBattle.h"

namespace GameBattle::Sample {
namespace {

void PrintSide(const SampleBattle& battle, PlayerTeam team, PlayerTeam opponent) {
  // Sorted by id, so that the output of two runs can be compared line by line.
  std::map<std::string, int> cards;
  int used = 0;
  for (const BattlePlayerEventData& event : battle.handledEvents) {
    if (event.playerTeam != team) continue;
    cards[event.cardId]++;
    used++;
  }
  // A side's losses are the kills counted for its opponent.
  const int shipsLost = battle.battle.GetBattleResult().GetKilledMainShips(opponent);
  std::cout << Solvane::EnumText(team) << " lost " << shipsLost << " of 3 ships and used " << used
            << " cards:";
  for (const auto& [id, times] : cards) std::cout << ' ' << id << ' ' << times;
  std::cout << '\n';
}

/// Returns whether the battle went without errors.
bool Play(int seed) {
  // The seed must be set before Start. The log collected during the battle decides the result: one
  // line in it makes the program exit with 1, even though the battle was played to its end.
  SampleBattle battle;
  battle.configuration.seed = seed;
  battle.SetComputerPlayers();
  // Taken after the setup, so the printed time covers only Start and the steps.
  const auto start = std::chrono::steady_clock::now();
  battle.Start();
  battle.RunToEnd();
  const std::chrono::duration<double, std::milli> elapsed = std::chrono::steady_clock::now() - start;

  const BattleResult& result = battle.battle.GetBattleResult();
  const int seconds = battle.battle.GetBattleStats().duration;
  const bool draw = result.winningPlayerTeam == PlayerTeam::None;
  // Minutes and padded seconds: 125 seconds print as 2:05. The fill character stays set on the
  // stream, while the width holds for one number only.
  std::cout << "Battle " << seed << ": "
            << (draw ? "a draw" : Solvane::EnumText(result.winningPlayerTeam) + " wins") << ", "
            << result.GetKilledMainShips(PlayerTeam::Team1) << " to "
            << result.GetKilledMainShips(PlayerTeam::Team2) << ", after " << seconds / 60 << ':'
            << std::setfill('0') << std::setw(2) << seconds % 60
            << (battle.battle.PlayingSuddenDeath() ? " with sudden death\n" : "\n");
  PrintSide(battle, PlayerTeam::Team1, PlayerTeam::Team2);
  PrintSide(battle, PlayerTeam::Team2, PlayerTeam::Team1);
  // The last hash stands for the whole run: equal seeds can be compared between builds by this
  // line. It needs at least one recorded hash.
  std::cout << result.finishedOnStep << " steps took " << std::fixed << std::setprecision(0)
            << elapsed.count() << " ms; the hash after step " << battle.hashes.back().step << " is "
            << battle.hashes.back().hash << '\n';
  // Errors go to the error stream, which keeps them out of redirected results.
  for (const std::string& error : battle.log) std::cerr << error << '\n';
  return battle.log.empty();
}

int ReadNumber(const std::string& text) {
  const auto number = Solvane::ReadInteger(text);
  if (!number.IsPresent()) throw Solvane::FormatException("Not a number: " + text);
  return static_cast<int>(number.ValueOrDefault());
}

bool Run(const std::vector<std::string>& arguments) {
  // A seed from 0 to 99999. Play prints it, so a battle found by chance can be repeated by passing
  // the number.
  if (arguments.empty()) return Play(static_cast<int>(std::random_device()() % 100000));
  if (arguments.size() == 3 && arguments[0] == "describe") {
    std::cout << RecordedBattle(arguments[1]).Describe(ReadNumber(arguments[2]));
    return true;
  }
  // Replays the recorded battle first and then saves the hashes that this replay gave, replacing
  // what the record is compared with.
  if (arguments.size() == 2 && arguments[0] == "record") {
    const RecordedBattle record(arguments[1]);
    record.Save(record.Play());
    return true;
  }
  // Whatever matches no command is read as a seed, so `describe` without its step ends in "Not a
  // number: describe".
  return Play(ReadNumber(arguments[0]));
}

}  // namespace
}  // namespace GameBattle::Sample

int main(int count, char** arguments) {
  try {
    // The program's own name is skipped. Exit code 1 means either a logged error or an exception.
    return GameBattle::Sample::Run({arguments + 1, arguments + count}) ? 0 : 1;
  } catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
  }
}
