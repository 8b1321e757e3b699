#include "config/tables/config_boss_loading.h"

#include "engine/core/error.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

namespace Orvale {

DESCRIBE(ConfigBossLoadingRecord, battleInfoId, description, skillNumbers)
CONFIG_TABLE(ConfigBossLoading)

void ConfigBossLoadingRecord::ParseData() {
    for (const std::string& part : engine::Split(skillNumbers, ";")) {
        const auto number = engine::ParseInt(part);
        if (!number) throw engine::Error(engine::Format("skillNumbers: \"{0}\" is no number", part));
        SkillNumbers.push_back(*number);
    }
}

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
