#pragma once

#include "config/config_data_table.h"

// The short-time event: rewards for finished missions and for places on its leaderboard.
namespace Orvale {

DESCRIBED_ENUM(EventShortTimeRewardType, int, Cash = 0, Gold = 1, Card = 2, Box = 3, HijackTicket = 4,
               RaidBossTicket = 5, LuckySpinnerTicket = 6)

struct ConfigEventShortTimeMilestoneRecord {
    DESCRIBED_RECORD()
    int MissionFinished = 0;
    std::string strRewardType;
    int RewardID = 0;
    int Amount = 0;

    EventShortTimeRewardType RewardType = EventShortTimeRewardType::Cash;
    void ParseData() { RewardType = engine::ParseEnum<EventShortTimeRewardType>(strRewardType); }
};

class ConfigEventShortTimeMilestone
    : public VAzaveziru::GConfigDataTable<ConfigEventShortTimeMilestoneRecord> {
public:
    ConfigEventShortTimeMilestoneRecord* GetConfigById(int id) const;         // by missions finished
    int GetIndexOf(const ConfigEventShortTimeMilestoneRecord* record) const;  // -1 for none of these
    ConfigEventShortTimeMilestoneRecord* GetLastConfig(int offset) const;     // 0 is the last one

private:
    void OnDataLoaded() override;
};

// A bracket of places, from the one after the bracket before to `Top`.
struct ConfigESTLeaderboardRecord {
    DESCRIBED_RECORD()
    int Top = 0;
    std::string strRewardType1;
    int RewardID1 = 0;
    int AmountReward1 = 0;
    std::string strRewardType2;
    int RewardID2 = 0;
    int AmountReward2 = 0;
    std::string strRewardType3;
    int RewardID3 = 0;
    int AmountReward3 = 0;

    EventShortTimeRewardType RewardType1 = EventShortTimeRewardType::Cash;
    EventShortTimeRewardType RewardType2 = EventShortTimeRewardType::Cash;
    EventShortTimeRewardType RewardType3 = EventShortTimeRewardType::Cash;
    void ParseData();
};

class ConfigESTLeaderboard : public VAzaveziru::GConfigDataTable<ConfigESTLeaderboardRecord> {
public:
    ConfigESTLeaderboardRecord* GetConfigAtRank(int rank) const;
    std::vector<int> GetListRankMarks() const;
    std::vector<ConfigESTLeaderboardRecord*> GetConfigOutsideTop10() const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
