#include "config/tables/progress/config_quest.h"

#include <algorithm>

#include "config/grown_amount.h"
#include "config/row_beyond.h"
#include "engine/core/error.h"

namespace Orvale {

DESCRIBE(QuestRecord, questId, (descId, "0"), questType, _counter, (idObject, "-1"), (idObjectName, "0"),
         (conditionObjId, "-1"), (skull, "1"), (loop, "0"), (maxObjCounter, "-1"), (idBoost, "0"), iconBoost,
         (numBoost, "0"), battleSkip)
DESCRIBE(QuestMissionRecord, missionId, numberOfSkull, totalReward)
DESCRIBE(QuestTypeRecord, questType, typeName, desc, questHintIDString)
CONFIG_TABLE(ConfigQuest)
CONFIG_TABLE(ConfigQuestMission)
CONFIG_TABLE(ConfigQuestType)

void ConfigQuestMission::OnDataLoaded() {
    configLoop = TakeLoopRow(records, &QuestMissionRecord::missionId);
    RebuildIndexField("missionId");
    if (!isEmpty() && !FindRecordByIndex("missionId", count())) throw engine::Error("missions are missing");
    dicConfigLoop.clear();
}

QuestMissionRecord* ConfigQuestMission::GetMissionRecord(int missionId) {
    if (QuestMissionRecord* written = FindRecordByIndex("missionId", missionId)) return written;
    const QuestMissionRecord* last = FindRecordByIndex("missionId", count());
    return RowBeyond(dicConfigLoop, last, missionId, [&](QuestMissionRecord& next) {
        next.missionId = missionId;
        if (!configLoop) return;
        const std::int64_t beyond = std::int64_t{missionId} - count();
        const int skulls = GrownAmount(next.numberOfSkull, configLoop->numberOfSkull, beyond);
        next.numberOfSkull = static_cast<std::uint8_t>(std::min(skulls, 255));
        next.totalReward = GrownAmount(next.totalReward, configLoop->totalReward, beyond);
    });
}

}  // namespace Orvale
