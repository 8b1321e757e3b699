#pragma once

#include "config/config_data_table.h"

// The rewards of the Outbreak, an event that the code also calls "short-time event" or "EST". Players get
// them for milestones, and for their places on the leaderboard.
namespace Orvale {

DESCRIBED_ENUM(EventShortTimeRewardType, int, Cash = 0, Gold = 1, Card = 2, Box = 3, HijackTicket = 4,
               RaidBossTicket = 5, LuckySpinnerTicket = 6)

// A reward for reaching a milestone.
struct ConfigEventShortTimeMilestoneRecord {
    DESCRIBED_RECORD()
    // How far the player must get. Depending on the form of the Outbreak, this is a battle that he wins, a
    // number of bosses whom he beats, or a number of tokens.
    int MissionFinished = 0;
    std::string strRewardType;  // the name of an EventShortTimeRewardType
    int RewardID = 0;           // the rarity of cards, or a BoxType; 0 for other rewards
    int Amount = 0;

    EventShortTimeRewardType RewardType = EventShortTimeRewardType::Cash;
    void ParseData() { RewardType = engine::ParseEnum<EventShortTimeRewardType>(strRewardType); }
};

class ConfigEventShortTimeMilestone
    : public VAzaveziru::GConfigDataTable<ConfigEventShortTimeMilestoneRecord> {
public:
    ConfigEventShortTimeMilestoneRecord* GetConfigById(int id) const;  // by `MissionFinished`
    // The position of a row in the table; -1 if the row is not from this table.
    int GetIndexOf(const ConfigEventShortTimeMilestoneRecord* record) const;
    // The row that is `offset` rows before the last one.
    ConfigEventShortTimeMilestoneRecord* GetLastConfig(int offset) const;

private:
    void OnDataLoaded() override;
};

// Three rewards for a range of places. A range begins after the `Top` of the row before.
struct ConfigESTLeaderboardRecord {
    DESCRIBED_RECORD()
    int Top = 0;                 // the last place of the range
    std::string strRewardType1;  // means the same as in the table of milestones, like the next columns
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
    ConfigESTLeaderboardRecord* GetConfigAtRank(int rank) const;  // null for places beyond the last range
    std::vector<int> GetListRankMarks() const;                    // the last place of each range
    std::vector<ConfigESTLeaderboardRecord*> GetConfigOutsideTop10() const;  // ranges that end after place 10

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
