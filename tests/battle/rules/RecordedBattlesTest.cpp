// Every battle in battles/ must go as it is recorded, in every build type and with both compilers. A change
// of rules or of the sample catalog that is meant needs new records:
//   for record in tests/battle/rules/battles/*; do build/release/battle record $record; done

#include <filesystem>

#include "battle/sample/RecordedBattle.h"

namespace GameBattle::Sample {
namespace {

TEST(RecordedBattles, GoAsRecorded) {
  int count = 0;
  for (const auto& file : std::filesystem::directory_iterator(SOURCE_FOLDER "/tests/battle/rules/battles")) {
    const RecordedBattle record(file.path());
    const std::vector<std::string> hashes = record.Play();
    const auto [now, recorded] =
        std::mismatch(hashes.begin(), hashes.end(), record.GetHashes().begin(), record.GetHashes().end());
    count++;
    if (now == hashes.end() && recorded == record.GetHashes().end()) continue;
    const auto step = now - hashes.begin();
    ADD_FAILURE() << file.path().filename() << " differs from step " << step
                  << " on. To see where, compare two builds:\n"
                  << "  build/<preset>/battle describe " << file.path().string() << ' ' << step;
  }
  EXPECT_EQ(count, 5);
}

}  // namespace
}  // namespace GameBattle::Sample
