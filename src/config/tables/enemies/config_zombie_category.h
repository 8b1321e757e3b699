#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "config/config_data_table.h"
#include "terms/zombie_model.h"

namespace Orvale {

// One entry of the bestiary, which describes the enemies to the player. `ZombieModel` and `Level` name the
// enemy's row in ConfigZombie.
struct ConfigZombieCategoryRecord {
    DESCRIBED_RECORD()
    Orvale::ZombieModel ZombieModel = Orvale::ZombieModel::None;
    int Level = 0;
    int BattleUnlock = 0;  // the mission that unlocks the entry when the player wins it
    int BossSkill = 0;     // id of the text that tells what a boss can do; 0 for all other enemies
    // Whether `BattleUnlock` is a mission of the Outbreak (an event), and not of the campaign.
    bool InEvent = false;
    int Description = 0;                // text id
    std::string strImageRectTransform;  // four numbers joined by ";"
    int rewardGold = 0;                 // the gold that the player can claim once for the unlocked entry

    // Where the list shows the enemy's picture: x, y, width and height, from strImageRectTransform.
    std::array<float, 4> ImageRectTransform = {};

    void ParseData();
};

class ConfigZombieCategory : public VAzaveziru::GConfigDataTable<ConfigZombieCategoryRecord> {
public:
    std::vector<ConfigZombieCategoryRecord*> GetListUnlockedZombie() const;  // the player's unlocked entries

private:
    void OnDataLoaded() override { ParseRecords(); }
};

// The values that the bestiary describes in a word.
DESCRIBED_ENUM(ZombieCategoryStats, int, Toughness = 0, Damage = 1, Speed = 2)

// A word for a range of values, such as "fast" for a speed.
struct ConfigZombieCategoryStatsRecord {
    DESCRIBED_RECORD()
    ZombieCategoryStats Stat = ZombieCategoryStats::Toughness;
    float Threshold = 0;  // the lowest value for which the word is used, until the next row's threshold
    int StatValue = 0;    // text id of the word
};

class ConfigZombieCategoryStats : public VAzaveziru::GConfigDataTable<ConfigZombieCategoryStatsRecord> {
public:
    // The word for this value in the player's language; none if the value is below all thresholds.
    std::optional<std::string> GetStatValue(ZombieCategoryStats stat, float value) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
