#include "config/tables/config_quest.h"

#include <algorithm>
#include <limits>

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
    configLoop = FindFirst([](const auto& row) { return row.missionId == 0; });
    if (configLoop) records.erase(std::ranges::find(records, configLoop));
    RebuildIndexField("missionId");
    if (!isEmpty() && !FindRecordByIndex("missionId", count())) throw engine::Error("missions are missing");
    dicConfigLoop.clear();
}

QuestMissionRecord* ConfigQuestMission::GetMissionRecord(int missionId) {
    if (QuestMissionRecord* written = FindRecordByIndex("missionId", missionId)) return written;
    const auto [computed, isNew] = dicConfigLoop.try_emplace(missionId);
    if (!isNew) return &computed->second;

    QuestMissionRecord& next = computed->second = *FindRecordByIndex("missionId", count());
    next.missionId = missionId;
    if (configLoop) {
        const std::int64_t beyond = std::int64_t{missionId} - count();
        const std::int64_t skulls = next.numberOfSkull + beyond * configLoop->numberOfSkull;
        const std::int64_t reward = next.totalReward + beyond * configLoop->totalReward;
        next.numberOfSkull = static_cast<std::uint8_t>(std::min<std::int64_t>(skulls, 255));
        next.totalReward = static_cast<int>(std::min<std::int64_t>(reward, std::numeric_limits<int>::max()));
    }
    return &next;
}

}  // namespace Orvale
