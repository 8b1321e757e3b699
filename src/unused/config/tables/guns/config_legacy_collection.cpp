/*
 * Gathers the four reward columns of a collection into a list on loading, and tells how many
 * quests the passed missions have earned.
 */
#include "unused/config/tables/guns/config_legacy_collection.h"

namespace Orvale {

DESCRIBE(LegacyCollectionRecord, id, name, iconname, idname, reward1, reward2, reward3, reward4)
DESCRIBE(LegacyCollectionQuestRecord, id, count, rewardid, rewardamount)

void ConfigLegacyCollection::OnDataLoaded() {
    // The list is a copy made once, so later changes to reward1 to reward4 don't reach it.
    for (LegacyCollectionRecord* row : records)
        row->rewards = {row->reward1, row->reward2, row->reward3, row->reward4};
}

LegacyCollectionRecord* ConfigLegacyCollection::GetConfigByID(int id) const {
    return FindFirst([&](const auto& row) { return row.id == id; });
}

LegacyCollectionQuestRecord* ConfigLegacyCollectionQuest::GetConfigByID(int id) const {
    return FindFirst([&](const auto& row) { return row.id == id; });
}

int ConfigLegacyCollectionQuest::NumOfQuestPassed(int missionsPassed) const {
    // Relies on the order by count: with counts 5, 10 and 20, 12 missions passed give the id of
    // the row with 10.
    const auto* row = FindLast([&](const auto& row) { return row.count <= missionsPassed; });
    return row ? row->id : 0;
}

}  // namespace Orvale
