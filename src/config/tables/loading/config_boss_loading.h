#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigBossLoadingRecord {
    DESCRIBED_RECORD()
    int battleInfoId = 0;
    int description = 0;       // a text id
    std::string skillNumbers;  // the skills that the boss uses in this battle, separated by ";"

    std::vector<int> SkillNumbers;  // `skillNumbers`, converted by ParseData

    void ParseData();
};

// What the loading screen before a boss battle tells of the boss. It shows all of his skills, but fades those
// that he doesn't use in this battle.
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
    int skillNumber = 0;      // from 1 for each boss; ConfigBossLoadingRecord lists these numbers
    std::string skillSprite;  // the name of the skill's picture
    int skillName = 0;        // a text id
};

// Names and pictures of the bosses' skills, for the same loading screen.
class ConfigBossLoadingSkill : public VAzaveziru::GConfigDataTable<ConfigBossLoadingSkillRecord> {
public:
    std::vector<ConfigBossLoadingSkillRecord*> GetConfigsByBoss(int bossId) const;
    ConfigBossLoadingSkillRecord* GetConfigByBossAndSkillNumber(int bossId, int skillNumber) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
