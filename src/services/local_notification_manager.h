#pragma once

#include <string>

#include "engine/core/enum_info.h"
#include "engine/data/date_time.h"

namespace Orvale {

// The reminders of the day's quests in the morning (01) and in the evening (02), and the reminder of a free
// spin on the spinner. Only a console command uses 03.
DESCRIBED_ENUM(NotificationID, int, DAILY_NOTIFICATION_01 = 0, DAILY_NOTIFICATION_02 = 1,
               DAILY_NOTIFICATION_03 = 2, LUCKY_SPINNER = 3)

// Reminders that appear while the game is closed. Each appears once.
class LocalNotificationManager {
public:
    // Runs when the game starts. Removes the reminders that the device shows, and those that are planned.
    static void Init();
    // Replaces all planned reminders with new ones. Runs at the start of the game, after each free spin, and
    // when the player switches reminders on or off.
    static void InitAllNotifications();

    // Plans a reminder, and replaces the planned reminder with the same id. `id` is a number, because console
    // commands also use ids that NotificationID doesn't have.
    static void PushNotification(int id, std::string text, const engine::DateTime& time);
    static void CancelAndroidNotify(NotificationID id);  // works on all platforms, in spite of the name
};

}  // namespace Orvale
