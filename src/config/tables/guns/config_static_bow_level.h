#pragma once

#include <string>
#include <string_view>

#include "config/config_data_table.h"

namespace Orvale {

// What the big bow can do once it has been charged to a level.
struct StaticBowLevelRecord {
    DESCRIBED_RECORD()
    int level = 0;
    int shockZombieLimit = 0;  // how many enemies one shock reaches
    float shockZombieRadius = 0;
    float shockZombieDuration = 0;
    float damageMultiplier = 0;
    bool canCharge = false;
    bool instaKill = false;
    bool bonusCharge = false;
    bool controlArrow = false;
};

class ConfigStaticBowLevel : public VAzaveziru::GConfigDataTable<StaticBowLevelRecord> {
public:
    StaticBowLevelRecord* GetConfigByLevel(int id) const { return FindRecordByIndex("level", id); }

private:
    void OnDataLoaded() override { RebuildIndexField("level"); }
};

// In which scenes the camera may fly along with the bow's arrow.
struct StaticBowSceneCameraFollowRecord {
    DESCRIBED_RECORD()
    std::string sceneId;
    int cameraCanFollowArrow = 0;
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
