#include "config/tables/guns/config_skill_set.h"

namespace Orvale {

DESCRIBE(SkillSetRecord, skillType, name, desc)
CONFIG_TABLE(ConfigSkillSet)

void ConfigSkillSet::OnDataLoaded() {
    skills.clear();
    for (const SkillSetRecord* record : records) skills.insert(record->skillType);
}

}  // namespace Orvale
