// Decides when the older skills of gun skins take effect. What they do then is in
// skills/frame/launched_skills.cpp. `DamageType` names kinds of damage, and also the skills that cause them.

#include "effects/effect_pool_manager.h"
#include "effects/sound_manager.h"
#include "engine/scene/spawn_pool.h"
#include "guns/gun_controller.h"
#include "player/camera_anim.h"
#include "player/player_controller.h"
#include "skills/beside_the_player/explosive_touch_skill.h"
#include "skills/frame/launched_skills.h"
#include "skills/frame/skill_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

namespace {

using enum DamageType;

// The skills that a hit can fire. Each of them draws a random number of its own, so another order would
// change which skills fire in a battle with the same seed.
constexpr DamageType kHitSkills[] = {Ascended,     Bus1,          Spartan,      Bomb,
                                     Lava,         DeathRose,     NavalMine,    TrickTreat,
                                     VoidCall,     TornadoStrike, RoyalFlush,   BoucingBubble,
                                     WindWall,     BloodSeeker,   UAVFireScout, SnowMan,
                                     HeartDrop,    HellBeckon,    Spear,        WhirlingSaw,
                                     Shuriken,     LuniSolar,     HeatWave,     BouncingBetty,
                                     RainingArrow, SummonShadow,  Octopus,      Incendiary,
                                     ChainLink,    WhirlPool,     Exterminatus, ExterminatusPre,
                                     RisingPhoenix};

constexpr float kWindWallReach = 10;  // metres: only hits on enemies as near as this can raise the wind wall

}  // namespace

// The skill BloodSeeker puts a mark on enemies. The next hit on a marked enemy bursts the mark, unless this
// hit launches BloodSeeker again.
void PlayerController::LaunchSkillsOfHit(ZombieBase& target, Vec3 hitPoint, double dmg, bool byGun,
                                         bool bySpecialAbility) {
    LaunchedSkills& launched = *skillMng->launched;
    if (!byGun) return launched.BurstBloodMark(target);  // a hit by a skill launches no other skill
    for (const DamageType kind : kHitSkills) {
        // A blast (a special ability) never launches Lava.
        if (kind == DamageType::Lava && bySpecialAbility) continue;
        if (kind == DamageType::HeatWave && launched.Held(kind)) continue;  // only one heat wave at a time
        if (kind == DamageType::WindWall &&
            (target.Position() - Position()).Flat().Length() >= kWindWallReach)
            continue;
        // Fires draws a random number. If it returns true, the skill's cooldown begins.
        if (gun->Fires(kind))
            LaunchSkill(kind, &target, hitPoint, dmg);
        else if (kind == DamageType::BloodSeeker)
            launched.BurstBloodMark(target);
    }
}

void PlayerController::LaunchSkill(DamageType skill, ZombieBase* target, Vec3 hitPoint, double dmg) {
    skillMng->launched->Launch(skill, target, hitPoint, dmg);
}
void PlayerController::InitTrapperEff(ZombieBase& target, double dmg) {
    LaunchSkill(DamageType::Trapper, &target, target.Position(), dmg);
}
// The next two functions do the same: they move the skills that stand beside the player, his wind wall and
// the Exterminatus, to where he is now. Only the second may be called before Init.
void PlayerController::CheckInitSkill() { skillMng->launched->PutInPlace(); }
void PlayerController::SetupWindWallSkill() {
    if (skillMng) skillMng->launched->PutInPlace();
}
bool PlayerController::IsActiveSkillExplosiveTouch() const {
    return ExplosiveTouchSkill::IsActiveSkill(*this);
}

}  // namespace Orvale
