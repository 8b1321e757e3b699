#include "battle/skill_rolls.h"

#include "debug/cheats/fast_play.h"
#include "engine/core/time.h"
#include "game/game_hub.h"

namespace Orvale::DUtil {

// Draws whether a skill triggers. This does not tell whether the player has the skill.
bool HasSkill(float ratePercent, float minimumDelay, float& nextTime) {
    if (FastPlay::IsCheatSkill()) ratePercent = 100;
    const float now = engine::Time::Now();
    if (ratePercent <= 0 || nextTime >= now) return false;
    if (ratePercent <= static_cast<float>(GameHub::instance()->random.Range(0, 100))) return false;
    nextTime = now + minimumDelay;
    return true;
}

bool IsGrenade(Skill_Type type) { return type == Skill_Type::Fire || type == Skill_Type::FireRaidboss; }

bool IsNormalDamageType(DamageType kind) {
    return kind == DamageType::Normal || kind == DamageType::Critical || kind == DamageType::Headshot ||
           kind == DamageType::CritHeadshot;
}

}  // namespace Orvale::DUtil
