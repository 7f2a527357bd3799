// Every battle in battles/ must go as it is recorded, in every build type and with both compilers.

#include <filesystem>

#include "battle/sample/RecordedBattle.h"

namespace GameBattle::Sample {
namespace {

TEST(RecordedBattles, GoAsRecorded) {
  int count = 0;
  std::string commands;  // which show the first step that differs
  for (const auto& file : std::filesystem::directory_iterator(SOURCE_FOLDER "/tests/battle/rules/battles")) {
    const RecordedBattle record(file.path());
    const std::vector<std::string> hashes = record.Play();
    const auto [now, recorded] =
        std::mismatch(hashes.begin(), hashes.end(), record.GetHashes().begin(), record.GetHashes().end());
    count++;
    if (now != hashes.end() || recorded != record.GetHashes().end())
      commands += "  build/<preset>/battle describe " + file.path().string() + ' ' +
                  std::to_string(now - hashes.begin()) + '\n';
  }
  EXPECT_EQ(count, 5);
  EXPECT_TRUE(commands.empty())
      << "If a change of the rules or of the sample catalog is meant, record the battles anew:\n"
         "  tools/build release --target battle\n"
         "  for record in tests/battle/rules/battles/*; do build/release/battle record $record; done\n"
         "Otherwise compare two builds, of two presets or with and without the change:\n"
      << commands
      << "Where they agree, an order of pointers decides, which the preset checked does not notice.";
}

}  // namespace
}  // namespace GameBattle::Sample
