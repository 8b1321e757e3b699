#include "battle/gameplay.h"
#include "config/tables/guns/config_skill_sp_ab.h"
#include "core/is_one_of.h"
#include "core/pace.h"
#include "effects/effect_pool_manager.h"
#include "engine/animation/animator.h"
#include "engine/core/time.h"
#include "engine/render/visual.h"
#include "game/d_system.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/in_flight/flame.h"
#include "terms/skill_type.h"
#include "tutorial/d_tutorial_manager.h"
#include "ui/host/older_gui_manager.h"
#include "zombies/body/zombie_bone.h"
#include "zombies/classic/zombie_state_manager.h"
#include "zombies/gear/zombie_equipment.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_sb_ap_eff_control.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

using engine::Routine, engine::Time, engine::Vec3;

namespace {

constexpr float kFrozenSpeed = 0.001f;
constexpr float kBetweenBurns = 14 / 60.0f, kBetweenPoison = 31 / 60.0f;  // seconds

bool IsPlayerRaging() { return DSystem::instance()->player && DSystem::instance()->player->IsPow(); }

}  // namespace

void ZombieBase::ResetConditions() {
    beingFire = beingToxic = beingSlow = beingFrozen = beingRoot = beLocked = false;
    cacheFrozen = freezebyvulcan = isNotLockSlowState = useStunFx = false;
    isPushBack = isThrowUp = isAffectZeroGravity = isBeingShockedByStaticBowArrow = false;
    freezeReason.clear();
    onFireParts.clear();
    onFireTime = onToxicTime = -1;
    onFireDamage = onToxicDamage = toxicDamageDependOnCurHP = 0;
    currentflame = nullptr;
    eff_Trapper = nullptr;
    callback = nullptr;
    slowRateEffect = 1;
    timePushBack = bonusBehitDamageRate = 0;
    DespawnStunEffect(LastShotPlayer);
    if (!zombieSbApEffControl) return;
    zombieSbApEffControl->StopFx();
    zombieSbApEffControl->ResetDefault();
}

bool ZombieBase::IsSafeToChangeState() const {
    return !beingFrozen && !beingSlow && !beLocked && !*DTutorialManager::isSlowMotion;
}

bool ZombieBase::isSpecicalState() {
    using enum ZombieState;
    return stateManager &&
           (IsOneOf(stateManager->currentState,
                    {ChangeState, Appear, StepUpFenceAndJump, LieDown, StandUp}) ||
            stateManager->IsLock(AnimLock::ChangingState | AnimLock::Appear) || stateManager->BeHitByFire);
}

bool ZombieBase::InRangeBrokenThor(Vec3 forward, Vec3 center, float range) {
    const Vec3 way = Position() + forward * 0.5f - center;
    return way.SquaredLength() < range * range && Dot(way, forward) >= 0;
}

// ---- Burning: some four ticks a second, each a tenth stronger than the last

void ZombieBase::SetZombieOnFire(const PlayerRef& player, double damage, ZombiePart part) {
    const bool hasOwnFlames = player && player->gun->Is(GUNID::FlameThrower);
    SetZombieOnFire(player, damage * Flame::DAMAGE_PERCENT_ONFIRE, 5, !hasOwnFlames, part);
}

void ZombieBase::SetZombieOnFire(const PlayerRef& player, double damage, float duration,
                                 bool useDefaultEffect, ZombiePart part) {
    beingFire = true;
    fireSourcePlayer = player;
    onFireTime = duration;
    onFireDamage = damage;
    if (part != ZombiePart::None && !IsOneOf(part, onFireParts)) onFireParts.push_back(part);
    if (useDefaultEffect) zombieSbApEffControl->ActiveEffect(Skill_Type::FireEnvir, part);
}

void ZombieBase::StopOnFire() {
    beingFire = false;
    onFireTime = 0;
    onFireDamage = 0;
    onFireParts.clear();
    zombieSbApEffControl->DeActiveEffect(Skill_Type::FireEnvir);
}

void ZombieBase::UpdateFire() {
    if (onFireTime <= 0 && !isDead()) return StopOnFire();
    onFireTime -= Time::Delta();
    if (isDeadAlready || !TakeBeat(onFireTakeDamageDelay, kBetweenBurns)) return;
    HandleFireDamage(onFireDamage, onFireParts);
    CountRaidBossDamage(onFireDamage);
    onFireDamage += onFireDamage * 10 / 100;
    BeFire();
}

void ZombieBase::HandleFireDamage(double dmg, const std::vector<ZombiePart>&) {
    SubTotalHP(dmg);
    if (isDead()) PartTakeDamageByFire(dmg);
}

void ZombieBase::BeFire() {
    if (_curTotalHP > 0)
        UpdateListHpShow();
    else
        BeHitSkill({.player = fireSourcePlayer,
                    .skill = AnimSkill::Fire,
                    .damage = onFireDamage,
                    .pointHit = Position(),
                    .dir = Position(),
                    .flame = currentflame.Get()});
    GuiManager::instance()->ShowDamage(onFireDamage, DamageType::Fire, HeadPosition(), false, false, this);
}

// ---- Poison: some two ticks a second

void ZombieBase::CrystalToxicEffect(const PlayerRef& player, double damage, float duration,
                                    double sharePerSecond) {
    beingToxic = true;
    toxicPlayer = player;
    onToxicTime = duration;
    onToxicDamage = damage == 0 ? 1 : damage;
    toxicDamageDependOnCurHP = sharePerSecond;
    zombieSbApEffControl->ActiveEffect(Skill_Type::Toxic);
}

// Like a fire, it outlasts its time on one whom it has drained while no hit could reach him.
void ZombieBase::UpdateToxic() {
    if (onToxicTime <= 0 && (isDeadAlready || !isDead())) {
        beingToxic = false;
        return zombieSbApEffControl->DeActiveEffect(Skill_Type::Toxic);
    }
    onToxicTime -= Time::Delta();
    if (!isDeadAlready && TakeBeat(onToxicTakeDamageDelay, kBetweenPoison)) BeToxic();
}

void ZombieBase::BeToxic() {
    const double share = toxicDamageDependOnCurHP * _curTotalHP * 0.5;
    const double dmg = toxicDamageDependOnCurHP <= 0 ? onToxicDamage : share > 0 ? share : 1;
    GuiManager::instance()->ShowDamage(dmg, DamageType::AmmoCorrosiveDebuff, Position(), true, false, this);
    if (!SubTotalHP(dmg)) return UpdateListHpShow();
    deadByToxic = true;
    BeHitSkill({.player = toxicPlayer,
                .skill = AnimSkill::Toxic,
                .damage = std::max(dmg, 1.0),
                .pointHit = Position(),
                .dir = Position()});
}

// ---- Slowing

// To be slowed, or slowed no longer, sets no frozen one free.
void ZombieBase::SetAnimationSpeed(float animSp) {
    animSpeed = animSp;
    const float pace = beingFrozen && !isDead() ? std::min(animSp, kFrozenSpeed) : animSp;
    moveSpeed = beingRoot && !IsBoss() ? 0 : originalSpeed * pace;
    SetMoveSpeed(moveSpeed);
    // Some kinds fly by their animator's speed, so that of a frozen one is 0.
    if (stateManager)
        stateManager->SetAnimationSpeed(pace);
    else if (const auto animator = GetAnimator(); animator && !IsBoss())
        animator->SetSpeed(pace > kFrozenSpeed ? pace : 0);
}

void ZombieBase::SetSlowMotion(float animSp) {
    if (CCImmune() || !Object().IsActive()) return;
    if (!isNotLockSlowState) beingSlow = true;
    SetAnimationSpeed(animSp);
    if (isDestroying) DespawnAfter(timeDestroying + Gameplay::instance()->timePow);
}

void ZombieBase::ResumeSlowMotion() {
    if (!beingFrozen) SetAnimationSpeed(slowRateEffect);
    beingSlow = false;
}

void ZombieBase::SlowZombie(float rate, float duration) {
    SetSlowMotion(rate);
    if (duration >= 0) StartRoutine(UnSlowAfter(duration));
}

Routine<> ZombieBase::UnSlowAfter(float duration) {
    co_await engine::Seconds(duration);
    UnSlowZombie();
}

void ZombieBase::UnSlowZombie() {
    if (std::exchange(beingSlow, false)) SetAnimationSpeed(beingFrozen ? kFrozenSpeed : slowRateEffect);
}

void ZombieBase::ForceSlowZombie(float rate, float duration) {
    if (CCImmune()) return;
    slowRateEffect = rate;
    isNotLockSlowState = true;
    SlowZombie(rate, duration);
    isNotLockSlowState = false;
}

void ZombieBase::ForceUnSlowZombie() {
    slowRateEffect = 1;
    if (IsPlayerRaging()) return;
    beingSlow = false;
    SetAnimationSpeed(beingFrozen ? kFrozenSpeed : 1);
}

void ZombieBase::SlowNotChangeMoveType(float rate, float duration) {
    if (CCImmune()) return;
    slowRateEffect = attackSpdModifier = rate;
    if (stateManager) stateManager->SetAnimationSpeed(rate);
    moveSpeed *= rate;
    _slowZombieNotChangeMoveTypeIE.Stop();
    if (duration >= 0) _slowZombieNotChangeMoveTypeIE = StartRoutine(EndSlowNotChangeMoveType(duration));
}

Routine<> ZombieBase::EndSlowNotChangeMoveType(float duration) {
    co_await engine::Seconds(duration);
    slowRateEffect = attackSpdModifier = 1;
    ResetAnimationSpeed();
    moveSpeed = originalSpeed;
}

void ZombieBase::SlowZombieActionSpeed(float rate) {
    if (CCImmune()) return;
    if (moveSpeed > 0) SlowDown(std::max(1 - rate, 0.01f));
    attackSpdModifier = 1 + rate;
}

void ZombieBase::RestoreZombieActionSpeed() {
    if (moveSpeed > 0) ResumeMove();
    attackSpdModifier = 1;
}

void ZombieBase::StopMove() {
    rushAttack = false;
    SetMoveSpeed(0);
}

// ---- Freezing and stunning. Immunity refuses a new one, never the end of one.

void ZombieBase::FreezeZombie(const std::string& reason, const ObjectRef& stunEffect) {
    if (CCImmune() || IsZombieActivatedParasite() || (beingFrozen && freezeReason != reason)) return;
    rushAttack = false;
    if (!beingSlow) SetAnimationSpeed(kFrozenSpeed);
    freezeReason = reason;
    beingFrozen = cacheFrozen = true;
    counterCheckStuck = 3 * timeCheckStuck();
    if (reason == "stun") SpawnStunEffect(stunEffect);
}

void ZombieBase::UnfreezeZombie(const std::string& reason) {
    if (!beingFrozen || reason != freezeReason) return;
    beingFrozen = false;
    if (reason == "stun") DespawnStunEffect(LastShotPlayer);
    SetAnimationSpeed(beingSlow ? animSpeed : slowRateEffect);
    if (zombieSbApEffControl) zombieSbApEffControl->StopFx();
    freezeReason.clear();
    OnHeldNoLonger();
}

void ZombieBase::DoFreezeSkill(const PlayerRef& player, float duration) {
    if (CCImmune() || beingFrozen) return;
    SkillSpAbConfig ice = DSystem::instance()->GetTotalIceSkill();
    ice.totalDam = ice.damPerSecond = 0;
    zombieSbApEffControl->InitializeSpAb(player, ice, Vec3::Up(), Skill_Type::Ice, false,
                                         engine::ToInt(duration));
}

void ZombieBase::ResetFreezeState() {
    if (CCImmune() || IsZombieActivatedParasite()) return;
    beingSlow = beingFrozen = false;
    SetAnimationSpeed(1);
    if (zombieSbApEffControl) zombieSbApEffControl->StopFx();
    freezeReason.clear();
}

void ZombieBase::SpawnStunEffect(ObjectRef effect) {
    if (stune_eff != effect) DespawnStunEffect(LastShotPlayer);
    stune_eff = effect ? effect : EffectPoolManager::instance()->SpawnEff("Effects/FX_Stun");
    if (stune_eff) SetupStunAnchor(*stune_eff);
}

void ZombieBase::SetupStunAnchor(engine::SceneObject& effect) {
    if (const ObjectRef anchor = headTop ? headTop : ZombieBone::Find(Object(), BonePartName::HeadTop)) {
        effect.SetParent(anchor.Get());
        effect.SetLocalPosition({0, traits->hat, 0});
        effect.SetLocalTurn({});
    } else {
        effect.SetPosition(HeadPosition() + Vec3{0, 0.35f + traits->hat, 0});
    }
    effect.SetLocalScale(Vec3::One());
}

void ZombieBase::DespawnStunEffect(const PlayerRef& player) {
    const ObjectRef effect = std::exchange(stune_eff, nullptr);
    if (!effect) return;
    if (player && GunController::spawnPool().IsSpawned(*effect)) return player->gun->Despawn(*effect, true);
    effect->SetParent(&EffectPoolManager::instance()->Object());
    EffectPoolManager::instance()->DeSpawnEff(effect);
}

void ZombieBase::DeactiveRootEffect() {
    beingRoot = false;
    SetMoveSpeed(originalSpeed);
    OnHeldNoLonger();
}

// ---- Locking

void ZombieBase::LockZombie(bool useStun, const ObjectRef& stunEffect) {
    if (CCImmune() || isDead()) return;
    lockTime = Time::Now() + 1000;
    StopMove();
    beLocked = true;
    useStunFx = useStun;
    if (useStun) SpawnStunEffect(stunEffect);
}

void ZombieBase::LockZombieInDuration(float seconds, Unlocked callback, bool useStun,
                                      const ObjectRef& stunEffect) {
    if (CCImmune() || isDead()) return;
    this->callback = std::move(callback);
    LockZombie(useStun, stunEffect);
    lockTime = Time::Now() + seconds;
}

void ZombieBase::CheckUnlock() {
    if (!beLocked || Time::Now() <= lockTime) return;
    if (const Unlocked tell = callback) tell(*this);
    UnlockZombie();
}

void ZombieBase::UnlockZombie() {
    if (IsPlayerRaging()) return;
    beLocked = false;
    callback = nullptr;
    if (std::exchange(useStunFx, false)) DespawnStunEffect(LastShotPlayer);
    if (!isDead() && IsLiving()) ResumeMove();
}

// ---- Pushing and throwing. Only the states are kept here; the kinds move their bodies.

bool ZombieBase::IsHitByHologram() const { return LastShotPlayer && LastShotPlayer->isHologram; }

bool ZombieBase::CanPushBack() {
    using enum ZombieState;
    return !CCImmune() && stateManager && !IsHitByHologram() && !rushAttack && !IsBossType() &&
           IsOneOf(stateManager->currentState, {Idle, Move, Attack, BeHit, Run, Stand});
}

bool ZombieBase::CanPushBackV2() { return !IsHitByHologram() && IsWalkingKind() && !IsBossType(); }

void ZombieBase::MarkPushBack() {
    isPushBack = true;
    timePushBack = Time::Now() + 0.5f;
}

void ZombieBase::PushBack(Vec3, float) {
    if (!CCImmune() && !IsRaidbossBossWalk() && !rushAttack) MarkPushBack();
}

void ZombieBase::PushBackV2(float force) {
    if (CanPushBackV2()) ZombieBase::PushBack({}, force);
}

void ZombieBase::PushBackV2(Vec3 dir, float, bool) {
    if (CCImmune() || IsZombieActivatedParasite()) return;
    pushbackDir = dir;
    MarkPushBack();
}

void ZombieBase::PushBackV3(Vec3 dir, float force, bool isOnPlane) {
    ZombieBase::PushBackV2(dir, force, isOnPlane);
}

void ZombieBase::StopPushBack() {
    isPushBack = false;
    timePushBack = 0;
}

void ZombieBase::ThrowUp(float) {
    if (IsZombieActivatedParasite()) return;
    if (shadowRenderer) shadowRenderer->SetEnabled(false);
    isThrowUp = true;
    timeThrowUp = Time::Now() + 1.5f;
}

void ZombieBase::StopThrowUp() {
    if (shadowRenderer) shadowRenderer->SetEnabled(true);
    isThrowUp = false;
    timeThrowUp = 0;
}

// ---- Parasites, which are worn like hats

bool ZombieBase::hasParasite() { return zombieEquipment && zombieEquipment->Parasite(); }
bool ZombieBase::hasDeactivateParasite() {
    return ZombieBase::hasParasite() && !zombieEquipment->Parasite()->isParasiteActivated;
}

bool ZombieBase::IsZombieActivatedParasite() const {
    const Equipment* parasite = zombieEquipment ? zombieEquipment->Parasite() : nullptr;
    return parasite && parasite->isParasiteActivated && parasite->curHP > 0;
}

}  // namespace Orvale
