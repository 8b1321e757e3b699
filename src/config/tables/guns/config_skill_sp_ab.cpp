#include "config/tables/guns/config_skill_sp_ab.h"

#include "engine/text/format.h"

namespace Orvale {

// A text beside a field is the value of an empty cell. Of all other fields, only texts may be empty.
DESCRIBE(SkillSpAbConfig, skillId, tree, branch, leaf, level, totalDam, areaOfEffect, numChain, timeAlive,
         damPerSecond, specialEff, HP, (isDefault, "0"), des)
DESCRIBE(SkillSpAbEffConfig, Type, Folder, Step1, Step2, Step3, Step4, Step5, Step6)
CONFIG_TABLE(ConfigSkillSpAb)
CONFIG_TABLE(ConfigSkillSpAbEff)

std::string SkillSpAbConfig::Key() const { return engine::Format("{0}_{1}_{2}", tree, branch, leaf); }

SkillSpAbConfig* ConfigSkillSpAb::GetFireSpAb(int tree, int branch, int leaf, int level) {
    return GetFireSpAb(engine::Format("{0}_{1}_{2}", tree, branch, leaf), level);
}

// An unknown key fills the map again, in case rows have been added since the last time.
SkillSpAbConfig* ConfigSkillSpAb::GetFireSpAb(const std::string& key, int level) {
    if (!dicData.contains(key)) FillData();
    const auto levels = dicData.find(key);
    if (levels == dicData.end()) return nullptr;
    const auto node = levels->second.find(level);
    return node == levels->second.end() ? nullptr : node->second;
}

void ConfigSkillSpAb::FillData() {
    for (SkillSpAbConfig* node : records) dicData[node->Key()][node->level] = node;
}

std::vector<SkillSpAbConfig*> ConfigSkillSpAb::GetSpAbDefaultGraph() const {
    return FindAll([](const SkillSpAbConfig& node) { return node.level == 1; });
}

std::string ConfigSkillSpAb::GetSpAbDefaultData() const {
    std::string data;
    for (const SkillSpAbConfig* node : records)
        if (node->isDefault == 1) data += engine::Format("{0}:{1};", node->Key(), node->level);
    return data;
}

std::string ConfigSkillSpAbEff::GetSkillSpAbEff(Skill_Type skillType, StepSkill step) const {
    const SkillSpAbEffConfig* effect = GetSkillSpAbEff(engine::Index(skillType));
    if (!effect || step < StepSkill::Step1 || step > StepSkill::Step6) return "";
    const std::string* const steps[] = {&effect->Step1, &effect->Step2, &effect->Step3,
                                        &effect->Step4, &effect->Step5, &effect->Step6};
    const std::string& name = *steps[engine::Index(step) - 1];
    return name.empty() ? "" : effect->Folder + name;
}

}  // namespace Orvale
