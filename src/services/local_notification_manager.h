#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

DESCRIBED_ENUM(NotificationID, int, DAILY_NOTIFICATION_01 = 0, DAILY_NOTIFICATION_02 = 1,
               DAILY_NOTIFICATION_03 = 2, LUCKY_SPINNER = 3)

// Reminders that show while the game is closed: of the day's quests, and of a free spin.
class LocalNotificationManager {
public:
    static void InitAllNotifications();  // plans them anew
};

}  // namespace Orvale
