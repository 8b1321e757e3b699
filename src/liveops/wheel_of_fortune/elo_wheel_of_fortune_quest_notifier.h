#pragma once

#include "ui/parts/notification_dot.h"

namespace Orvale {

class ConfigELOQuest;
struct EventLiveOpsWheelOfFortuneData;

// Shows a dot when the player can claim tickets for a quest of the wheel of fortune.
class ELOWheelOfFortuneQuestNotifier : public Notifier {
public:
    using Notifier::Notifier;
    void SetContext(const EventLiveOpsWheelOfFortuneData* progress, const ConfigELOQuest* quests) {
        data = progress;
        config = quests;
    }
    bool IsHaveNoti() override;

private:
    // The progress and the table live longer than the NotificationDot that owns this notifier.
    const EventLiveOpsWheelOfFortuneData* data = nullptr;
    const ConfigELOQuest* config = nullptr;
};

}  // namespace Orvale
