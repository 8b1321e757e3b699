#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "config/config_data_table.h"
#include "terms/scene_id.h"

// The bosses of the daily raid: where and how long the player fights them, and how screens show them.
namespace Orvale {

// One raid. Every day, the next row of the table becomes the daily raid.
struct RaidbossRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int sceneId = 0;                    // a SceneID
    int battleId = 0;                   // a row of the raid's battle table
    std::uint8_t positionConfigId = 0;  // unused
    std::string playerPosIdRaw;         // unused; meant for the player's stand points, separated by ";"
    std::string bossSpawnPosId;         // the boss's spawn point; only the first number in this text counts
    std::uint16_t bossId = 0;           // an enemy's id
    int rewardScaleId = 0;              // a row of ConfigRewardScaleRaidBoss
    float battleTime = 0;               // seconds
    int limitPerDay = 0;  // tries a day; only a console command that changes the boss reads this

    // ParseData converts these from `sceneId` and `playerPosIdRaw`.
    SceneID scene = SceneID::Splash;
    std::vector<std::uint16_t> playerPosIds;
    void ParseData();
};

class ConfigRaidboss : public VAzaveziru::GConfigDataTable<RaidbossRecord> {
public:
    RaidbossRecord* GetRandomBoss() const;                             // a raid, not only its boss
    RaidbossRecord* GetBossByIndexConfig(int position) const;          // from 0; null after the last row
    RaidbossRecord* GetRecordById(std::int64_t id) const;              // by the id of the raid
    RaidbossRecord* GetRaidBossRecordById(std::int64_t bossId) const;  // the last raid with this boss
    std::vector<RaidbossRecord*> GetScreenId(int sceneId) const;  // despite its name, all raids in a scene

private:
    void OnDataLoaded() override { ParseRecords(); }
};

// A boss in a list from which the player chooses. Only code in src/unused/ shows this list.
struct RaidbossBossRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int requiredItemId = 0;    // the gun that the player needs for this boss; 0: none
    std::string mainPicName;   // the large picture of the chosen boss
    std::string smallPicName;  // the picture in the list
    std::uint16_t bossId = 0;  // 0 for a boss who can't be chosen yet; OnDataLoaded sets this
    std::string labelPicName;  // unused

    bool IsCommingSoon() const { return bossId == 0; }
};

class ConfigRaidbossBoss : public VAzaveziru::GConfigDataTable<RaidbossBossRecord> {
    void OnDataLoaded() override;
};

struct ConfigRaidBossSceneRecord {
    DESCRIBED_RECORD()
    int Id = 0;
    int SceneId = 0;
    std::string SceneNamePic;
};

// The picture of each place where raids are fought.
class ConfigRaidBossScene : public VAzaveziru::GConfigDataTable<ConfigRaidBossSceneRecord> {
public:
    ConfigRaidBossSceneRecord GetRaidBossSceneBy_SceneId(int sceneId) const;  // no picture if there is no row
};

}  // namespace Orvale
