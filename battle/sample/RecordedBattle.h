#pragma once

// A battle on the sample catalog as a text file, with the hash of its state after every step. Every build
// must get the same hashes; where one does not, the description of the first step that differs shows what is
// wrong.
//
//   # What this battle is about.
//   seed 7
//   computerPlayers                     both sides play by themselves
//   steps 600                           without it the battle runs to its end
//   levels 2 1                          the extended catalog, and the level of each team's ships and cards
//   use 40 Team1 Melee 2.5 4.25         a card at a position in step 40
//   use 60 Team2 Shield 0 0 4           … and on the entity 4
//   hashes 0 8a04ff27 …                 from step 0 on, ten a line

#include <map>
#include <string>
#include <vector>

#include "battle/sample/SampleBattle.h"

namespace GameBattle::Sample {

class RecordedBattle {
public:
  /// Loads a record. A missing or malformed file throws a FormatException.
  explicit RecordedBattle(const std::string& filePath);

  /// Plays the battle and returns this build's hashes from step 0 on. An error in the battle, such as an
  /// unknown card, throws a FormatException.
  std::vector<std::string> Play() const;
  /// The state after a step as text. A step that the battle does not reach throws an ArgumentException.
  std::string Describe(int step) const;
  /// Rewrites the file with new hashes.
  void Save(const std::vector<std::string>& newHashes) const;

  const std::vector<std::string>& GetHashes() const { return hashes; }

private:
  void ReadLine(const std::string& line);
  /// Runs up to this step, at most to the battle's end.
  void Run(SampleBattle& battle, int lastStep) const;

  std::string path;
  std::string setup;  // the lines before the hashes
  int seed = 1;
  bool computerPlayers = false;
  int steps = 0;                     // 0: to the battle's end
  std::map<PlayerTeam, int> levels;  // empty: the plain catalog
  std::vector<BattlePlayerEventData> events;
  std::vector<std::string> hashes;
};

}  // namespace GameBattle::Sample
