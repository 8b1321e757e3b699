#pragma once

#include "config/config_data_table.h"

// Boxes and health grow with the number of raid bosses that a player has beaten; rewards depend on the boss.
namespace Orvale {

struct ConfigRaidBossBoxGachaRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int mileStone = 0;
    int boxId = 0;
};

class ConfigRaidBossBoxGacha : public VAzaveziru::GConfigDataTable<ConfigRaidBossBoxGachaRecord> {
public:
    ConfigRaidBossBoxGachaRecord* GetConfigByMilestone(int milestone) const;

private:
    void OnDataLoaded() override { RebuildIndexField("id"); }
};

struct ConfigRaidBossHPScaleRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int mileStone = 0;
    double biasHP = 0;
};

class ConfigRaidBossHPScale : public VAzaveziru::GConfigDataTable<ConfigRaidBossHPScaleRecord> {
public:
    ConfigRaidBossHPScaleRecord GetRecordByMileStone(int milestone) const;  // empty without one
    double GetBiasHP(int milestone) const;  // without one it grows on from the last one

private:
    void OnDataLoaded() override { RebuildIndexField("id"); }
};

struct ConfigRewardScaleRaidBossRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int cashRatio = 0;
    int cashStart = 0;
    int cashBase = 0;
    float commonRate = 0;  // of cards
    float uncommonRate = 0;
    float rareRate = 0;
    float legendaryRate = 0;
};

class ConfigRewardScaleRaidBoss : public VAzaveziru::GConfigDataTable<ConfigRewardScaleRaidBossRecord> {
public:
    ConfigRewardScaleRaidBossRecord GetRaidBossRewardScaleRewardById(int id) const;  // empty without one

private:
    void OnDataLoaded() override { RebuildIndexField("id"); }
};

}  // namespace Orvale
