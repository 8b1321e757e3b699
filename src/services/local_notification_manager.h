#pragma once

#include <string>

#include "engine/core/enum_info.h"
#include "engine/data/date_time.h"

namespace Orvale {

DESCRIBED_ENUM(NotificationID, int, DAILY_NOTIFICATION_01 = 0, DAILY_NOTIFICATION_02 = 1,
               DAILY_NOTIFICATION_03 = 2, LUCKY_SPINNER = 3)

// Reminders that show while the game is closed: of the day's quests, and of a free spin.
class LocalNotificationManager {
public:
    static void Init();                  // as the game starts
    static void InitAllNotifications();  // plans them anew

    // One with the same id gives way. By number, as developers also try others than those above.
    static void PushNotification(int id, std::string text, const engine::DateTime& time);
    static void CancelAndroidNotify(NotificationID id);
};

}  // namespace Orvale
