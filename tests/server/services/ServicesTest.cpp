// Music, notifications and analytics, for a player who is logged in.

#include <nlohmann/json.hpp>

#include "battle/rules/BattleStats.h"
#include "foundation/sound/SoundManager.h"
#include "server/account/Settings.h"
#include "server/analytics/AnalyticsManager.h"
#include "server/services/GameNotificationsManager.h"
#include "server/services/MusicManager.h"
#include "tests/server/WebServerTest.h"

namespace Game {
namespace {

using namespace Solvane;
using GameAnalytics::AnalyticsFile;
using GameAnalytics::AnalyticsManager;

/// The game's notifications on a device that lists them as "SECONDS AHEAD title".
class ListedNotifications final : public GameLocalNotifications::GameNotificationsManager {
public:
  Lines Reschedule() {
    scheduled.clear();
    ResetNotifications(GetTime().GetNow());
    return scheduled;
  }

private:
  struct Adapter final : INotificationAdapter {
    explicit Adapter(Lines& lines) : list(lines) {}
    void Schedule(const LocalNotification& notification) override {
      const auto ahead =
          std::chrono::round<std::chrono::seconds>(notification.GetFireDate() - GetTime().GetNow());
      list.push_back(std::to_string(ahead.count()) + " " + notification.GetTitle());
      EXPECT_FALSE(notification.GetMessage().starts_with("TID_"));
    }
    void CancelAll() override {}
    void Clear() override {}
    void ClearBadgeNumber() override {}
    bool AreNotificationsEnabled() override { return true; }
    Json GetLaunchPayload() override { return nullptr; }
    Lines& list;
  };

  std::unique_ptr<NotificationService> CreateNotificationService() override {
    return std::make_unique<NotificationService>(std::make_unique<Adapter>(scheduled));
  }

  Lines scheduled;
};

class ServicesTest : public WebServerTest {
protected:
  /// The lines of a stream of analytics, without their times.
  static Lines Reported(const char* stream) {
    Lines lines;
    std::ifstream file(AnalyticsFile(stream).GetPath());
    for (std::string line; getline(file, line);)
      lines.push_back(line.substr(1, line.rfind(R"(,"time")") - 1));
    return lines;
  }

  GameCatalog::Catalogs& catalogs = InstallOnlineCatalogs();
};

TEST_F(ServicesTest, MusicFollowsTheStateAndReturnsAfterAOneOffTrack) {
  const auto sound = Place("Managers/Sound");
  Place("Managers/Settings");
  GameSettings::Settings::Instance()->SetSFXVolume(0.5F);
  auto& music = *Place("Managers/Music")->GetComponent<GameMusic::MusicManager>();
  const auto load = [](const char* name) {
    return GetResources().Load<AudioClip>(std::string("Sounds/") + name);
  };
  const auto playsOnly = [&](const char* name, double afterSeconds = 0.8) {
    Pass(afterSeconds);
    std::vector<Ref<AudioClip>> clips;
    for (const auto& channel : sound->GetComponentsBelow<SoundChannel>())
      if (!channel->Available()) clips.push_back(channel->GetAudioClip());
    return clips == (name != nullptr ? std::vector{load(name)} : std::vector<Ref<AudioClip>>());
  };

  EXPECT_TRUE(playsOnly(nullptr));
  EXPECT_NEAR(SoundManager::Instance()->GetUIVolume(), 0.5F, 0.001F);
  const std::pair<GameState, const char*> states[] = {
      {GameState::Main, "MusicMenu"}, {GameState::Reload, "MusicMenu"}, {GameState::Loading, "MusicLoading"}};
  for (const auto& [state, track] : states) {
    game->SwitchToState(state);
    EXPECT_TRUE(playsOnly(track)) << track;
  }
  EXPECT_TRUE(playsOnly(nullptr, load("MusicLoading")->GetLength()));

  game->SwitchToState(GameState::Battle);
  music.PlayOnce(load("Victory"), 1);
  EXPECT_TRUE(playsOnly("Victory"));
  EXPECT_TRUE(playsOnly("MusicBattle", load("Victory")->GetLength()));
  music.PlayOnce(load("Victory"), 1);
  music.ResumeDefaultMusic();
  EXPECT_TRUE(playsOnly("MusicBattle"));
}

TEST_F(ServicesTest, NotificationsAnnounceWhatThePlayerWaitsFor) {
  Place("Managers/Localization");
  Place("Managers/GameLocalization");
  auto& manager = *SceneNode::Create("Notifications")->AddComponent<ListedNotifications>();
  EXPECT_EQ(manager.Reschedule(), Lines{});

  LogIn();
  const int freeChest = player->GetFreeChest().GetSecondsToNextFreeChest(server->GetServerTime().GetNow());
  EXPECT_EQ(manager.Reschedule(),
            (Lines{std::to_string(freeChest) + " Courier ready: Gift", "600 Courier ready: Cargo",
                   "172800 It's quiet out here", "7200 New cards in the shop", "3600 A new quest awaits"}));

  // Only a closed chest, all free ones waiting, expired offers, and no quest.
  *player = FromJson<GamePlayer::PlayerData>(
      R"({"inventory":{"chests":{"chests":[{"id":1,"chestType":"courier_Parcel"}]}}})");
  EXPECT_EQ(manager.Reschedule(), (Lines{"300 Your couriers are waiting", "172800 It's quiet out here",
                                         "86400 New cards in the shop"}));
}

TEST_F(ServicesTest, AnalyticsReachTheirStreamsWithTheirProperties) {
  LogIn();
  AnalyticsManager& analytics = *AnalyticsManager::Instance();
  analytics.PlayerLoginError("", 20, "s", AsyncActionErrorType::Authentication, "no");
  analytics.TutorialProgress(*player, {"SecondBattleFinished", false});
  analytics.TutorialProgress(*player, {"DeckOpened", true});
  analytics.ApplyReward(GamePlayer::RewardData(player->GetInventory().GetChests().FindById(3)));
  http.On("/v1/player/chest/speedupOpening", {});
  server->SpeedupOpeningChest(
      {player->GetInventory().GetChests().FindById(3), catalogs.GetChests(), player, 2'000'000'000});
  Settle();
  GameBattle::BattleStats stats;
  stats.deckConfiguration.selectedCards = {{catalogs.GetCards().FindById("Card_Swift").get(), nullptr}};
  stats.units = {{"Swift", 1, 2, 3, 4}};
  analytics.BattleTeamStats(stats, *player, "ada");

  const Lines engine = Reported("engine");
  ASSERT_EQ(engine.size(), 5U);
  EXPECT_EQ(
      engine[0],
      R"("event":"LoginError","properties":{"UserId":"","ClientVersion":20,"Server":"s","ErrorType":"Authentication","ErrorMesssage":"no"})");
  EXPECT_EQ(engine[1], R"("event":"SecondBattleFinished","properties":{"status":false})");
  EXPECT_EQ(engine[2], R"("event":"DeckOpened","properties":{})");
  EXPECT_TRUE(engine[3].ends_with(R"("RewardChest":"courier_Cargo"})"));
  EXPECT_TRUE(engine[4].starts_with(
      R"("event":"SpeedUpOpeningChest","properties":{"id":3,"mapNumber":0,"chestType":"courier_Cargo")"));

  const Lines client = Reported("client");
  ASSERT_EQ(client.size(), 9U);
  EXPECT_EQ(
      client[7],
      R"("userProperties":{"server":")" + http.GetUrl() +
          R"(","name":"Ada","gold":1000,"gems":500,"mmr":30,"level":0,)"
          R"("playerXp":0,"isSocial":false,"userId":"user-7","mapNumber":"MapTidewell","ab_test_group":"B"})");
  EXPECT_TRUE(client[8].ends_with(
      R"("selectedCardsIds":["Swift"],"cards":["{\"Id\":\"Swift\",\"Level\":1,\"Usages\":2,)"
      R"(\"DamageReceived\":3,\"DamageCaused\":4}"]})"));
}

TEST_F(ServicesTest, AnalyticsFilesStayBounded) {
  const AnalyticsFile stream("test");
  for (const std::size_t size : {100'000, 100'000, 100'000, 300'000, 100'000, 100'000, 100'000})
    stream.LogEvent(std::string(size, 'x'), {});
  EXPECT_EQ(Reported("test").size(), 2U);
  EXPECT_LE(std::filesystem::file_size(stream.GetPath().string() + ".old"), AnalyticsFile::MAX_BYTES);
}

}  // namespace
}  // namespace Game
