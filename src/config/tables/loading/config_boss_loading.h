#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigBossLoadingRecord {
    DESCRIBED_RECORD()
    int battleInfoId = 0;
    int description = 0;       // a text id
    std::string skillNumbers;  // separated by ";"

    std::vector<int> SkillNumbers;

    void ParseData();
};

// What the screen before a boss battle tells of the boss.
class ConfigBossLoading : public VAzaveziru::GConfigDataTable<ConfigBossLoadingRecord> {
public:
    ConfigBossLoadingRecord* GetConfigByBattleInfoId(int battleInfoId) const;

private:
    void OnDataLoaded() override;
};

struct ConfigBossLoadingSkillRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int bossId = 0;
    int skillNumber = 0;
    std::string skillSprite;
    int skillName = 0;  // a text id
};

// The skills of bosses, for the same screen.
class ConfigBossLoadingSkill : public VAzaveziru::GConfigDataTable<ConfigBossLoadingSkillRecord> {
public:
    std::vector<ConfigBossLoadingSkillRecord*> GetConfigsByBoss(int bossId) const;
    ConfigBossLoadingSkillRecord* GetConfigByBossAndSkillNumber(int bossId, int skillNumber) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
