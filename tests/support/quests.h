#pragma once

#include <vector>

#include "game/d_system.h"
#include "game/user_data.h"
#include "meta/quests/daily_quest_manager.h"

namespace Orvale::test {

inline DailyQuestManager& DailyQuests() { return *DSystem::instance()->dailyQuestManager; }
inline std::vector<DailyQuestData>& QuestsOfToday() {
    return DSystem::instance()->userData->dailyQuestData();
}

// Begins a new list, from the first table.
inline void BeginFirstQuestList() {
    DailyQuestManager::SetSelectedDailyQuest(-1);
    DailyQuests().Init(true);
}

// The first `count` of the list, as it is sorted now.
inline void FinishQuests(int count) {
    for (int index = 0; index < count; ++index) {
        const DailyQuestData quest = QuestsOfToday().at(index);
        DailyQuests().Counter(quest.questType, quest.counterObjective);
    }
}

}  // namespace Orvale::test
