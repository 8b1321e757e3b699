#pragma once

#include "game/records/daily_quest_data.h"
#include "terms/quest_type.h"

namespace Orvale {

struct BattlePassQuestRecord;

// A weekly quest of the older battle pass.
struct BattlePassQuestData {
    int questId = 0, week = 0;
    QuestType questType = QuestType::Payment;
    int descriptionId = 0, objectId = 0, objectNameId = 0;
    int counterObjective = 0, curCounter = 0;
    int rewardId = 0, rewardAmount = 0;
    DailyQuestStatus status = DailyQuestStatus::NEW;
    int skipQuestCard = 0;  // how many it takes to skip it

    static BattlePassQuestData CreateBattlePassQuestData(const BattlePassQuestRecord& record, int counter,
                                                         DailyQuestStatus status);
    bool PriorityThan(const BattlePassQuestData& other) const;  // it is shown before the other
    int CompareTo(const BattlePassQuestData& other) const;
};

}  // namespace Orvale
