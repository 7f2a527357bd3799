/*
 * Reads a recorded battle from text, replays it on a fresh SampleBattle and writes it back with
 * new hashes. The constructor sorts the lines into settings, card uses and hashes. Play and
 * Describe both go through Run, which applies the settings before Start and then steps the battle.
 * None of them changes the record, so it can be played again.
 */
#include "battle/sample/RecordedBattle.h"

#include <algorithm>
#include <fstream>
#include <limits>
#include <sstream>

#include "battle/sample/ExtendedCatalog.h"

namespace GameBattle::Sample {

namespace {

constexpr std::size_t HASHES_A_LINE = 10;

BattlePlayerEventData ReadCardUse(std::istream& words) {
  int step = 0;
  std::string team, cardId, x, y;
  words >> step >> team >> cardId >> x >> y;
  int entityId = -1;
  // The target is optional: when the line ends here, the read fails and entityId keeps -1, the
  // default of UseCard.
  if (int targetId; words >> targetId) entityId = targetId;
  const Solvane::Optional<PlayerTeam> player = Solvane::EnumFromText<PlayerTeam>(team);
  if (!player.IsPresent()) throw Solvane::FormatException("Not a team: " + team);
  return UseCard(step, player.ValueOrDefault(), cardId,
                 {fint::CreateFromString(x), fint::CreateFromString(y)}, entityId);
}

}  // namespace

RecordedBattle::RecordedBattle(const std::string& filePath) : path(filePath) {
  std::ifstream file(path);
  if (!file) throw Solvane::FormatException("No recorded battle: " + path);
  for (std::string line; std::getline(file, line);) ReadLine(line);
}

void RecordedBattle::ReadLine(const std::string& line) {
  std::istringstream words(line);
  std::string key;
  words >> key;
  if (key == "hashes") {
    words >> key;  // the step of the line's first hash, only for readers
    for (std::string hash; words >> hash;) hashes.push_back(hash);
    return;
  }
  // Hash lines return before this, so setup holds what Save must write back unchanged, comments
  // and blank lines included.
  setup += line + '\n';
  if (key.empty() || key == "#") return;
  if (key == "seed") {
    words >> seed;
  } else if (key == "computerPlayers") {
    computerPlayers = true;
  } else if (key == "steps") {
    words >> steps;
  } else if (key == "levels") {
    words >> levels[PlayerTeam::Team1] >> levels[PlayerTeam::Team2];
  } else if (key == "use") {
    events.push_back(ReadCardUse(words));
  } else {
    throw Solvane::FormatException("Unknown line in " + path + ": " + line);
  }
}

void RecordedBattle::Run(SampleBattle& battle, int lastStep) const {
  battle.configuration.seed = seed;
  if (computerPlayers) battle.SetComputerPlayers();
  if (!levels.empty()) {
    // SampleBattle's constructor has already filled the decks, so the card that this adds is not
    // in them.
    ExtendCatalog(battle.catalog);
    battle.configuration.companionTrackUnitIds.push_back("EscortShip");
    for (SamplePlayer& player : battle.configuration.players) player.level = levels.at(player.playerTeam);
    for (DeckConfiguration* deck : {&battle.deck, &battle.opponentDeck})  // the cards' levels have moved
      for (DeckCard& card : deck->selectedCards)
        card.levelDefinition = card.definition->GetLevelDefinition(0);
  }
  battle.Start();
  // The card uses are all handed over before the first step, and each carries the step it is meant
  // for. The loop works on copies because the team's level is filled in.
  for (BattlePlayerEventData event : events) {
    if (levels.contains(event.playerTeam)) event.cardLevel = levels.at(event.playerTeam);
    battle.battle.HandlePlayerEventCommand(event);
  }
  // Stepping one at a time lets the loop stop as soon as the battle is finished.
  const SimulationTime& time = battle.GetSimulation().GetSimulationTime();
  while (time.GetStep() < lastStep && !battle.battle.BattleFinished()) battle.Run(1);
}

std::vector<std::string> RecordedBattle::Play() const {
  SampleBattle battle;
  battle.configuration.stepsBetweenHashes = 1;
  Run(battle, steps > 0 ? steps : std::numeric_limits<int>::max());
  if (!battle.log.empty()) throw Solvane::FormatException(path + ": " + battle.log.front());
  std::vector<std::string> result;
  for (const SampleBattle::StoredHash& stored : battle.hashes) result.push_back(stored.hash);
  return result;
}

std::string RecordedBattle::Describe(int step) const {
  SampleBattle battle;
  battle.debugConfiguration.includeDescriptionInHashes = true;
  // The interval equals the step asked for, so that this step's hash is the last one stored; step
  // 0 still needs an interval of 1.
  battle.configuration.stepsBetweenHashes = std::max(step, 1);
  Run(battle, step);
  if (battle.hashes.back().step != step)
    throw Solvane::ArgumentException("The battle has no step " + std::to_string(step));
  return battle.hashes.back().description;
}

// The hashes in memory stay as they were read, so GetHashes does not return the new ones.
void RecordedBattle::Save(const std::vector<std::string>& newHashes) const {
  std::ofstream file(path);
  file << setup;
  for (std::size_t i = 0; i < newHashes.size(); i++) {
    // Hash 10 starts a second line, which begins with its index. The first line needs no break,
    // because the lines in setup end with one.
    if (i % HASHES_A_LINE == 0) file << (i == 0 ? "hashes " : "\nhashes ") << i;
    file << ' ' << newHashes[i];
  }
  file << '\n';
}

}  // namespace GameBattle::Sample
