#pragma once

#include "ui/parts/notification_dot.h"

namespace Orvale {

struct ConfigZombieCategoryRecord;

// While an entry's gold waits; without one, while any entry's does.
class UnlockZombieNotifier : public Notifier {
public:
    using Notifier::Notifier;
    void SetZombieData(const ConfigZombieCategoryRecord& zombie) { entry = &zombie; }
    bool IsHaveNoti() override;

private:
    const ConfigZombieCategoryRecord* entry = nullptr;
};

}  // namespace Orvale
