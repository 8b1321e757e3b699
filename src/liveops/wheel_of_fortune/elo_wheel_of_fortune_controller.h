#pragma once

#include "core/singleton.h"
#include "engine/core/per_run.h"
#include "terms/quest_type.h"

namespace Orvale {

// The event whose quests earn spins of a wheel. It never runs yet, so nothing is counted.
class ELOWheelOfFortuneController : public Singleton<ELOWheelOfFortuneController> {
public:
    static inline engine::PerRun<bool>
        NewDayLogin;  // a gift was taken before the event's progress was loaded

    void Counter(DailyQuestType) {}
    void CountLogin() {
        if (isProgressLoaded) return Counter(DailyQuestType::Login);
        NewDayLogin = true;
    }

private:
    bool isProgressLoaded = false;
};

}  // namespace Orvale
