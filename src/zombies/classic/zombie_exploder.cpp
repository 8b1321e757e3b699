#include "zombies/classic/zombie_exploder.h"

#include "battle/gameplay.h"
#include "battle/skill_rolls.h"
#include "core/is_one_of.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "engine/render/particle_system.h"
#include "game/events/zombie_events.h"
#include "guns/gun_controller.h"
#include "guns/special_bullet.h"
#include "player/player_controller.h"
#include "skills/in_flight/flame.h"
#include "skills/in_flight/shock_wave.h"
#include "terms/skill_type.h"
#include "zombies/classic/zombie_state_manager.h"
#include "zombies/zombie_sb_ap_eff_control.h"
#include "zombies/zombie_tally.h"

namespace Orvale {

DESCRIBE(ZombieExploder, rangeExplore, boomExplore, EffBeginDead)

void ZombieExploder::OnCreate() {
    constexpr int kCopies = 5;  // how many copies of the explosion's effect are made in advance
    ZombieCharger::OnCreate();
    if (!boomExplore.empty()) EffectPoolManager::instance()->InitOneTime(boomExplore, kCopies);
}

// ---- His death. `isDead()` is true as soon as he has no health left, and `isDeadAlready` when the battle
// has counted his death. ReallyDead counts the death, and ZombieDead takes him off the lists of the living.

bool ZombieExploder::DieByOwnHand() {
    if (isDeadAlready) return false;
    colliderZb->SetEnabled(false);
    livingState = ZombieLivingState::ZOMBIE_DYING;
    timeDead = engine::Time::Now();
    Gameplay::instance()->ReallyDead(*this);
    const bool wasReported = std::exchange(isDeathReported, true);
    if (!wasReported) Gameplay::instance()->ZombieDead(*this);
    stateManager->Dead(ZombiePart::BodyBelow, AnimSkill::None, AnimStrength::Normal);
    return true;
}

void ZombieExploder::RemoveAfter(float seconds) {
    const bool isBeingRemoved = std::exchange(isDestroying, true);
    if (!isBeingRemoved) StartRoutine(AutoDestroy(seconds));
}

engine::Routine<> ZombieExploder::AutoDestroy(float seconds) {
    if (EffBeginDead) EffBeginDead->Play();
    co_await engine::Seconds(seconds);
    if (EffBeginDead) EffBeginDead->Stop();
    Despawn(false);  // the argument is ignored
}

// ---- Hits

// How he reacts to the shots that have hit him since the last frame. Their damage is done already.
void ZombieExploder::BeHitDelay(Vec3 pointHit, Vec3 dir, ShowHPType showHpType,
                                std::vector<ZombiePart>& beHitPart) {
    const bool showsTotal = showHpType == ShowHPType::Total;
    if (!isDead()) {
        ReactAlive(pointHit, dir, beHitPart);
        if (showsTotal && CurTotalHP() != saveOldHPBulletHit) UpdateListHpShow();
    } else if (!isDeadByIceExplosion) {
        zombieSbApEffControl->DeActiveEffect();
        if (showsTotal) AddFinalBehit();
        const ZombiePart lastPart = std::exchange(beHitPart, {}).back();
        Dead(lastPart, AnimSkill::None, AnimStrength::Normal);
    }
    saveOldHPBulletHit = CurTotalHP();
}

void ZombieExploder::BeHitSkill(SkillHit hit) {
    // While ExplosiveTouch turns the player's view from enemy to enemy, his shots do nothing.
    const bool isShotDuringSkill = hit.gunDmg && hit.player && hit.player->IsActiveSkillExplosiveTouch();
    if (!IsLiving() || !isStartedAction || isShotDuringSkill) return;
    if (!IsWet() && !isDead()) LastShotPlayer = hit.player;
    // The head loses the damage before the factors below change it. Flames take no health from the head.
    if (!IsWet() && !hit.flame) SubHeadHP(hit.damage);
    const SpecialBullet& bullet = CheckSpecialBullet(hit.player, hit.gunDmg, hit.damageType);
    CheckShowDamageInfo(hit);
    // The Mortis, a gun skin, can do more damage to frozen enemies.
    hit.damage = GetMortisSkillDamage(hit.player, hit.damage * bullet.HealthDmgRate, hit.skillType);
    LoseToSkill(hit);
    ShowDmgInfo(hit);

    if (isDead()) {
        FallToSkill(hit);
    } else {
        if (!beingFrozen && hit.player) SufferSkill(hit);
        UpdateListHpShow();
    }
    const DamageType reportedType = IsWet() ? DamageType::Normal : hit.damageType;
    CheckZbBehit({hit.player, this, hit.damage, hit.part, hit.pointHit, hit.dir, reportedType,
                  DUtil::IsGrenade(hit.skillType), /*fromSpab=*/false, hit.gunDmg},
                 /*lastDamDealer=*/nullptr);
    BehitSound(hit.blaster);
}

void ZombieExploder::LoseToSkill(const SkillHit& hit) {
    if (IsWet()) SubHeadHP(hit.damage);
    curBodyHP = std::max(curBodyHP - hit.damage, 0.0);
    // Without `mustHold`, a limb can lose all of its health.
    if (IsWet() || !hit.flame)
        for (const Limb& limb : Limbs()) WearLimb(limb, hit.damage, /*mustHold=*/false);
    SubTotalHP(hit.damage);
    zombieSbApEffControl->ShowHit();
}

void ZombieExploder::FallToSkill(const SkillHit& hit) {
    zombieSbApEffControl->DeActiveEffect();
    AddFinalBehit();
    Dead(hit.blaster ? hit.part : ZombiePart::None, hit.skill, AnimStrength::Normal, hit.skillType);
    if (hit.shockWave) hit.shockWave->AddKill();
    if (hit.flame) hit.flame->AddKill();
    if (!hit.player) return;

    // The effects that the player's gun and skills add to a kill.
    using enum Skill_Type;
    GunController& gun = *hit.player->gun;
    if (IsUpright() && hit.player->IsMain()) ZombieTally::Combo();
    if ((hit.flame || hit.shockWave) && gun.isToxicEffect()) ToxicEffect(hit.player, hit.damage);
    if (!IsOneOf(hit.skillType, {Fire, Ice, DecimatorExplode}) && gun.HasDecimatorEffect()) DecimatorEffect();
    if (!IsOneOf(hit.skillType, {Fire, Ice, VirusExplode})) VirusEffect();
    if (hit.blaster) gun.BlasterKillZb(hit.blaster);
}

void ZombieExploder::SufferSkill(const SkillHit& hit) {
    const bool isGrenade = hit.skillType == Skill_Type::FireMiniGrenade;
    if (hit.freezeBySkin) {
        FreezeBySkin(hit.player, hit.pointHit);
    } else if (!IsWet()) {
        if (isGrenade || hit.skillType == Skill_Type::FireEnvir || hit.damageType == DamageType::Fire)
            SetZombieOnFire(hit.player, hit.damage, ZombiePart::None);
        // After a grenade he flinches at a random part. Then the second call does nothing.
        if (isGrenade) PlayAnimBehit(RandomPartBelowHead(), AnimSkill::None);
        PlayAnimBehit(hit.part, hit.skill);
    }

    GunController& gun = *hit.player->gun;
    if ((hit.flame || hit.shockWave || isGrenade) && gun.isToxicEffect())
        ToxicEffect(hit.player, hit.damage);
    else if (!IsWet() && gun.HasWildLotusEffect())
        WildLotusEffect(hit.player, hit.damage, gun.wildLotusExlodeDelay);
    if (!IsWet() && hit.damageType == DamageType::Trapper) hit.player->InitTrapperEff(*this, hit.damage);
}

}  // namespace Orvale
