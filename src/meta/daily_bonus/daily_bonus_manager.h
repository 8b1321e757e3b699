#pragma once

#include "core/singleton.h"
#include "engine/data/date_time.h"

namespace Orvale {

// The gift for each day on which the player comes. It knows the day, but has nothing to give yet.
class DailyBonusManager : public Singleton<DailyBonusManager> {
public:
    static bool HaveBonus() { return false; }

    engine::DateTime realDateTime;  // what the server said
    int timegetservertime = 0;      // and when, in real seconds
    int dayGetRealTime = -1;
    bool isConnectingSV = false;
};

}  // namespace Orvale
