#pragma once

#include "terms/damage_type.h"
#include "terms/skill_type.h"

namespace Orvale::DUtil {

// Draws whether a skill triggers now, with a probability of `ratePercent`. The caller keeps `nextTime`, the
// game time before which the skill can't trigger again. If the skill triggers, this becomes `minimumDelay`
// seconds from now.
bool HasSkill(float ratePercent, float minimumDelay, float& nextTime);

// Whether this is the effect of a grenade: Fire or FireRaidboss, but not FireMiniGrenade, in spite of its
// name.
bool IsGrenade(Skill_Type type);
// Whether a hit counts as a plain shot, which can be critical or a headshot. Skills and special ammunition
// have damage types of their own.
bool IsNormalDamageType(DamageType kind);

}  // namespace Orvale::DUtil
