#include "config/tables/progress/config_quest.h"

#include <algorithm>

#include "config/grown_amount.h"
#include "config/row_beyond.h"
#include "engine/core/error.h"

namespace Orvale {

// In a pair such as (skull, "1"), the text is the value of an empty cell.
DESCRIBE(QuestRecord, questId, (descId, "0"), questType, _counter, (idObject, "-1"), (idObjectName, "0"),
         (conditionObjId, "-1"), (skull, "1"), (loop, "0"), (maxObjCounter, "-1"), (idBoost, "0"), iconBoost,
         (numBoost, "0"), battleSkip)
DESCRIBE(QuestMissionRecord, missionId, numberOfSkull, totalReward)
DESCRIBE(QuestTypeRecord, questType, typeName, desc, questHintIDString)
CONFIG_TABLE(ConfigQuest)
CONFIG_TABLE(ConfigQuestMission)
CONFIG_TABLE(ConfigQuestType)

// The ids run from 1 without gaps. So after the row of 0 is taken out, the number of rows is the last id.
void ConfigQuestMission::OnDataLoaded() {
    configLoop = TakeLoopRow(records, &QuestMissionRecord::missionId);
    RebuildIndexField("missionId");
    const bool hasGap = !isEmpty() && !FindRecordByIndex("missionId", count());
    if (hasGap) throw engine::Error("missions are missing");
    dicConfigLoop.clear();
}

// After the last row, the skulls and the cash grow by the values in the row of 0.
QuestMissionRecord* ConfigQuestMission::GetMissionRecord(int missionId) {
    if (QuestMissionRecord* written = FindRecordByIndex("missionId", missionId)) return written;
    const QuestMissionRecord* last = FindRecordByIndex("missionId", count());
    // RowBeyond copies the last row, lets the lambda change the copy, and keeps the new row for later calls.
    // GrownAmount adds its second argument once for each level after the last row.
    return RowBeyond(dicConfigLoop, last, missionId, [&](QuestMissionRecord& next) {
        next.missionId = missionId;
        if (!configLoop) return;
        constexpr int kMostInField = 255;  // `numberOfSkull` has 8 bits
        const std::int64_t missionsAfterLast = std::int64_t{missionId} - count();
        const int skulls = GrownAmount(next.numberOfSkull, configLoop->numberOfSkull, missionsAfterLast);
        next.numberOfSkull = static_cast<std::uint8_t>(std::min(skulls, kMostInField));
        next.totalReward = GrownAmount(next.totalReward, configLoop->totalReward, missionsAfterLast);
    });
}

}  // namespace Orvale
