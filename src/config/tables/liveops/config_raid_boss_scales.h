#pragma once

#include "config/config_data_table.h"

// In the daily raid, the player reaches a milestone each time his damage equals the boss's health. The boss
// then has full health again, and more than before. The reward depends on the number of milestones.
namespace Orvale {

struct ConfigRaidBossBoxGachaRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int mileStone = 0;  // the first milestone that the row is for
    int boxId = 0;      // a card box
};

// Which card box belongs to which number of milestones. No raid pays these boxes at present. The box that
// players get is described by ConfigRewardScaleRaidBoss below.
class ConfigRaidBossBoxGacha : public VAzaveziru::GConfigDataTable<ConfigRaidBossBoxGachaRecord> {
public:
    ConfigRaidBossBoxGachaRecord* GetConfigByMilestone(int milestone) const;  // null before the first row

private:
    void OnDataLoaded() override { RebuildIndexField("id"); }
};

struct ConfigRaidBossHPScaleRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int mileStone = 0;
    double biasHP = 0;  // multiplies the usual health of every enemy after this milestone
};

// How much stronger the boss and all other enemies of the raid become with each milestone.
class ConfigRaidBossHPScale : public VAzaveziru::GConfigDataTable<ConfigRaidBossHPScaleRecord> {
public:
    ConfigRaidBossHPScaleRecord GetRecordByMileStone(int milestone) const;  // all 0 if there is no row
    double GetBiasHP(int milestone) const;  // also for milestones after the last row

private:
    void OnDataLoaded() override { RebuildIndexField("id"); }
};

struct ConfigRewardScaleRaidBossRecord {
    DESCRIBED_RECORD()
    int id = 0;
    // The player gets `cashBase` once, and cash for each milestone that he has reached. The beginning of the
    // raid is milestone 0. The milestone M pays cashStart * (1 + (M - 1) * cashRatio / 100).
    int cashRatio = 0;
    int cashStart = 0;
    int cashBase = 0;
    // For each rarity of cards, after how many milestones the box has one more card. 3 means one card for
    // every three milestones, 0.5 two cards for each milestone, and 0 no cards.
    float commonRate = 0;
    float uncommonRate = 0;
    float rareRate = 0;
    float legendaryRate = 0;
};

// What a raid pays. The bosses choose a row with their rewardScaleId (config_raidboss.h).
class ConfigRewardScaleRaidBoss : public VAzaveziru::GConfigDataTable<ConfigRewardScaleRaidBossRecord> {
public:
    // All fields are 0 if there is no such row.
    ConfigRewardScaleRaidBossRecord GetRaidBossRewardScaleRewardById(int id) const;

private:
    void OnDataLoaded() override { RebuildIndexField("id"); }
};

}  // namespace Orvale
