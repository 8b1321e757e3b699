#pragma once

#include <string>
#include <string_view>

#include "config/config_data_table.h"

namespace Orvale {

// What the gun StaticBow can do at a level. All players have the gun at the highest level, 5, which is the
// only row of the table. The arrow sticks in whatever it hits, and gives electric shocks to enemies near it.
struct StaticBowLevelRecord {
    DESCRIBED_RECORD()
    int level = 0;
    int shockZombieLimit = 0;       // how many enemies one shock reaches; -1 for all
    float shockZombieRadius = 0;    // metres
    float shockZombieDuration = 0;  // seconds for which the arrow gives shocks
    float damageMultiplier = 0;     // a factor for the damage of each shot
    bool canCharge = false;         // whether the player can charge the bow for a stronger shot
    // Whether the arrow of a fully charged bow kills all enemies but bosses, and takes their bodies along.
    bool instaKill = false;
    bool bonusCharge = false;   // whether these kills give the bow energy for its next shot
    bool controlArrow = false;  // whether the player steers the arrow of a fully charged bow
};

class ConfigStaticBowLevel : public VAzaveziru::GConfigDataTable<StaticBowLevelRecord> {
public:
    StaticBowLevelRecord* GetConfigByLevel(int id) const { return FindRecordByIndex("level", id); }

private:
    void OnDataLoaded() override { RebuildIndexField("level"); }
};

// Whether the camera may fly along with the bow's arrow in a scene. In a scene without a row, it may not.
struct StaticBowSceneCameraFollowRecord {
    DESCRIBED_RECORD()
    std::string sceneId;
    int cameraCanFollowArrow = 0;  // 1: the camera may follow
};

class ConfigStaticBowSceneCameraFollow
    : public VAzaveziru::GConfigDataTable<StaticBowSceneCameraFollowRecord> {
public:
    StaticBowSceneCameraFollowRecord* GetConfigBySceneId(std::string_view sceneId) const {
        return FindRecordByIndex("sceneId", sceneId);
    }

private:
    void OnDataLoaded() override { RebuildIndexField("sceneId"); }
};

}  // namespace Orvale
