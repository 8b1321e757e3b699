/*
 * Remembers which skill each skin of a gun carries, and takes in only skills whose text name the
 * skill set table has.
 */
#include "skills/skill_manager.h"

#include <map>

#include "config/config_manager.h"
#include "config/tables/guns/config_skill_set.h"
#include "engine/core/per_run.h"

namespace Orvale {

namespace {
engine::PerRun<std::map<std::string, std::map<int, DamageType>>> gunSkillSet;
}

bool SkillManager::HasSkillSet(DamageType skill) {
    return ConfigManager::instance()->configSkillSet()->Has(engine::ToText(skill));
}

void SkillManager::AddGunIntoSet(DamageType skill, const std::string& gun, int skin) {
    // A second call for the same gun and skin replaces the skill stored before.
    if (HasSkillSet(skill)) (*gunSkillSet)[gun][skin] = skill;
}

}  // namespace Orvale
