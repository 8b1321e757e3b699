/*
 * Joins a quest's config record with the player's counter and status, and orders quests either by
 * status and progress or by type.
 */
#include "unused/meta/quests/battle_pass_quest_data.h"

#include "config/tables/progress/config_quest_new.h"

namespace Orvale {

BattlePassQuestData BattlePassQuestData::CreateBattlePassQuestData(const BattlePassQuestRecord& record,
                                                                   int counter, DailyQuestStatus status) {
    return {.questId = record.id,
            .week = record.week,
            .questType = static_cast<QuestType>(record.questType),
            .descriptionId = record.descId,
            .objectId = record.objId,
            .objectNameId = record.objName,
            .counterObjective = record.counter,
            .curCounter = counter,
            .rewardId = record.rewardId,
            .rewardAmount = record.rewardAmount,
            .status = status,
            .skipQuestCard = record.skipQuestCard};
}

bool BattlePassQuestData::PriorityThan(const BattlePassQuestData& other) const {
    using enum DailyQuestStatus;
    // Divides as floats, since 3 of 4 would be 0 in whole numbers.
    const auto share = [](const BattlePassQuestData& quest) {
        return static_cast<float>(quest.curCounter) / static_cast<float>(quest.counterObjective);
    };
    // New quests come before claimed ones, and among themselves the larger share leads: 3 of 4
    // (0.75) goes before 5 of 10 (0.5). A done quest goes before any that is not done, while two
    // done ones have no order between them.
    if (status == NEW) return other.status == CLAIMED || (other.status == NEW && share(*this) > share(other));
    return status == DONE && other.status != DONE;
}

// Quests of one type compare as 0, whatever their progress.
int BattlePassQuestData::CompareTo(const BattlePassQuestData& other) const {
    return engine::Index(questType) - engine::Index(other.questType);
}

}  // namespace Orvale
