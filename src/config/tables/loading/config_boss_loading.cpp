#include "config/tables/loading/config_boss_loading.h"

#include "config/number_list.h"

namespace Orvale {

DESCRIBE(ConfigBossLoadingRecord, battleInfoId, description, skillNumbers)
CONFIG_TABLE(ConfigBossLoading)

void ConfigBossLoadingRecord::ParseData() { SkillNumbers = NumberList(skillNumbers); }

void ConfigBossLoading::OnDataLoaded() {
    RebuildIndexField("battleInfoId");
    ParseRecords();
}

ConfigBossLoadingRecord* ConfigBossLoading::GetConfigByBattleInfoId(int battleInfoId) const {
    return FindRecordByIndex("battleInfoId", battleInfoId);
}

DESCRIBE(ConfigBossLoadingSkillRecord, id, bossId, skillNumber, skillSprite, skillName)
CONFIG_TABLE(ConfigBossLoadingSkill)

void ConfigBossLoadingSkill::OnDataLoaded() { RebuildIndexField("id"); }

std::vector<ConfigBossLoadingSkillRecord*> ConfigBossLoadingSkill::GetConfigsByBoss(int bossId) const {
    return FindAll([&](const auto& row) { return row.bossId == bossId; });
}

ConfigBossLoadingSkillRecord* ConfigBossLoadingSkill::GetConfigByBossAndSkillNumber(int bossId,
                                                                                    int skillNumber) const {
    return FindFirst([&](const auto& row) { return row.bossId == bossId && row.skillNumber == skillNumber; });
}

}  // namespace Orvale
