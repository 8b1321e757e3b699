// The older skills of gun skins: when they fire. What comes then is in skills/frame/.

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

struct HitSkill {
    DamageType kind;
    bool (GunSkills::*fires)();
};

// Each draws its own roll, so their order counts.
constexpr HitSkill kHitSkills[] = {
    {DamageType::Ascended, &GunSkills::HasAscendedSkill},
    {DamageType::Bus1, &GunSkills::HasBusSkill},
    {DamageType::Spartan, &GunSkills::HasSpartanSkill},
    {DamageType::Bomb, &GunSkills::HasBombSkill},
    {DamageType::Lava, &GunSkills::HasLavaSkill},
    {DamageType::DeathRose, &GunSkills::HasDeathRoseSkill},
    {DamageType::NavalMine, &GunSkills::HasNavalMineSkill},
    {DamageType::TrickTreat, &GunSkills::HasTrickTreatSkill},
    {DamageType::VoidCall, &GunSkills::HasVoidCallSkill},
    {DamageType::TornadoStrike, &GunSkills::HasTornadoStrikeSkill},
    {DamageType::RoyalFlush, &GunSkills::HasRoyalFlushSkill},
    {DamageType::BoucingBubble, &GunSkills::HasBouncingBubbleSkill},
    {DamageType::WindWall, &GunSkills::HasWindWallSkill},
    {DamageType::BloodSeeker, &GunSkills::HasBloodSeekerSkill},
    {DamageType::UAVFireScout, &GunSkills::HasUAVFireScout},
    {DamageType::SnowMan, &GunSkills::HasSnowManSkill},
    {DamageType::HeartDrop, &GunSkills::HasHeartDropSkill},
    {DamageType::HellBeckon, &GunSkills::HasHellBeckonSkill},
    {DamageType::Spear, &GunSkills::HasSpearSkill},
    {DamageType::WhirlingSaw, &GunSkills::HasWhirlingSawSkill},
    {DamageType::Shuriken, &GunSkills::HasShurikenSkill},
    {DamageType::LuniSolar, &GunSkills::HasLuniSolarSkill},
    {DamageType::HeatWave, &GunSkills::HasHeatWaveSkill},
    {DamageType::BouncingBetty, &GunSkills::HasBouncingBettySkill},
    {DamageType::RainingArrow, &GunSkills::HasRainingArrowSkill},
    {DamageType::SummonShadow, &GunSkills::HasSummonShadowSkill},
    {DamageType::Octopus, &GunSkills::HasOctopusSkill},
    {DamageType::Incendiary, &GunSkills::HasIncendiary},
    {DamageType::ChainLink, &GunSkills::HasChainLinkSkill},
    {DamageType::WhirlPool, &GunSkills::IsActiveWhirlPool},
    {DamageType::Exterminatus, &GunSkills::HasExterminatusSkill},
    {DamageType::ExterminatusPre, &GunSkills::HasExterminatusPremiumSkill},
    {DamageType::RisingPhoenix, &GunSkills::IsActiveRisingPhoenix},
};

constexpr float kWindWallReach = 10;

}  // namespace

void PlayerController::LaunchSkillsOfHit(ZombieBase& target, Vec3 hitPoint, double dmg, bool byGun,
                                         bool bySpecialAbility) {
    LaunchedSkills& launched = *skillMng->launched;
    if (!byGun) return launched.BurstBloodMark(target);
    for (const auto& [kind, fires] : kHitSkills) {
        if (kind == DamageType::Lava && bySpecialAbility) continue;
        if (kind == DamageType::HeatWave && launched.Held(kind)) continue;  // one at a time
        if (kind == DamageType::WindWall &&
            (target.Position() - Position()).Flat().Length() >= kWindWallReach)
            continue;
        if (((*gun).*fires)())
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
void PlayerController::CheckInitSkill() { skillMng->launched->PutInPlace(); }
void PlayerController::SetupWindWallSkill() {
    if (skillMng) skillMng->launched->PutInPlace();
}
bool PlayerController::IsActiveSkillExplosiveTouch() const {
    return ExplosiveTouchSkill::IsActiveSkill(*this);
}

}  // namespace Orvale
