#include "core/util/skill_values.h"

#include "engine/core/error.h"
#include "terms/damage_type.h"

namespace Orvale {

float DUtil::GetSkillValue(const SkillValues& values, DamageType skill, int element) {
    const auto found = values.find(skill);
    if (found == values.end() || element < 0 || element >= static_cast<int>(found->second.size())) return 0;
    return found->second[element];
}

void DUtil::SetSkillValue(SkillValues& values, DamageType skill, float value, int element, int elementCount) {
    std::vector<float>& elements = values.try_emplace(skill, elementCount).first->second;
    if (element < 0 || element >= static_cast<int>(elements.size()))
        throw engine::Error(engine::ToText(skill) + " has only " + std::to_string(elements.size()) +
                            " values");
    elements[element] = value;
}

std::set<DamageType> DUtil::GetNewSkillNames() {
    std::set<DamageType> skills;
    for (const auto& [name, value] : DescribedEnum(DamageType{}).members) {
        const auto skill = static_cast<DamageType>(value);
        // Block lies between the newer skills, but is none: it marks a hit that an enemy has blocked.
        if (skill >= DamageType::MeteorRain && skill != DamageType::Block) skills.insert(skill);
    }
    return skills;
}

}  // namespace Orvale
