#pragma once

#include "ui/parts/notification_dot.h"

namespace Orvale {

struct ConfigZombieCategoryRecord;

// While an entry's gold waits; without one, while any entry's does.
class UnlockZombieNotifier : public Notifier {
public:
    using Notifier::Notifier;
    bool IsHaveNoti() override;

    const ConfigZombieCategoryRecord* entry = nullptr;
};

}  // namespace Orvale
