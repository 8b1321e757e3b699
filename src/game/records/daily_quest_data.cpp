#include "game/records/daily_quest_data.h"

#include "config/config_manager.h"
#include "config/tables/progress/config_daily_quest.h"
#include "config/tables/progress/config_quest_new.h"
#include "game/user_data.h"

namespace Orvale {

namespace {

// Version 8 made the cash bonus of quests smaller. Players who started with an older version still get at
// least 5,000.
constexpr int kFirstVersionWithSmallBonus = 8, kLeastBonusOfOldPlayers = 5000;

const DailyQuestRecord* DailyQuestRow(DailyQuestDifficulty table, int index) {
    const ConfigDailyQuest& rows = *ConfigManager::instance()->configDailyQuest().at(engine::Index(table));
    return index >= 0 && index < rows.count() ? rows.GetQuest(index) : nullptr;
}

}  // namespace

DailyQuestData DailyQuestData::createDailyQuestData(const DataNetworkTransfer::UserData& user,
                                                    DailyQuestDifficulty difficulty,
                                                    const DailyQuestRecord& record) {
    const int level = record.useRank ? user.level : 1;  // some rewards grow with the player's level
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

std::optional<DailyQuestData> DailyQuestData::createDailyQuestData(const DataNetworkTransfer::UserData& user,
                                                                   DailyQuestDifficulty table, int index) {
    const DailyQuestRecord* record = DailyQuestRow(table, index);
    if (!record) return {};
    return createDailyQuestData(user, table, *record);
}

bool DailyQuestData::checkDailyQuestData(DailyQuestDifficulty table, int index) {
    const DailyQuestRecord* record = DailyQuestRow(table, index);
    if (!record) return false;
    questType = static_cast<DailyQuestType>(record->questType);
    counterObjective = record->counter;
    questId = record->questId;
    return true;
}

int DailyQuestData::CompareTo(const DailyQuestData& other) const { return rewardGold - other.rewardGold; }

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
