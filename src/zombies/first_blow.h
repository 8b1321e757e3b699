#pragma once

#include "zombies/zombie_base.h"

namespace Orvale {

// The first blow of a boss's life. It takes more to break than the others, and what would cut it short comes
// after it. So strong players meet it, too. Who follows a list has his from `ZombieBossBase`.
class FirstBlow {
public:
    bool IsAhead(const ZombieBase& boss) const { return boss.uuid != landedIn; }
    void Land(const ZombieBase& boss) { landedIn = boss.uuid; }

private:
    int landedIn = -1;  // the `uuid` of that life
};

}  // namespace Orvale
