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
    ZombieCharger::OnCreate();
    if (!boomExplore.empty()) EffectPoolManager::instance()->InitOneTime(boomExplore, 5);
}

// ---- Its end

bool ZombieExploder::DieByOwnHand() {
    if (isDeadAlready) return false;
    colliderZb->SetEnabled(false);
    livingState = ZombieLivingState::ZOMBIE_DYING;
    timeDead = engine::Time::Now();
    Gameplay::instance()->ReallyDead(*this);
    if (!std::exchange(isDeathReported, true)) Gameplay::instance()->ZombieDead(*this);
    stateManager->Dead(ZombiePart::BodyBelow, AnimSkill::None, AnimStrength::Normal);
    return true;
}

void ZombieExploder::RemoveAfter(float seconds) {
    if (!std::exchange(isDestroying, true)) StartRoutine(AutoDestroy(seconds));
}

engine::Routine<> ZombieExploder::AutoDestroy(float seconds) {
    if (EffBeginDead) EffBeginDead->Play();
    co_await engine::Seconds(seconds);
    if (EffBeginDead) EffBeginDead->Stop();
    Despawn(false);
}

// ---- Hits

void ZombieExploder::BeHitDelay(Vec3 pointHit, Vec3 dir, ShowHPType showHpType,
                                std::vector<ZombiePart>& beHitPart) {
    const bool showsTotal = showHpType == ShowHPType::Total;
    if (!isDead()) {
        ReactAlive(pointHit, dir, beHitPart);
        if (showsTotal && CurTotalHP() != saveOldHPBulletHit) UpdateListHpShow();
    } else if (!isDeadByIceExplosion) {
        zombieSbApEffControl->DeActiveEffect();
        if (showsTotal) AddFinalBehit();
        const ZombiePart last = std::exchange(beHitPart, {}).back();
        Dead(last, AnimSkill::None, AnimStrength::Normal);
    }
    saveOldHPBulletHit = CurTotalHP();
}

void ZombieExploder::BeHitSkill(SkillHit hit) {
    if (!IsLiving() || !isStartedAction ||
        (hit.gunDmg && hit.player && hit.player->IsActiveSkillExplosiveTouch()))
        return;
    if (!IsWet() && !isDead()) LastShotPlayer = hit.player;
    if (!IsWet() && !hit.flame) SubHeadHP(hit.damage);
    const SpecialBullet& bullet = CheckSpecialBullet(hit.player, hit.gunDmg, hit.damageType);
    CheckShowDamageInfo(hit);
    hit.damage = GetMortisSkillDamage(hit.player, hit.damage * bullet.HealthDmgRate, hit.skillType);
    LoseToSkill(hit);
    ShowDmgInfo(hit);

    if (isDead()) {
        FallToSkill(hit);
    } else {
        if (!beingFrozen && hit.player) SufferSkill(hit);
        UpdateListHpShow();
    }
    const DamageType reported = IsWet() ? DamageType::Normal : hit.damageType;
    CheckZbBehit({hit.player, this, hit.damage, hit.part, hit.pointHit, hit.dir, reported,
                  DUtil::IsGrenade(hit.skillType), false, hit.gunDmg},
                 nullptr);
    BehitSound(hit.blaster);
}

void ZombieExploder::LoseToSkill(const SkillHit& hit) {
    if (IsWet()) SubHeadHP(hit.damage);
    curBodyHP = std::max(curBodyHP - hit.damage, 0.0);
    if (IsWet() || !hit.flame)
        for (const Limb& limb : Limbs()) WearLimb(limb, hit.damage, false);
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
