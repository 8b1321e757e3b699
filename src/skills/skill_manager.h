#pragma once

#include <string>

#include "terms/damage_type.h"

namespace Orvale {

// The skills that a player's gun can trigger.
class SkillManager {
public:
    // Which skins of which guns carry a skill of the newer generation; only skills that have a set count.
    static bool HasSkillSet(DamageType skill);
    static void AddGunIntoSet(DamageType skill, const std::string& gun, int skin);
};

}  // namespace Orvale
