#include "game/records/daily_quest_data.h"

#include "config/config_manager.h"
#include "config/tables/progress/config_daily_quest.h"
#include "config/tables/progress/config_quest_new.h"
#include "game/user_data.h"

namespace Orvale {

namespace {
constexpr int kFirstVersionWithSmallBonus = 8, kLeastBonusOfOldPlayers = 5000;
}

DailyQuestData DailyQuestData::createDailyQuestData(const DataNetworkTransfer::UserData& user,
                                                    DailyQuestDifficulty difficulty,
                                                    const DailyQuestRecord& record) {
    const int level = record.useRank ? user.level : 1;
    const bool isRaised = user.newUserVersion < kFirstVersionWithSmallBonus && record.moneyBonus >= 1 &&
                          record.moneyBonus <= kLeastBonusOfOldPlayers;
    return {.questType = static_cast<DailyQuestType>(record.questType),
            .descriptionId = record.descId,
            .objectId = record.objId,
            .counterObjective = record.counter,
            .rewardMoney = (isRaised ? kLeastBonusOfOldPlayers : record.moneyBonus) + level * record.money,
            .rewardGold = record.goldBonus + level * record.gold,
            .difficulty = difficulty,
            .questId = record.questId};
}

bool DailyQuestData::checkDailyQuestData(DailyQuestDifficulty table, int index) {
    const ConfigDailyQuest& rows = *ConfigManager::instance()->configDailyQuest().at(engine::Index(table));
    if (index < 0 || index >= rows.count()) return false;
    const DailyQuestRecord& record = *rows.GetQuest(index);
    questType = static_cast<DailyQuestType>(record.questType);
    counterObjective = record.counter;
    questId = record.questId;
    return true;
}

NewQuestData NewQuestData::createDailyQuestData(const NewQuestRecord& record) {
    return {.questType = static_cast<DailyQuestType>(record.questType),
            .descriptionId = record.descId,
            .objectId = record.objId,
            .counterObjective = record.counter,
            .rewardId = record.rewardId,
            .rewardAmount = record.rewardAmount,
            .questId = record.questId};
}

int NewQuestData::CompareTo(const NewQuestData& other) const {
    return engine::Index(questType) - engine::Index(other.questType);
}

}  // namespace Orvale
