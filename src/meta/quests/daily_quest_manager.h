#pragma once

#include "engine/core/per_run.h"
#include "engine/scene/component.h"
#include "terms/quest_type.h"

namespace Orvale {

// The quests of the day. None are given out yet, so nothing is counted.
class DailyQuestManager : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline engine::PerRun<float> StartGameTime;  // real seconds; play time counts from here
    static inline engine::PerRun<bool> ShootBeforeRage, ShootWhileRage, BuyBullet;
    static inline engine::PerRun<int> SuggestGunID;

    void Init(bool force);
    void Counter(DailyQuestType, int = 1) {}
    void CheckValidDailyQuest() {}
    void EnableNewDailyQuest() {}
    int CountFinishedQuestButNotClaimed() const;
    static int SelectedDailyQuest();  // the table of today's quests
};

}  // namespace Orvale
