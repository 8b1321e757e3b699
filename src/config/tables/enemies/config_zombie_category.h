#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "config/config_data_table.h"
#include "terms/zombie_model.h"

namespace Orvale {

// An enemy of the player's collection: a kind at a level of ConfigZombie.
struct ConfigZombieCategoryRecord {
    DESCRIBED_RECORD()
    Orvale::ZombieModel ZombieModel = Orvale::ZombieModel::None;
    int Level = 0;
    int BattleUnlock = 0;  // the mission that brings it into the collection
    int BossSkill = 0;     // text of what a boss can do; 0 for plain enemies
    bool InEvent = false;  // the mission is one of the short-time event
    int Description = 0;   // text
    std::string strImageRectTransform;
    int rewardGold = 0;  // paid once

    std::array<float, 4> ImageRectTransform = {};  // of its picture in the list: x, y, width, height

    void ParseData();
};

class ConfigZombieCategory : public VAzaveziru::GConfigDataTable<ConfigZombieCategoryRecord> {
public:
    std::vector<ConfigZombieCategoryRecord*> GetListUnlockedZombie() const;

private:
    void OnDataLoaded() override { ParseRecords(); }
};

// What the collection rates enemies by.
DESCRIBED_ENUM(ZombieCategoryStats, int, Toughness = 0, Damage = 1, Speed = 2)

// The word for a value from a threshold on: "slow", "fast".
struct ConfigZombieCategoryStatsRecord {
    DESCRIBED_RECORD()
    ZombieCategoryStats Stat = ZombieCategoryStats::Toughness;
    float Threshold = 0;
    int StatValue = 0;  // text
};

class ConfigZombieCategoryStats : public VAzaveziru::GConfigDataTable<ConfigZombieCategoryStatsRecord> {
public:
    std::optional<std::string> GetStatValue(ZombieCategoryStats stat, float value) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
