#include "unused/meta/quests/quest_data.h"

#include "config/config_manager.h"
#include "config/tables/progress/config_quest.h"
#include "game/records/main_quest_data.h"

namespace Orvale {

std::optional<QuestData> QuestData::createQuestData(int questId) {
    QuestData quest{.questId = questId};
    if (!quest.checkQuestData()) return {};
    quest.rewardPaymentMoney =
        MainQuestData::CashForSkulls(ConfigManager::instance()->configQuest()->GetQuest(questId)->skull);
    return quest;
}

bool QuestData::checkQuestData() {
    const QuestRecord* record = ConfigManager::instance()->configQuest()->GetQuest(questId);
    if (!record) return false;
    questType = static_cast<QuestType>(record->questType);
    counterObjective = record->counter();
    idObject = record->idObject;
    return true;
}

}  // namespace Orvale
