#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "config/config_data_table.h"
#include "terms/scene_id.h"

// Where raid bosses are fought, and how they are shown.
namespace Orvale {

struct RaidbossRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int sceneId = 0;
    int battleId = 0;
    std::uint8_t positionConfigId = 0;
    std::string playerPosIdRaw;  // joined by ";"
    std::string bossSpawnPosId;
    std::uint16_t bossId = 0;
    int rewardScaleId = 0;  // of ConfigRewardScaleRaidBoss
    float battleTime = 0;
    int limitPerDay = 0;

    SceneID scene = SceneID::Splash;
    std::vector<std::uint16_t> playerPosIds;  // where the player stands
    void ParseData();
};

class ConfigRaidboss : public VAzaveziru::GConfigDataTable<RaidbossRecord> {
public:
    RaidbossRecord* GetRandomBoss() const;
    RaidbossRecord* GetBossByIndexConfig(int position) const;  // none beyond the last
    RaidbossRecord* GetRecordById(std::int64_t id) const;
    RaidbossRecord* GetRaidBossRecordById(std::int64_t bossId) const;
    std::vector<RaidbossRecord*> GetScreenId(int sceneId) const;

private:
    void OnDataLoaded() override { ParseRecords(); }
};

// A boss in the list that players choose from.
struct RaidbossBossRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int requiredItemId = 0;
    std::string mainPicName;
    std::string smallPicName;
    std::uint16_t bossId = 0;  // 0 for those that can't be fought yet, whatever the file says
    std::string labelPicName;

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

class ConfigRaidBossScene : public VAzaveziru::GConfigDataTable<ConfigRaidBossSceneRecord> {
public:
    ConfigRaidBossSceneRecord GetRaidBossSceneBy_SceneId(int sceneId) const;  // empty without one
};

}  // namespace Orvale
