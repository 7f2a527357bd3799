#include <fstream>

#include "server/analytics/AnalyticsFile.h"
#include "tests/app/MenuTest.h"

namespace {

class Analytics : public MenuTest {
protected:
  static int Count(const char* stream, const std::string& event) {
    std::ifstream file(GameAnalytics::AnalyticsFile(stream).GetPath());
    int count = 0;
    for (std::string line; std::getline(file, line);)
      count += line.starts_with(R"({"event":")" + event + '"');
    return count;
  }
};

TEST_F(Analytics, HearOfALoginOfChestsAndOfAnUpgrade) {
  Cheat("addChest", {"courier_Parcel"});
  Cheat("setPlayerGems", {"100"});
  Play("tap ChestSlot#1 \n tap ChestInfoPopup/StartUnlockButton \n wait ChestSlot#1/Opening");
  Play("tap ChestSlot#1 \n tap ChestInfoPopup/OpenNowButton");
  CollectRewards();
  Cheat("setCardParts", {"Card_Pincer", "2"});
  Play("tap DeckButton \n pass 0.4 \n tap DeckCards/Card \n tap SelectedUpgradeButton \n tap UpgradeButton");
  WaitForServer();
  for (const char* event : {"Login", "ChestOpenning", "SpeedUpOpeningChest", "CardUpgrade"})
    for (const char* stream : {"engine", "client"})
      EXPECT_EQ(Count(stream, event), 1) << event << " in " << stream;
}

}  // namespace
