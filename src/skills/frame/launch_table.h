#pragma once

#include "guns/gun_skills.h"
#include "skills/frame/skill_launch.h"
#include "terms/effect_id.h"

namespace Orvale {

// A row of the launch table. It says how one of the older skills (docs/skills.md) is launched: at which
// enemy, which thing appears, and where. The thing is a SkillItem, and finds everything else in its
// SkillLaunch.
struct LaunchRow {
    // The enemy at whom the skill is aimed. Except with Nobody, the skill isn't launched if there is no such
    // enemy.
    enum Whom {
        Nobody,
        Hit,         // the enemy whom the shot has hit
        HitInSight,  // the enemy whom the shot has hit, unless he is behind a wall
        Latest,      // the enemy whom a shot has hit last, or a random enemy if he is dead
        Random,
        Nearest,  // to the player
        Aimed     // nearest to the player's line of aim
    };
    // When the HUD shows the skill's name.
    enum Badge {
        None,       // never
        Placed,     // as soon as a place is found, even if the thing then can't be loaded
        Spawned,    // when the thing has appeared
        MainPlaced  // the same as Placed, but only for the player at this screen and his hologram
    };

    DamageType kind = DamageType::Normal;  // the skill
    const char* key = "";  // the skill's name in the column `extend` of ConfigWeaponSkinExtend
    Whom whom = Hit;
    const char* bundle = nullptr;  // has the template; with null, `asset` is a path in assets/
    const char* asset = nullptr;   // the template of the thing
    // Sets `launch.place` and `spawn`. False if there is no suitable place; the skill then isn't launched.
    bool (*findPlace)(SkillLaunch& launch, SpawnPlace& spawn) = nullptr;
    Badge badge = Placed;
    float GunSkills::*rate = nullptr;  // the gun's factor for the damage; null leaves the damage of the hit
    // Whether the player holds the thing for the whole battle (see LaunchedSkills). Each launch then sets off
    // the same thing.
    bool isHeld = false;
    EffectID sound = EffectID::None;  // played at the launch

    static const LaunchRow* Of(DamageType kind);  // null for a skill without a row
    // Loads the things of all skills that a skin has, so that the first launch in the battle isn't slow.
    // `skillsOfSkin` is the skin's column `extend`, such as "boatdmg:30:3.1:8:3|bundle:Skill_Boat".
    static void Load(std::string_view skillsOfSkin);
    ZombieBase* Choose(PlayerController& player, ZombieBase* hit) const;  // finds the enemy for `whom`
    engine::TemplateRef Original() const;                                 // loads the template of the thing
};

}  // namespace Orvale
