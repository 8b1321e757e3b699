#pragma once

#include <string>

#include "engine/core/describe.h"

namespace Orvale {

// What the reports of a battle say. The field names are those that the analytics service knows.
struct MissionInfoTracking {
    DESCRIBED_RECORD()
    int af_mission_id = 0;
    std::string af_mission_type;
    int zombie_kill = 0, headshot_count = 0;
    std::string headshot_rate, accuracy, duration, battleDiff;
};

struct BossInfoTracking {
    DESCRIBED_RECORD()
    int bossId = 0;
    std::string af_mission_type;
    int zombie_kill = 0, headshot_count = 0;
    std::string headshot_rate, accuracy, duration;
    double highestDamage = 0, totalDamage = 0;
    int mileStone = 0;
};

struct UserInfoTracking {
    DESCRIBED_RECORD()
    static UserInfoTracking Now(double health = 0, double healthLeft = 0);

    int current_gun_level = 0;
    double current_power_level = 0, player_hp_total = 0, player_hp_remain = 0;
    std::string af_boost_stat;
    int current_rank_level = 0;
};

// What the player's power is made of.
struct PowerInfoTracking {
    DESCRIBED_RECORD()
    static PowerInfoTracking Now();

    std::string af_base_power, af_rank_bonus, af_gun_bonus, af_skin_bonus, af_collection_bonus, af_card_bonus;
    std::string af_card_power_effect;  // of the damage booster; empty without one
};

struct GunInfoTracking {
    DESCRIBED_RECORD()
    static GunInfoTracking Now();  // of the equipped guns
    int gun1_id = -1;
    double gun1_total_dmg = 0, gun1_dmg = 0;
    int gun1_skin = -1, gun2_id = -1;
    double gun2_total_dmg = 0, gun2_dmg = 0;
    int gun2_skin = -1;
};

struct FPSInfoTracking {
    DESCRIBED_RECORD()
    int fps_min = 0, fps_max = 0, fps_average = 0, fps_drop_count = 0;
};

struct ZombieInfoTracking {
    DESCRIBED_RECORD()
    int zombie_total = 0, zombie_remain = 0;
    double zombie_hp_total = 0, zombie_hp_remain = 0;
};

struct SkinCollectionTracking {
    DESCRIBED_RECORD()
    std::string af_collection_set_name, af_collection_set_skin, af_collection_set_bonus;
    std::string af_collection_total_bonus, af_collection_activated_combo;
};

struct FeatureUnlockTracking {
    DESCRIBED_RECORD()
    std::string featureName;
    int isUnlock = 0;
};

struct ZombieStuckInfoTracking {
    DESCRIBED_RECORD()
    struct Point {
        DESCRIBED_RECORD()
        float x = 0, y = 0, z = 0;
    };
    int IdZombie = 0, ZombieSpawnPoint = 0;
    Point CurPosition;
};

// All of them, for the battle as it stands.
struct BattleReport {
    static BattleReport Collect();

    MissionInfoTracking mission;
    BossInfoTracking boss;
    UserInfoTracking user;
    GunInfoTracking guns;
    FPSInfoTracking fps;
    ZombieInfoTracking zombies;
    std::string cards = "[]";  // JSON
    double loadingSeconds = 0;
    int changeGunCount = 0;
};

}  // namespace Orvale
