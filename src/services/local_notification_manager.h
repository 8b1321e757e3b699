#pragma once

#include "engine/services/device_services.h"

namespace Orvale {

// Reminders that show while the game is closed. There are none yet.
class LocalNotificationManager {
public:
    static void InitAllNotifications() { engine::Notifications::Current().CancelAll(); }
};

}  // namespace Orvale
