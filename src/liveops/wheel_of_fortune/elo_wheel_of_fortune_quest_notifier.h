#pragma once

#include "ui/parts/notification_dot.h"

namespace Orvale {

class ConfigELOQuest;
struct EventLiveOpsWheelOfFortuneData;

// A quest of the wheel of fortune has tickets to claim.
class ELOWheelOfFortuneQuestNotifier : public Notifier {
public:
    using Notifier::Notifier;
    void SetContext(const EventLiveOpsWheelOfFortuneData* d, const ConfigELOQuest* cf2) {
        data = d, config = cf2;
    }
    bool IsHaveNoti() override;

private:
    const EventLiveOpsWheelOfFortuneData* data = nullptr;  // both outlive the NotificationDot that asks this
    const ConfigELOQuest* config = nullptr;
};

}  // namespace Orvale
