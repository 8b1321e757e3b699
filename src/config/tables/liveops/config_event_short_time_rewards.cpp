/*
 * Looks up what the Outbreak pays for milestones and for places on the leaderboard. Loading either
 * table indexes its key column and converts the names of rewards to enum values. Milestones are
 * found by their exact value or by their position, places by the range that contains them, so both
 * tables depend on the order of their rows.
 */
#include "config/tables/liveops/config_event_short_time_rewards.h"

#include <algorithm>

#include "engine/core/error.h"

namespace Orvale {

DESCRIBE(ConfigEventShortTimeMilestoneRecord, MissionFinished, strRewardType, RewardID, Amount)
DESCRIBE(ConfigESTLeaderboardRecord, Top, strRewardType1, RewardID1, AmountReward1, strRewardType2, RewardID2,
         AmountReward2, strRewardType3, RewardID3, AmountReward3)
CONFIG_TABLE(ConfigEventShortTimeMilestone)
CONFIG_TABLE(ConfigESTLeaderboard)

void ConfigEventShortTimeMilestone::OnDataLoaded() {
    RebuildIndexField("MissionFinished");
    ParseRecords();
}

ConfigEventShortTimeMilestoneRecord* ConfigEventShortTimeMilestone::GetConfigById(int id) const {
    return FindRecordByIndex("MissionFinished", id);
}

int ConfigEventShortTimeMilestone::GetIndexOf(const ConfigEventShortTimeMilestoneRecord* record) const {
    // This compares pointers, not contents, so a copy of a row gives -1.
    const auto found = std::ranges::find(records, record);
    return found == records.end() ? -1 : static_cast<int>(found - records.begin());
}

ConfigEventShortTimeMilestoneRecord* ConfigEventShortTimeMilestone::GetLastConfig(int offset) const {
    // An empty table fails here for every offset, since even 0 is not below its count.
    if (offset < 0 || offset >= count()) throw engine::Error(GetName() + " has no such milestone");
    // With five rows, offset 0 gives records[4] and offset 4 gives records[0].
    return records[count() - 1 - offset];
}

void ConfigESTLeaderboardRecord::ParseData() {
    RewardType1 = engine::ParseEnum<EventShortTimeRewardType>(strRewardType1);
    RewardType2 = engine::ParseEnum<EventShortTimeRewardType>(strRewardType2);
    RewardType3 = engine::ParseEnum<EventShortTimeRewardType>(strRewardType3);
}

void ConfigESTLeaderboard::OnDataLoaded() {
    RebuildIndexField("Top");
    ParseRecords();
}

// The ranges ascend, so the first one that ends at this place or later contains the place.
ConfigESTLeaderboardRecord* ConfigESTLeaderboard::GetConfigAtRank(int rank) const {
    // With the Tops 1, 3 and 10, place 2 gives the row with Top 3, and place 11 gives null.
    return FindFirst([&](const auto& bracket) { return bracket.Top >= rank; });
}

std::vector<int> ConfigESTLeaderboard::GetListRankMarks() const {
    std::vector<int> marks;
    for (const auto* bracket : records) marks.push_back(bracket->Top);
    return marks;
}

std::vector<ConfigESTLeaderboardRecord*> ConfigESTLeaderboard::GetConfigOutsideTop10() const {
    // Only the end of a range counts. If Top 20 follows Top 5, the row covers places 6 to 20 and
    // is included.
    return FindAll([](const auto& bracket) { return bracket.Top > 10; });
}

}  // namespace Orvale
