#pragma once

#include "ui/parts/notification_dot.h"

namespace Orvale {

struct ConfigZombieCategoryRecord;

// Shows a dot while the gold of an entry in the bestiary is unclaimed. Without SetZombieData, the dot stands
// for all entries.
class UnlockZombieNotifier : public Notifier {
public:
    using Notifier::Notifier;
    void SetZombieData(const ConfigZombieCategoryRecord& zombie) { entry = &zombie; }
    bool IsHaveNoti() override;

private:
    const ConfigZombieCategoryRecord* entry = nullptr;
};

}  // namespace Orvale
