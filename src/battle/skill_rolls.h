#pragma once

#include "terms/damage_type.h"
#include "terms/skill_type.h"

namespace Orvale::DUtil {

// Draws whether a skill triggers now, with a probability of `ratePercent`. The caller keeps `nextTime`, the
// game time before which the skill can't trigger again. If the skill triggers, this becomes `minimumDelay`
// seconds from now.
bool HasSkill(float ratePercent, float minimumDelay, float& nextTime);

bool IsGrenade(Skill_Type type);  // Fire and FireRaidboss; in spite of the name, not FireMiniGrenade
bool IsNormalDamageType(DamageType kind);

}  // namespace Orvale::DUtil
