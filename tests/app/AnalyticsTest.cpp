/*
 * Plays scripted stretches of the offline menu and then counts, in the analytics files the client
 * has written, the lines for each expected event. Cheats first give the player what the script
 * spends, the taps cause the events, and the files are read last, when the replies have arrived.
 */
#include <fstream>

#include "battle/session/Battle.h"
#include "server/analytics/AnalyticsFile.h"
#include "tests/app/MenuTest.h"

namespace {

class Analytics : public MenuTest {
protected:
  static int Count(const char* stream, const std::string& event) {
    std::ifstream file(GameAnalytics::AnalyticsFile(stream).GetPath());
    int count = 0;
    // The prefix ends with the closing quote of the name, so counting `Login` skips an event whose
    // name merely begins that way. A file that cannot be opened gives 0.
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
  // Each of these events must stand once in both streams, so a doubled event fails like a lacking
  // one.
  for (const char* event : {"Login", "ChestOpenning", "SpeedUpOpeningChest", "CardUpgrade"})
    for (const char* stream : {"engine", "client"})
      EXPECT_EQ(Count(stream, event), 1) << event << " in " << stream;
}

TEST_F(Analytics, HearOfTheShopTheDeckThePlanetsAndATrainingBattle) {
  Cheat("setPlayerGold", {"10000"});
  Cheat("setPlayerGems", {"1000"});
  Cheat("addCard", {"Card_Squall"});
  Play(R"(
    tap MapSelectorButton
    tap PlanetInfoPopup/Close
    tap DeckButton
    pass 0.4
    tap OwnedCards/Card
    tap SelectedUseButton
    pass 0.4
    tap DeckCards/Card
    tap ShopButton
    pass 0.6
    tap ShopCard#1/Buy
  )");
  WaitForServer();
  Play("tap ShopChest#1/Button \n tap ChestInfoPopup/BuyButton");
  CollectRewards();
  Play(R"(
    tap BuyGemsButton
    pass 1.1
    tap ShopGems#1/Button
    tap BuyGoldButton
    pass 1.1
    tap ShopGold#1/Button
    tap ShopGoldInfoPopup/BuyButton
  )");
  WaitForServer();
  Play(R"(
    tap HomeButton
    tap StartMultiplayerBattleButton
    tap BtnCancel
    tap StartSinglePlayerBattleButton
    play 1
  )");
  // Ends the battle at once, since its statistics are sent only with a finished battle.
  GameBattle::Battle::Instance().GetBattleSimulation()->ForceEndBattleTime({});
  robot.Wait("BattleEndedPopup");

  // The script starts two battles and cancels the first, hence two searches but one cancellation.
  for (const std::string event :
       {"InfoPlanetButtonPress", "UseCard", "BuyCard", "BuyChest", "BuyGems", "BuyGold", "QuestStarted",
        "SearchBattle", "CancelBattleSearch", "BattleStarted", "SingleBattleStats"})
    EXPECT_EQ(Count("client", event), event == "SearchBattle" ? 2 : 1) << event;
}

}  // namespace
