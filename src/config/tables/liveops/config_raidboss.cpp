#include "config/tables/liveops/config_raidboss.h"

#include "config/number_list.h"
#include "core/is_one_of.h"
#include "core/list_extensions.h"

namespace Orvale {

DESCRIBE(RaidbossRecord, id, sceneId, battleId, positionConfigId, playerPosIdRaw, bossSpawnPosId, bossId,
         rewardScaleId, battleTime, limitPerDay)
DESCRIBE(RaidbossBossRecord, id, requiredItemId, mainPicName, smallPicName, bossId, labelPicName)
DESCRIBE(ConfigRaidBossSceneRecord, Id, SceneId, SceneNamePic)
CONFIG_TABLE(ConfigRaidboss)
CONFIG_TABLE(ConfigRaidbossBoss)
CONFIG_TABLE(ConfigRaidBossScene)

void RaidbossRecord::ParseData() {
    scene = static_cast<SceneID>(sceneId);
    playerPosIds = NumberList<std::uint16_t>(playerPosIdRaw);
}

RaidbossRecord* ConfigRaidboss::GetRandomBoss() const {
    return ZURExtensions::ListExtensions::RandomElement(records);
}

RaidbossRecord* ConfigRaidboss::GetBossByIndexConfig(int position) const {
    return position >= 0 && position < count() ? records[position] : nullptr;
}

RaidbossRecord* ConfigRaidboss::GetRecordById(std::int64_t id) const {
    return FindLast([&](const auto& raid) { return raid.id == id; });
}

RaidbossRecord* ConfigRaidboss::GetRaidBossRecordById(std::int64_t bossId) const {
    return FindLast([&](const auto& raid) { return raid.bossId == bossId; });
}

std::vector<RaidbossRecord*> ConfigRaidboss::GetScreenId(int sceneId) const {
    return FindAll([&](const auto& raid) { return raid.sceneId == sceneId; });
}

// Players can choose only Rocky and the Chief, whatever the file says. All other bosses get the bossId 0,
// which means "coming soon".
void ConfigRaidbossBoss::OnDataLoaded() {
    constexpr int kRocky = 9001, kChief = 9004;
    for (RaidbossBossRecord* boss : records)
        if (!IsOneOf<int>(boss->bossId, {kRocky, kChief})) boss->bossId = 0;
}

ConfigRaidBossSceneRecord ConfigRaidBossScene::GetRaidBossSceneBy_SceneId(int sceneId) const {
    const auto* scene = FindLast([&](const auto& scene) { return scene.SceneId == sceneId; });
    return scene ? *scene : ConfigRaidBossSceneRecord();
}

}  // namespace Orvale
