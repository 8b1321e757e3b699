#pragma once

#include "guns/gun_skills.h"
#include "skills/frame/skill_launch.h"
#include "terms/effect_id.h"

namespace Orvale {

// How one of the older skills is launched: at whom, what comes, and where. The thing is a SkillItem and finds
// the rest in its SkillLaunch.
struct LaunchRow {
    // Whom it needs: nobody, whom the shot has hit, and not behind a wall, or somebody whom it finds. Latest:
    // whom any shot has hit last.
    enum Whom { Nobody, Hit, HitInSight, Latest, Random, Nearest, Aimed };
    // When the HUD names the skill: once there is a place, for any player or only for the one on this screen,
    // or only once the thing is there.
    enum Badge { None, Placed, Spawned, MainPlaced };

    DamageType kind = DamageType::Normal;
    const char* key = "";  // in a skin's row
    Whom whom = Hit;
    const char* bundle = nullptr;  // none: the asset is a path
    const char* asset = nullptr;
    bool (*findPlace)(SkillLaunch& launch, SpawnPlace& spawn) = nullptr;  // false: nowhere
    Badge badge = Placed;
    float GunSkills::*rate = nullptr;  // none: the hit's damage as it is
    bool isHeld = false;               // one for the whole battle, which each launch sets off again
    EffectID sound = EffectID::None;

    static const LaunchRow* Of(DamageType kind);
    static void Load(std::string_view skillsOfSkin);  // so that the first launch reads nothing
    ZombieBase* Choose(PlayerController& player, ZombieBase* hit) const;
    engine::TemplateRef Original() const;
};

}  // namespace Orvale
