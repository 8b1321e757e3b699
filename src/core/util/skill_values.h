#pragma once

#include <map>
#include <set>
#include <vector>

namespace Orvale {

enum class DamageType : int;

// What a skin gives each of its skills: the chance in per cent, the damage rate, the least seconds between
// two triggers, then whatever the skill takes.
using SkillValues = std::map<DamageType, std::vector<float>>;

namespace DUtil {

float GetSkillValue(const SkillValues& values, DamageType skill, int element);  // 0 for a missing one
// The first call for a skill makes room for `elementCount` values, and later ones don't change that.
void SetSkillValue(SkillValues& values, DamageType skill, float value, int element, int elementCount);

// The skills of the newer generation, whose values are in such a table.
std::set<DamageType> GetNewSkillNames();

}  // namespace DUtil
}  // namespace Orvale
