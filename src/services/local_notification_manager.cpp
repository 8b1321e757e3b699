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

constexpr int kMorning = 7, kNoon = 12, kEvening = 19;

// Today, or tomorrow when the hour has begun.
void Plan(NotificationID id, const std::vector<int>& texts, int hour) {
    const DateTime now = engine::WallClock::Now();
    const DateTime today = now.Date() + TimeSpan::FromHours(hour);
    LocalNotificationManager::PushNotification(static_cast<int>(id),
                                               DUtil::GetString(ListExtensions::RandomElement(texts)),
                                               now < today ? today : today + TimeSpan::FromDays(1));
}

bool IsOpen(const char* feature) {
    const int mission =
        ConfigManager::instance()->configIconOnMapUI()->GetMissionUnlockByFunctionName(feature);
    return DSystem::instance()->userData->battleCompleted.Max() >= mission;
}

// One comes eight hours after the last; the reminder at noon is for those that are there by the evening.
bool HasSpinToday() {
    if (LuckySpinnerManager::RemainFreeSpin() > 0) return true;
    const auto since = LuckySpinnerManager::FreeSpins.since.Get();
    if (!since) return false;
    const int hour = (*since + TimeSpan::FromHours(8)).ToLocal().Hour();
    return hour >= kNoon && hour <= kEvening;
}

}  // namespace

void LocalNotificationManager::Init() {
    FirebaseCrashlytics::Log("Notification awake");
    Notifications& service = Notifications::Current();
    service.ClearShown();
    service.CancelAll();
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
    if (IsOpen("Quest") && quests.CountFinishedQuest() < quests.NUM_QUEST_TO_CLAIM_GOLD()) {
        Plan(NotificationID::DAILY_NOTIFICATION_01, {10601, 10602}, kMorning);
        Plan(NotificationID::DAILY_NOTIFICATION_02, {10606, 10607}, kEvening);
    }
    if (IsOpen("TimingGift") && HasSpinToday()) Plan(NotificationID::LUCKY_SPINNER, {10611}, kNoon);
}

}  // namespace Orvale
