#include <nlohmann/json.hpp>

#include "foundation/notifications/NotificationsManager.h"
#include "foundation/notifications/android/null/NullAndroidBridge.h"
#include "tests/foundation/FoundationTest.h"

using namespace Solvane;
using namespace std::chrono_literals;

namespace {

using Moment = LocalNotification::Moment;

/// Reminders a number of hours from now.
struct Reminders : ILocalNotificationProvider {
  explicit Reminders(std::vector<int> all) : hours(std::move(all)) {}
  // The dates are worked out from the clock at each call, so a rebuild an hour later proposes
  // dates an hour later.
  std::vector<LocalNotification> GetNotifications() override {
    std::vector<LocalNotification> notifications;
    for (const int hour : hours)
      notifications.emplace_back("in " + std::to_string(hour), "text", "ticker", "", "",
                                 GetTime().GetNow() + std::chrono::hours(hour), 0, Json::object());
    return notifications;
  }
  std::vector<int> hours;
};

// Replaces the parts of the manager that differ from game to game and makes its next date
// accessible to the tests. Payloads land in a static list that outlives the manager, which is why
// the fixture empties it before each test.
class GameNotifications : public NotificationsManager {
public:
  using NotificationsManager::GetNextFireDate;
  using NotificationsManager::SetNextFireDate;
  static inline Lines launches;
  static inline AndroidNotificationAdapter* adapter;

protected:
  std::vector<std::unique_ptr<ILocalNotificationProvider>> GetProviders() override {
    std::vector<std::unique_ptr<ILocalNotificationProvider>> all;
    all.push_back(std::make_unique<Reminders>(std::vector{7, 2}));
    all.push_back(std::make_unique<Reminders>(std::vector{-1, 8, 0}));
    return all;
  }
  std::unique_ptr<NotificationService> CreateNotificationService() override {
    // The service takes ownership of the adapter, and the raw pointer kept beside it is valid for
    // as long as that service lives.
    auto own = std::make_unique<AndroidNotificationAdapter>();
    adapter = own.get();
    return std::make_unique<NotificationService>(std::move(own));
  }
  void HandleDeepLink(const Json& payload) override { launches.push_back(payload.dump()); }
};

class NotificationsTest : public FoundationTest {
protected:
  NotificationsTest() {
    GameNotifications::launches.clear();
    now = Moment(1'800'000'000s);
    GetTime().SetClock([] { return now; });
  }

  /// What the phone was told since the last call, without the class's name; of notifications their titles.
  std::string GetCalls() {
    std::string text;
    for (const auto& call : bridge.calls) {
      // Everything up to the last dot is cut. Without a dot, rfind gives npos, and npos + 1 wraps
      // to 0, so the whole name is kept.
      const std::string name = call.method.substr(call.method.rfind('.') + 1);
      // Argument 0 is the time and argument 1 the title.
      text += (name == "scheduleLocalNotification" ? std::get<std::string>(call.arguments[1]) : name) + "; ";
    }
    // Emptied after reading, so that the next call reports what has happened since.
    bridge.calls.clear();
    return text;
  }

  static inline Moment now;  // also asked for when the host ends
  NullAndroidBridge& bridge =
      static_cast<NullAndroidBridge&>(host.Add<AndroidBridge>(std::make_unique<NullAndroidBridge>()));
  const std::string cleared = "cancelAllLocalNotifications; clearLocalNotifications; ";
};

TEST_F(NotificationsTest, AreBuiltAnewAtEveryPauseReturnAndEnd) {
  bridge.results["getLaunchPayload"] = R"({"screen":"shop"})";
  const auto manager = SceneNode::Create("manager")->AddComponent<GameNotifications>();
  EXPECT_EQ(GetCalls(), "getLaunchPayload; " + cleared);
  // With the game in front, the reminders due now and in two hours are left out; those for 7 and 8
  // hours remain. The one an hour in the past is dropped here and at a pause alike.
  manager->OnPaused(false);
  EXPECT_EQ(GetCalls(), cleared + "in 7; in 8; ");
  EXPECT_EQ(GameNotifications::GetNextFireDate(), Just(now + 7h));

  host.SetPaused(true);
  // The order is that of the providers and their lists, not of the dates. The stored date is still
  // the earliest, here the reminder due at this very moment.
  EXPECT_EQ(GetCalls(), cleared + "in 7; in 2; in 8; in 0; ");
  EXPECT_EQ(GameNotifications::GetNextFireDate(), Just(now));
  now += 1h;
  host.SetPaused(false);
  // Returning from a real pause asks for the launch payload again, so the same payload is handled
  // a second time. The direct call above, with no pause before it, did not ask.
  EXPECT_EQ(GetCalls(), "getLaunchPayload; " + cleared + "in 7; in 8; ");
  EXPECT_EQ(GameNotifications::launches, (Lines{R"({"screen":"shop"})", R"({"screen":"shop"})"}));

  SceneNode::Create("second")->AddComponent<GameNotifications>()->OnPaused(true);
  EXPECT_EQ(GetCalls(), "") << "A second manager has no job";
  // Quitting rebuilds the list as a pause does, including the reminders due soon.
  manager->OnQuit();
  EXPECT_EQ(GetCalls(), cleared + "in 7; in 2; in 8; in 0; ");
}

TEST_F(NotificationsTest, TheFirstDateOutlivesTheProgram) {
  const auto stored = [] { return GetPreferences().GetText("notifications.nextFireDate", "none"); };
  // The epoch is a date like any other and must come back as itself, although a stored plain 0 is
  // refused below.
  GameNotifications::SetNextFireDate(Just(Moment(0s)));
  EXPECT_EQ(stored(), "-8602016068854775808");
  EXPECT_EQ(GameNotifications::GetNextFireDate(), Just(Moment(0s)));
  GameNotifications::SetNextFireDate({});
  EXPECT_EQ(stored(), "none");
  // Tried are an empty text, a text that is no number, a number too large for 64 bits and two that
  // fit but stand for no accepted date. Each must read as no date instead of throwing.
  for (const char* wrong : {"", "x", "99999999999999999999", "4611686018427387903", "0"}) {
    GetPreferences().SetText("notifications.nextFireDate", wrong);
    EXPECT_FALSE(GameNotifications::GetNextFireDate().IsPresent()) << wrong;
  }
}

TEST_F(NotificationsTest, ReachTheClassOfTheAndroidPart) {
  AndroidNotificationAdapter adapter;
  // The time is given in microseconds and passed on in whole milliseconds: 1500.7 is cut to 1500,
  // not rounded up.
  adapter.Schedule({"title", "message", "ticker", "", "bell", Moment(1'500'700us), 0, {{"id", 1}}});
  const std::string name = "com.solvane.localnotifications.LocalNotificationManager.getInstance.";
  ASSERT_EQ(bridge.calls.size(), 1);
  EXPECT_EQ(bridge.calls[0].method, name + "scheduleLocalNotification");
  EXPECT_EQ(bridge.calls[0].arguments,
            (std::vector<JavaValue>{std::int64_t{1500}, "title", "message", "ticker", "app_icon", "bell",
                                    R"({"id":1})", 1, device.facts.applicationIdentifier}));
  EXPECT_TRUE(logged[0].ends_with(R"(:01 ({"id":1}))")) << logged[0];

  EXPECT_FALSE(adapter.AreNotificationsEnabled());
  bridge.results["areNotificationsEnabled"] = true;
  EXPECT_TRUE(adapter.AreNotificationsEnabled());
  // A payload counts when it is a JSON object; an array or broken JSON gives null and must not
  // throw.
  for (const char* none : {"", "[1]", "{"}) {
    bridge.results["getLaunchPayload"] = none;
    EXPECT_TRUE(adapter.GetLaunchPayload().is_null()) << none;
  }
  // The prepared answer is still true, but without a connection to Java the adapter has to say
  // false.
  bridge.attachable = false;
  EXPECT_FALSE(adapter.AreNotificationsEnabled());
}

TEST_F(NotificationsTest, TheTokenStaysOutOfTheLog) {
  const auto node = SceneNode::Create("manager");
  node->SetActive(false);
  const auto manager = node->AddComponent<GameNotifications>();
  // The field is set through reflection while the node sleeps, so that logging is on from the
  // start. The cast to the base class matters because the member is looked up on that class, and
  // the Value should carry the matching type.
  TypeOf<NotificationsManager>().FindMember("logging")->Set(
      Value(static_cast<NotificationsManager*>(manager.Get())), true);
  node->SetActive(true);
  GameNotifications::adapter->OnTokenReceived("secret");
  // The fact is logged, but not the token itself.
  EXPECT_EQ(logged.back(), "Log: A push notifications token was received");
}

}  // namespace
