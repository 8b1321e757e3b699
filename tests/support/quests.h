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

// Gives the player new daily quests, from the first of the quest tables.
inline void BeginFirstQuestList() {
    // Sets the number of the table that was used last. Init then takes the next one, which is table 0.
    DailyQuestManager::SetSelectedDailyQuest(-1);
    DailyQuests().Init(/*force=*/true);
}

// Finishes the first `count` quests. The loop copies each quest, because the list may be sorted again when a
// quest is finished.
inline void FinishQuests(int count) {
    for (int index = 0; index < count; ++index) {
        const DailyQuestData quest = QuestsOfToday().at(index);
        DailyQuests().Counter(quest.questType, quest.counterObjective);
    }
}

}  // namespace Orvale::test
