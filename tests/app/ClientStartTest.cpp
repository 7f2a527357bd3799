#include <nlohmann/json.hpp>

#include "engine/sound/Sound.h"
#include "engine/sound/null/NullSoundDevice.h"
#include "foundation/localization/LocalizationManager.h"
#include "foundation/localization/LocalizationUtils.h"
#include "foundation/notifications/NotificationsManager.h"
#include "foundation/notifications/android/null/NullAndroidBridge.h"
#include "foundation/sound/SoundManager.h"
#include "foundation/startup/Arguments.h"
#include "foundation/startup/VersionName.h"
#include "tests/app/ClientTest.h"

using namespace Solvane;

namespace {

// Gives one reminder, due an hour from the moment it is asked for.
struct ChestReminder : ILocalNotificationProvider {
  std::vector<LocalNotification> GetNotifications() override {
    return {{"Chest", "It is open", "", "", "", GetTime().GetNow() + std::chrono::hours(1), 0, nullptr}};
  }
};
class GameNotifications : public NotificationsManager {
  std::vector<std::unique_ptr<ILocalNotificationProvider>> GetProviders() override {
    std::vector<std::unique_ptr<ILocalNotificationProvider>> all;
    all.push_back(std::make_unique<ChestReminder>());
    return all;
  }
};

class ClientStart : public ClientTest {};

/// From the first scene to the end, on a phone that nobody sees or hears.
TEST_F(ClientStart, PlaysAnEvening) {
  Host& host = GetHost();
  auto& sounds = static_cast<NullSoundDevice&>(GetSound().GetDevice());
  auto& phone =
      static_cast<NullAndroidBridge&>(host.Add<AndroidBridge>(std::make_unique<NullAndroidBridge>()));
  SceneNode::Create("Notifications")->AddComponent<GameNotifications>();
  // Nodes with their names keep these managers away, and with them the game's own sounds.
  for (const char* manager : {"GameLogic", "Music", "TaskTriggers"}) SceneNode::Create(manager);
  host.RunFrame(0.02F);
  EXPECT_EQ(VersionName::GetVersionName(), "0");

  auto& texts = *LocalizationManager::Instance();
  // 7380 seconds are 2 × 3600 + 3 × 60, so two hours and three minutes.
  EXPECT_EQ(Game::LocalizationUtils::FormatTimeSpan(7380), "2h 3m");
  texts.SetCurrentLanguage(Language::es);
  EXPECT_EQ(Game::LocalizationUtils::FormatTimeSpan(7380), "2 h 3 min");
  EXPECT_EQ(texts.GetText("TID_player_ID"), "ID de jugador");

  auto& sound = *SoundManager::Instance();
  sound.SetMusicVolume(0.5F);
  const auto music = sound.PlayMusicSound(GetResources().Load<AudioClip>("Sounds/MusicMenu"), true);
  music->FadeIn(1, 1);
  // Lets time pass and then reads the volume of the first sound that the device holds, or -1 when
  // it holds none. This works only while the test's music is the sole sound.
  const auto hear = [&](float seconds) {
    robot.Pass(seconds);
    return sounds.sounds.empty() ? -1 : sounds.sounds.begin()->second.playback.volume;
  };
  // About 0.178, the level that a music volume of 0.5 must give. The fades multiply it: a quarter
  // second into the fade-in gives 0.25 × 0.178, about 0.044.
  const float half = std::pow(10.0F, -15 / 20.0F);  // 15 decibels less
  EXPECT_NEAR(hear(0.25F), 0.25F * half, 1e-4);
  EXPECT_NEAR(hear(1), half, 1e-4);
  music->FadeOut(2);
  EXPECT_NEAR(hear(1), 0.5F * half, 1e-4);
  // 2.1 seconds into a fade of two, the sound must have left the device, not just be silent.
  EXPECT_EQ(hear(1.1F), -1);

  // Drops the calls made so far, so that the three counted below come from the pause alone.
  phone.calls.clear();
  host.SetPaused(true);
  ASSERT_EQ(phone.calls.size(), 3);
  EXPECT_EQ(phone.calls[2].arguments[1], JavaValue("Chest"));
}

TEST(FirstScene, MustExist) { EXPECT_THROW(Robots::Robot({.client = {.scene = "Nowhere"}}), UsageException); }

}  // namespace
