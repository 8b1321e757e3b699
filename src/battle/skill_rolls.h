#pragma once

#include "terms/damage_type.h"
#include "terms/skill_type.h"

namespace Orvale::DUtil {

// Whether a skill that triggers by chance does so now. `nextTime` is the caller's: the game time before which
// it can't trigger again.
bool HasSkill(float ratePercent, float minimumDelay, float& nextTime);

bool IsGrenade(Skill_Type type);
bool IsNormalDamageType(DamageType kind);

}  // namespace Orvale::DUtil
