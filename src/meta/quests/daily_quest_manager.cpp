#include "meta/quests/daily_quest_manager.h"

#include <algorithm>

#include "engine/core/time.h"
#include "engine/data/settings_store.h"
#include "game/d_system.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(DailyQuestManager)

void DailyQuestManager::Init(bool) { StartGameTime = engine::Time::RealNow(); }

int DailyQuestManager::CountFinishedQuestButNotClaimed() const {
    return static_cast<int>(std::ranges::count(DSystem::instance()->userData->dailyQuestData(),
                                               DailyQuestStatus::DONE, &DailyQuestData::status));
}

int DailyQuestManager::SelectedDailyQuest() { return engine::SettingsStore::GetInt("daily_quest_today"); }

}  // namespace Orvale
