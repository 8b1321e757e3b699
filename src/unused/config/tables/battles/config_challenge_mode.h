/*
 * Declares four tables and the records that make up their rows. The records are plain described
 * fields, and each table class adds its own searches over them. Searches for a single row return a
 * pointer, which callers have to test for null, for instance when a gun has no other challenge to
 * draw. The two pay methods turn such a null into 0.
 */
#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// A declaration is enough here, as BattleConfig is only used by pointer and reference.
struct BattleConfig;

// Challenges for single guns, and what they pay. No files come with these tables.

struct ConfigChallengeModeRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::uint16_t gunid = 0;
    int battleid = 0;
    std::uint16_t challengeid = 0;
    // One column for each of four difficulties; 8 bits hold at most 255.
    std::uint8_t star_easy = 0, star_normal = 0, star_hard = 0, star_nightmare = 0;
    std::uint8_t reward_easy = 0, reward_normal = 0, reward_hard = 0, reward_nightmare = 0;
    // Wider than the stars and rewards, with room up to 65535.
    std::uint16_t healthbias_easy = 0, healthbias_normal = 0, healthbias_hard = 0, healthbias_nightmare = 0;
};

class ConfigChallengeMode : public VAzaveziru::GConfigDataTable<ConfigChallengeModeRecord> {
public:
    ConfigChallengeModeRecord* GetConfigByID(int ID) const;
    std::vector<int> GetListChallengeByGunId(int gunid) const;
    // Never returns the challenge notuse; null if the gun has no other.
    ConfigChallengeModeRecord* RandomChallengeMission(int gunid, int notuse) const;

    // The challenge after or before one of a gun, round and round. -1 when the gun has none, 0 when it has
    // one.
    int GetNextChallengeMission(int gunid, int challengeid) const;
    int GetPreChallengeMission(int gunid, int challengeid) const;

private:
    // Builds the index that GetConfigByID reads.
    void OnDataLoaded() override;
    // Step may go back by at most the number of challenges, or the index can turn negative.
    int Neighbour(int gunid, int challengeid, int step) const;
};

struct ConfigCashRewardV2Record {
    DESCRIBED_RECORD()
    int ID = 0;  // the gun
    std::string PicName;
    // This column and the next four pay for the difficulties from Easy to RIP.
    std::int64_t EzReward = 0;
    std::int64_t MediumReward = 0;
    std::int64_t HardReward = 0;
    std::int64_t HellReward = 0;
    std::int64_t RipReward = 0;
    // Paid in place of the five above when the battle's bossID isn't 0.
    std::int64_t BossReward = 0;
    int GracePeriod = 0;

    // The same amount as for an easy mission, with no regard to difficulty or boss.
    std::int64_t BonusReward() const { return EzReward; }
};

class ConfigChallengeModeV2 : public VAzaveziru::GConfigDataTable<ConfigCashRewardV2Record> {
public:
    // Gives the base a table name that differs from the class name; the other three tables pass
    // none.
    ConfigChallengeModeV2() : GConfigDataTable("ConfigCashRewardV2") {}

    ConfigCashRewardV2Record* GetConfigCashRewardV2ByID(int id) const;
    std::int64_t GetRewardByGun(const BattleConfig* battleConfig) const;  // with the stronger equipped gun
    // Here id is the gun and dif a BattleDifficulty as a number. A gun without a row pays 0.
    std::int64_t GetRewardByGun(const BattleConfig& battleConfig, int id, int dif) const;

private:
    void OnDataLoaded() override;
};

struct ConfigChallengeModeV2GracePeriodRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    // Together with PeriodOrder this is what the lookup below compares.
    int PeriodName = 0;
    int PeriodOrder = 0;
    float ReducePercentage = 0;
};

class ConfigChallengeModeV2GracePeriod
    : public VAzaveziru::GConfigDataTable<ConfigChallengeModeV2GracePeriodRecord> {
public:
    ConfigChallengeModeV2GracePeriodRecord* GetConfigChallengeModeV2GracePeriodByID(int periodName,
                                                                                    int order) const;

private:
    void OnDataLoaded() override;
};

struct ChallengeRewardRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int numMissionRequest = 0;
    int cash = 0;
    int redDiamond = 0;
    int gold = 0;
    int grenade = 0;
    int aidkit = 0;
    int noReload = 0;
    int infiBullet = 0;
    int damageBoost = 0;
    int firerateBoost = 0;
    int critBoost = 0;
};

class ConfigChallengeReward : public VAzaveziru::GConfigDataTable<ChallengeRewardRecord> {
public:
    ChallengeRewardRecord* GetRewardId(int id) const;  // ids beyond the rows get the last one's

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
