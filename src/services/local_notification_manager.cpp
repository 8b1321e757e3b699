#include "services/local_notification_manager.h"

#include <vector>

#include "config/config_manager.h"
#include "config/tables/screens/config_icon_on_map_ui.h"
#include "core/list_extensions.h"
#include "engine/data/wall_clock.h"
#include "engine/services/device_services.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "meta/quests/daily_quest_manager.h"
#include "meta/spinner/lucky_spinner_manager.h"
#include "services/analytics/firebase_crashlytics.h"

namespace Orvale {

namespace {

using engine::DateTime, engine::Notifications, engine::TimeSpan;

constexpr int kMorning = 7, kNoon = 12, kEvening = 19;  // hours of the local time
constexpr int kHoursToFreeSpin = 8;  // after this time, the player gets a used free spin back
constexpr int kMorningText = 10601, kOtherMorningText = 10602;  // "Today's quests are waiting, …"
constexpr int kEveningText = 10606, kOtherEveningText = 10607;  // "The sun is setting. Time for your quests."
constexpr int kFreeSpinText = 10611;                            // "A free spin is waiting for you."

// Plans a reminder with one of the texts, chosen at random. The reminder appears today, or tomorrow if the
// hour has already begun.
void Plan(NotificationID id, const std::vector<int>& texts, int hour) {
    const DateTime now = engine::WallClock::Now();
    const DateTime today = now.Date() + TimeSpan::FromHours(hour);
    LocalNotificationManager::PushNotification(static_cast<int>(id),
                                               DUtil::GetString(ListExtensions::RandomElement(texts)),
                                               now < today ? today : today + TimeSpan::FromDays(1));
}

// Whether the player has won the mission that unlocks this button of the map.
bool IsUnlocked(const char* feature) {
    const int mission =
        ConfigManager::instance()->configIconOnMapUI()->GetMissionUnlockByFunctionName(feature);
    return DSystem::instance()->userData->battleCompleted.Max() >= mission;
}

// Whether the player is reminded of a free spin: he has one, or gets the next one between noon and evening.
// The reminder always appears at noon, so the spin can come some hours later.
bool HasSpinToday() {
    if (LuckySpinnerManager::RemainFreeSpin() > 0) return true;
    const auto waitingSince = LuckySpinnerManager::FreeSpins.since.Get();  // empty if he doesn't wait for one
    if (!waitingSince) return false;
    const int hour = (*waitingSince + TimeSpan::FromHours(kHoursToFreeSpin)).ToLocal().Hour();
    return hour >= kNoon && hour <= kEvening;
}

}  // namespace

void LocalNotificationManager::Init() {
    FirebaseCrashlytics::Log("Notification awake");
    Notifications& service = Notifications::Current();
    service.ClearShown();
    service.CancelAll();
    // An id, and the name and description with which the device's settings list this game's reminders.
    service.SetChannel({"blazmora3d", "Blazmora 3D", "Blazmora 3D Notifications"});
}

void LocalNotificationManager::PushNotification(int id, std::string text, const DateTime& time) {
    Notifications::Current().Schedule({.id = id, .text = std::move(text), .time = time});
}

void LocalNotificationManager::CancelAndroidNotify(NotificationID id) {
    Notifications::Current().Cancel(static_cast<int>(id));
}

void LocalNotificationManager::InitAllNotifications() {
    const DSystem& game = *DSystem::instance();
    Notifications::Current().CancelAll();
    if (!game.userData->isUseNotification) return;
    const auto& quests = *game.dailyQuestManager;
    // The reminders stop when the player has finished enough quests for the day's big reward.
    const bool hasOpenQuests =
        IsUnlocked("Quest") && quests.CountFinishedQuest() < quests.NUM_QUEST_TO_CLAIM_GOLD();
    if (hasOpenQuests) {
        Plan(NotificationID::DAILY_NOTIFICATION_01, {kMorningText, kOtherMorningText}, kMorning);
        Plan(NotificationID::DAILY_NOTIFICATION_02, {kEveningText, kOtherEveningText}, kEvening);
    }
    // "TimingGift" is the spinner's button on the map.
    if (IsUnlocked("TimingGift") && HasSpinToday())
        Plan(NotificationID::LUCKY_SPINNER, {kFreeSpinText}, kNoon);
}

}  // namespace Orvale
