/*
 * Rebuilds the device's notification list from the providers when the game starts, pauses, returns
 * or quits. Initialize has to come first: it creates the service, collects the providers and
 * leaves the list empty until a start or pause event fills it. A reset clears the list, schedules
 * what fires at or after a given moment and stores the earliest of those dates in the preferences,
 * where GetNextFireDate finds it after a restart.
 */
#include "foundation/notifications/NotificationsManager.h"

#include <nlohmann/json.hpp>

#include "base/NumberText.h"
#include "engine/preferences/Preferences.h"

namespace Solvane {

namespace {

constexpr const char* NextFireDateKey = "notifications.nextFireDate";
constexpr auto LONG_TERM = std::chrono::hours(6);

// A stored date is one number: 100-nanosecond ticks since the year 1, below two bits for its kind, here
// "local".
using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;
constexpr std::int64_t UNIX_EPOCH = 621'355'968'000'000'000;
// This is the top bit, so the number is negative once it is signed: the start of 1970 is stored as
// -8602016068854775808.
constexpr std::uint64_t LOCAL = std::uint64_t{2} << 62;
constexpr std::uint64_t TICKS_MASK = (std::uint64_t{1} << 62) - 1;

}  // namespace

void NotificationsManager::Describe(Class<NotificationsManager>& c) {
  c.Name("Solvane.LocalNotifications.NotificationsManager");
  c.Field<&NotificationsManager::logging>("logging");
}

void NotificationsManager::Initialize() {
  notificationService = CreateNotificationService();
  // The flag is copied once, so a later change of the field reaches the manager's own log lines
  // but not the service's.
  notificationService->SetLogging(logging);
  notificationService->GetTokenReceived().Add(this, &NotificationsManager::OnTokenReceived);
  providers = GetProviders();
  HandleLaunchPayload();
  ClearNotifications();
}

std::unique_ptr<NotificationService> NotificationsManager::CreateNotificationService() {
  return std::make_unique<NotificationService>();
}

void NotificationsManager::OnTokenReceived(INotificationAdapter& /*sender*/,
                                           const ReceiveTokenEventArgs& /*args*/) {
  if (logging) GetLog().Info("A push notifications token was received");
}

void NotificationsManager::HandleLaunchPayload() {
  const Json payload = notificationService->GetLaunchPayload();
  if (logging && !payload.is_null()) GetLog().Info("Launch payload: " + payload.dump());
  // Both hooks run even without a payload, so overrides must accept null.
  HandleDeepLink(payload);
  TrackLaunchEvents(payload);
}

void NotificationsManager::ClearNotifications() {
  notificationService->CancelAll();
  notificationService->Clear();
  notificationService->ClearBadgeNumber();
  SetNextFireDate({});
}

void NotificationsManager::ResetNotifications(Moment fromDate) {
  ClearNotifications();
  ScheduleNotifications(fromDate);
}

// A reminder due in five hours is left out here and one due in seven is scheduled; the next pause
// adds the nearer one.
void NotificationsManager::ResetLongTermNotifications() {
  ResetNotifications(GetTime().GetNow() + LONG_TERM);
}

void NotificationsManager::ScheduleNotifications(Moment fromDate) {
  Optional<Moment> first;
  for (const auto& provider : providers)
    for (const LocalNotification& notification : provider->GetNotifications()) {
      const Moment date = notification.GetFireDate();
      if (date < fromDate) continue;
      notificationService->Schedule(notification);
      // Providers need not be sorted: for the first date ValueOr returns the date itself, and
      // later ones replace it only if they are earlier.
      first = Just(std::min(date, first.ValueOr(date)));
    }
  SetNextFireDate(first);
}

void NotificationsManager::OnPaused(bool paused) {
  if (notificationService == nullptr) return;  // a duplicate manager stays idle
  if (paused) {
    pauseTime = Just(GetTime().GetNow());
    return ResetNotifications(GetTime().GetNow());
  }
  // Without an earlier pause this is no return to the game, and Initialize has already handled the
  // payload.
  if (pauseTime.IsPresent()) HandleLaunchPayload();
  ResetLongTermNotifications();
}

void NotificationsManager::OnQuit() {
  if (notificationService != nullptr) ResetNotifications(GetTime().GetNow());
}

Optional<NotificationsManager::Moment> NotificationsManager::GetNextFireDate() {
  const auto stored = ReadInteger(GetPreferences().GetText(NextFireDateKey));
  // Drops the two kind bits. A missing value counts as 0 up to the presence check below.
  const auto ticks =
      static_cast<std::int64_t>(static_cast<std::uint64_t>(stored.ValueOrDefault()) & TICKS_MASK);
  const Ticks date(ticks - UNIX_EPOCH);
  // A clock counts in nanoseconds or microseconds, so only in seconds do both its reach and the date fit.
  constexpr auto reach = std::chrono::duration_cast<std::chrono::seconds>(Moment::duration::max());
  const auto seconds = std::chrono::duration_cast<std::chrono::seconds>(date);
  // With a nanosecond clock the reach is about 292 years on either side of 1970, so a stored 0, in
  // the year 1, gives nothing instead of an overflowed date.
  if (!stored.IsPresent() || seconds >= reach || seconds <= -reach) return {};
  return Just(Moment(std::chrono::duration_cast<Moment::duration>(date)));
}

void NotificationsManager::SetNextFireDate(const Optional<Moment>& value) {
  Preferences& preferences = GetPreferences();
  // Deleting first means that an empty value leaves no key behind, which GetNextFireDate reads as
  // no date.
  preferences.Delete(NextFireDateKey);
  value.IfPresent([&](Moment date) {
    const auto ticks = std::chrono::duration_cast<Ticks>(date.time_since_epoch()).count() + UNIX_EPOCH;
    preferences.SetText(NextFireDateKey,
                        std::to_string(static_cast<std::int64_t>(static_cast<std::uint64_t>(ticks) | LOCAL)));
  });
  preferences.Save();
}

}  // namespace Solvane
