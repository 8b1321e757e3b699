#pragma once

#include <string>

#include "engine/core/describe.h"

namespace Orvale {

// Parts of the events for analytics. An event contains such a record as JSON, so the fields have the names
// that analytics knows. BattleReport::Collect (in battle/battle_report.cpp) fills the records about a battle.

struct MissionInfoTracking {
    DESCRIBED_RECORD()
    int af_mission_id = 0;
    std::string af_mission_type;  // see AppsflyerEventTracking::MissionTypeText
    int zombie_kill = 0, headshot_count = 0;
    std::string headshot_rate, accuracy;  // per cent
    std::string duration;                 // seconds
    std::string battleDiff;               // the difficulty
};

// A battle against a raid boss.
struct BossInfoTracking {
    DESCRIBED_RECORD()
    int bossId = 0;
    std::string af_mission_type;
    int zombie_kill = 0, headshot_count = 0;
    std::string headshot_rate, accuracy, duration;
    // The damage in the player's best battle against this boss, and in this battle.
    double highestDamage = 0, totalDamage = 0;
    int mileStone = 0;  // how many milestones of damage the player has reached in this battle
};

struct UserInfoTracking {
    DESCRIBED_RECORD()
    // Outside of a battle the player has no health, so both values are 0.
    static UserInfoTracking Now(double health = 0, double healthLeft = 0);

    int current_gun_level = 0;
    double current_power_level = 0;
    double player_hp_total = 0, player_hp_remain = 0;
    std::string af_boost_stat;  // the active boosters and their effects
    int current_rank_level = 0;
};

// The parts of which the player's power consists. The first two are amounts, and all others are shares such
// as "12.50%".
struct PowerInfoTracking {
    DESCRIBED_RECORD()
    static PowerInfoTracking Now();

    std::string af_base_power, af_rank_bonus, af_gun_bonus, af_skin_bonus, af_collection_bonus, af_card_bonus;
    // Not about cards: the share of damage that an active damage booster adds. Empty without a booster.
    std::string af_card_power_effect;
};

// The two equipped guns. "total_dmg" is the damage that a gun has dealt in this battle, and "dmg" the damage
// of the gun's level. Ids and skins are -1 if the player has no gun in this slot.
struct GunInfoTracking {
    DESCRIBED_RECORD()
    static GunInfoTracking Now();
    int gun1_id = -1;
    double gun1_total_dmg = 0, gun1_dmg = 0;
    int gun1_skin = -1, gun2_id = -1;
    double gun2_total_dmg = 0, gun2_dmg = 0;
    int gun2_skin = -1;
};

struct FPSInfoTracking {
    DESCRIBED_RECORD()
    // `fps_drop_count` is how often five frames in a row were slow (30 frames a second or fewer).
    int fps_min = 0, fps_max = 0, fps_average = 0, fps_drop_count = 0;
};

struct ZombieInfoTracking {
    DESCRIBED_RECORD()
    int zombie_total = 0, zombie_remain = 0;
    double zombie_hp_total = 0, zombie_hp_remain = 0;
};

// A collection of gun skins that the player has completed. Bonuses are shares of his power (0.05 is 5 %), and
// "activated_combo" is the number of his completed collections.
struct SkinCollectionTracking {
    DESCRIBED_RECORD()
    std::string af_collection_set_name, af_collection_set_skin, af_collection_set_bonus;
    std::string af_collection_total_bonus, af_collection_activated_combo;
};

struct FeatureUnlockTracking {
    DESCRIBED_RECORD()
    std::string featureName;
    int isUnlock = 0;  // 1 if the player has unlocked the feature
};

// An enemy who can't move on.
struct ZombieStuckInfoTracking {
    DESCRIBED_RECORD()
    struct Point {
        DESCRIBED_RECORD()
        float x = 0, y = 0, z = 0;
    };
    int IdZombie = 0, ZombieSpawnPoint = 0;  // the enemy's id in the table, and the spawn point's number
    Point CurPosition;
};

// Everything that events tell about the battle that runs.
struct BattleReport {
    static BattleReport Collect();

    MissionInfoTracking mission;
    BossInfoTracking boss;
    UserInfoTracking user;
    GunInfoTracking guns;
    FPSInfoTracking fps;
    ZombieInfoTracking zombies;
    std::string cards = "[]";  // the player's cards, as JSON
    double loadingSeconds = 0;
    int changeGunCount = 0;  // how often the player has changed his gun
};

}  // namespace Orvale
