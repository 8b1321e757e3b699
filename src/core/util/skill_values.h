#pragma once

#include <map>
#include <set>
#include <vector>

namespace Orvale {

enum class DamageType : int;

// The values of each skill of a gun's skin, in this order:
//     0  the probability that a hit triggers the skill, in per cent
//     1  the damage, as a factor
//     2  the least number of seconds between two triggers
// Further values have a meaning of their own for each skill.
using SkillValues = std::map<DamageType, std::vector<float>>;

namespace DUtil {

float GetSkillValue(const SkillValues& values, DamageType skill, int element);  // 0 if there is no such value
// The first call for a skill decides how many values the skill has. Later calls ignore `elementCount`. Raises
// an error if `element` is too high.
void SetSkillValue(SkillValues& values, DamageType skill, float value, int element, int elementCount);

// The newer skills. Their values are kept as SkillValues, while older skills have a field for each value.
std::set<DamageType> GetNewSkillNames();

}  // namespace DUtil
}  // namespace Orvale
