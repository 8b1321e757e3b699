// What hits and skills do to an enemy for some time: fire, poison, slowing, freezing, locking and pushing.
//
// Several conditions stop an enemy. They differ in who ends them:
//   frozen  his clips stand still, by "ice" or "stun", until the same reason lets him go
//   locked  he can't walk until a time is over
//   rooted  plants hold his feet; he can still attack
// CCImmune() says whether an enemy refuses new conditions. Conditions that he has already end as usual.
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

constexpr float kFrozenSpeed = 0.001f;                                    // a share of the usual speed
constexpr float kBetweenBurns = 14 / 60.0f, kBetweenPoison = 31 / 60.0f;  // seconds between two ticks

// During the player's rage nearly all enemies stand still, so nothing else may give them back their speed.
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

// Whether the enemy may go on from one action to the next, for example from walking to attacking.
bool ZombieBase::IsSafeToChangeState() const {
    return !beingFrozen && !beingSlow && !beLocked && !*DTutorialManager::isSlowMotion;
}

// Whether the enemy is in a movement that must not be interrupted, such as his entrance or getting up.
bool ZombieBase::isSpecicalState() {
    using enum ZombieState;
    return stateManager &&
           (IsOneOf(stateManager->currentState,
                    {ChangeState, Appear, StepUpFenceAndJump, LieDown, StandUp}) ||
            stateManager->IsLock(AnimLock::ChangingState | AnimLock::Appear) || stateManager->BeHitByFire);
}

// Whether the enemy stands in the half circle in which lightning from the gun Broken Thor jumps to others.
bool ZombieBase::InRangeBrokenThor(Vec3 forward, Vec3 center, float range) {
    constexpr float kTolerance = 0.5f;  // metres behind `center` in which an enemy still counts
    const Vec3 fromCentre = Position() + forward * kTolerance - center;
    return fromCentre.SquaredLength() < range * range && Dot(fromCentre, forward) >= 0;
}

// ---- Burning: about four ticks a second. Each tick does a tenth more damage than the last.

void ZombieBase::SetZombieOnFire(const PlayerRef& player, double damage, ZombiePart part) {
    constexpr float kBurnTime = 5;  // seconds
    const bool hasOwnFlames = player && player->gun->Is(GUNID::FlameThrower);
    SetZombieOnFire(player, damage * Flame::DAMAGE_PERCENT_ONFIRE, kBurnTime,
                    /*useDefaultEffect=*/!hasOwnFlames, part);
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

// isDead() is true as soon as the health is used up, isDeadAlready only when the death has been counted.
// While a protected enemy is between the two, the fire goes on until one of its ticks can kill him.
void ZombieBase::UpdateFire() {
    if (onFireTime <= 0 && !isDead()) return StopOnFire();
    onFireTime -= Time::Delta();
    if (isDeadAlready || !TakeBeat(onFireTakeDamageDelay, kBetweenBurns)) return;
    HandleFireDamage(onFireDamage, onFireParts);
    CountRaidBossDamage(onFireDamage);
    onFireDamage += onFireDamage * 10 / 100;  // ten per cent more for the next tick; BeFire already shows it
    BeFire();
}

// The parts that burn make no difference here. Enemies with several heads override this, and burn on some of
// them.
void ZombieBase::HandleFireDamage(double dmg, const std::vector<ZombiePart>&) {
    SubTotalHP(dmg);
    if (isDead()) PartTakeDamageByFire(dmg);
}

// Follows HandleFireDamage, which has taken the health. If no health is left, the tick also has to count as a
// hit, or the enemy wouldn't die.
void ZombieBase::BeFire() {
    if (_curTotalHP > 0)
        UpdateListHpShow();
    else
        BeHitSkill({.player = fireSourcePlayer,
                    .skill = AnimSkill::Fire,
                    .damage = onFireDamage,
                    .pointHit = Position(),
                    .dir = Position(),  // a fire comes from no side
                    .flame = currentflame.Get()});
    GuiManager::instance()->ShowDamage(onFireDamage, DamageType::Fire, HeadPosition(), /*toxic=*/false,
                                       /*recover=*/false, this);
}

// ---- Poison: about two ticks a second

// `damage` is that of each tick. If `sharePerSecond` is above 0, the enemy instead loses this share of the
// health that he still has.
void ZombieBase::CrystalToxicEffect(const PlayerRef& player, double damage, float duration,
                                    double sharePerSecond) {
    beingToxic = true;
    toxicPlayer = player;
    onToxicTime = duration;
    onToxicDamage = damage == 0 ? 1 : damage;
    toxicDamageDependOnCurHP = sharePerSecond;
    zombieSbApEffControl->ActiveEffect(Skill_Type::Toxic);
}

// Poison ends like fire: if it has used up the health of an enemy whom no hit can reach at the moment, the
// ticks go on until one of them can kill him.
void ZombieBase::UpdateToxic() {
    if (onToxicTime <= 0 && (isDeadAlready || !isDead())) {
        beingToxic = false;
        return zombieSbApEffControl->DeActiveEffect(Skill_Type::Toxic);
    }
    onToxicTime -= Time::Delta();
    if (!isDeadAlready && TakeBeat(onToxicTakeDamageDelay, kBetweenPoison)) BeToxic();
}

void ZombieBase::BeToxic() {
    double dmg = onToxicDamage;
    if (toxicDamageDependOnCurHP > 0) {
        constexpr double kSecondsPerTick = 0.5;
        const double share = toxicDamageDependOnCurHP * _curTotalHP * kSecondsPerTick;
        dmg = share > 0 ? share : 1;
    }
    GuiManager::instance()->ShowDamage(dmg, DamageType::AmmoCorrosiveDebuff, Position(), /*toxic=*/true,
                                       /*recover=*/false, this);
    if (!SubTotalHP(dmg)) return UpdateListHpShow();
    deadByToxic = true;
    BeHitSkill({.player = toxicPlayer,
                .skill = AnimSkill::Toxic,
                .damage = std::max(dmg, 1.0),
                .pointHit = Position(),
                .dir = Position()});  // poison comes from no side, either
}

// ---- Slowing: `beingSlow` is a passing slow, such as the player's rage. `slowRateEffect` is the speed that
// a skill forces on the enemy; it applies again after the passing slow. 1 is his usual speed.

// A frozen enemy stays frozen, whatever speed is asked for.
void ZombieBase::SetAnimationSpeed(float animSp) {
    animSpeed = animSp;
    const float pace = beingFrozen && !isDead() ? std::min(animSp, kFrozenSpeed) : animSp;
    moveSpeed = beingRoot && !IsBoss() ? 0 : originalSpeed * pace;
    SetMoveSpeed(moveSpeed);
    // Only the older enemies have a state manager. Some of the newer ones fly as fast as their animator
    // plays, so it has to stop completely, or they would drift while they are frozen.
    if (stateManager)
        stateManager->SetAnimationSpeed(pace);
    else if (const auto animator = GetAnimator(); animator && !IsBoss())
        animator->SetSpeed(pace > kFrozenSpeed ? pace : 0);
}

void ZombieBase::SetSlowMotion(float animSp) {
    if (CCImmune() || !Object().IsActive()) return;
    if (!isNotLockSlowState) beingSlow = true;
    SetAnimationSpeed(animSp);
    // A body that is about to vanish stays until the rage is over.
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
    const bool wasSlow = std::exchange(beingSlow, false);
    if (wasSlow) SetAnimationSpeed(beingFrozen ? kFrozenSpeed : slowRateEffect);
}

// Unlike SlowZombie, this doesn't set `beingSlow`, so the enemy can still change from walking to attacking.
// For the same reason `duration` has no effect: the slow lasts until ForceUnSlowZombie ends it.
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

// Slows the enemy, but lets him keep his gait. Nothing calls this function and the three below it today.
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
    attackSpdModifier = 1 + rate;  // makes the time between two attacks longer
}

void ZombieBase::RestoreZombieActionSpeed() {
    if (moveSpeed > 0) ResumeMove();
    attackSpdModifier = 1;
}

void ZombieBase::StopMove() {
    rushAttack = false;
    SetMoveSpeed(0);
}

// ---- Freezing and stunning

void ZombieBase::FreezeZombie(const std::string& reason, const ObjectRef& stunEffect) {
    if (CCImmune() || IsZombieActivatedParasite() || (beingFrozen && freezeReason != reason)) return;
    rushAttack = false;
    if (!beingSlow) SetAnimationSpeed(kFrozenSpeed);  // a passing slow keeps its own speed
    freezeReason = reason;
    beingFrozen = true;
    // `cacheFrozen` stays true after the thaw. With the gun skill "Mortis", the next hit of a skill then
    // still does the extra damage to frozen enemies.
    cacheFrozen = true;
    counterCheckStuck = 3 * timeCheckStuck();  // the enemy can't walk now, which is no sign of being stuck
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

// Freezes the enemy with the ice ability, but without its damage.
void ZombieBase::DoFreezeSkill(const PlayerRef& player, float duration) {
    if (CCImmune() || beingFrozen) return;
    SkillSpAbConfig ice = DSystem::instance()->GetTotalIceSkill();
    ice.totalDam = ice.damPerSecond = 0;
    zombieSbApEffControl->InitializeSpAb(player, ice, /*pointHit=*/Vec3::Up(), Skill_Type::Ice,
                                         /*isRagdoll=*/false, engine::ToInt(duration));
}

// Gives the enemy back his usual speed, whatever has frozen or slowed him.
void ZombieBase::ResetFreezeState() {
    if (CCImmune() || IsZombieActivatedParasite()) return;
    beingSlow = beingFrozen = false;
    SetAnimationSpeed(1);
    if (zombieSbApEffControl) zombieSbApEffControl->StopFx();
    freezeReason.clear();
}

// Shows stars that go round above the enemy's head, or the `effect` that a skill has brought.
void ZombieBase::SpawnStunEffect(ObjectRef effect) {
    if (stune_eff != effect) DespawnStunEffect(LastShotPlayer);
    stune_eff = effect ? effect : EffectPoolManager::instance()->SpawnEff("Effects/FX_Stun");
    if (stune_eff) SetupStunAnchor(*stune_eff);
}

// Puts the effect above the head and its headgear, whose height in metres is `hat`.
void ZombieBase::SetupStunAnchor(engine::SceneObject& effect) {
    if (const ObjectRef anchor = headTop ? headTop : ZombieBone::Find(Object(), BonePartName::HeadTop)) {
        effect.SetParent(anchor.Get());
        effect.SetLocalPosition({0, traits->hat, 0});
        effect.SetLocalTurn({});
    } else {
        constexpr float kFromMiddleToTop = 0.35f;  // metres, of a usual head
        effect.SetPosition(HeadPosition() + Vec3{0, kFromMiddleToTop + traits->hat, 0});
    }
    effect.SetLocalScale(Vec3::One());
}

void ZombieBase::DespawnStunEffect(const PlayerRef& player) {
    const ObjectRef effect = std::exchange(stune_eff, nullptr);
    if (!effect) return;
    // An effect that a gun has brought goes back to the pool of the guns.
    if (player && GunController::spawnPool().IsSpawned(*effect))
        return player->gun->Despawn(*effect, /*assignParent=*/true);
    effect->SetParent(&EffectPoolManager::instance()->Object());
    EffectPoolManager::instance()->DeSpawnEff(effect);
}

// The roots have let go of the enemy, so he walks on.
void ZombieBase::DeactiveRootEffect() {
    beingRoot = false;
    SetMoveSpeed(originalSpeed);
    OnHeldNoLonger();
}

// ---- Locking: the enemy can't walk

void ZombieBase::LockZombie(bool useStun, const ObjectRef& stunEffect) {
    if (CCImmune() || isDead()) return;
    constexpr float kUntilUnlocked = 1000;  // seconds; longer than any battle, so only UnlockZombie ends it
    lockTime = Time::Now() + kUntilUnlocked;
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

// Ends a lock whose time is over. During the player's rage UnlockZombie does nothing, so this function tries
// again, and calls the callback again, in each frame.
void ZombieBase::CheckUnlock() {
    if (!beLocked || Time::Now() <= lockTime) return;
    if (const Unlocked tell = callback) tell(*this);
    UnlockZombie();
}

void ZombieBase::UnlockZombie() {
    if (IsPlayerRaging()) return;
    beLocked = false;
    callback = nullptr;
    const bool hadStunEffect = std::exchange(useStunFx, false);
    if (hadStunEffect) DespawnStunEffect(LastShotPlayer);
    if (!isDead() && IsLiving()) ResumeMove();
}

// ---- Pushing and throwing. These functions only remember that the enemy is pushed or in the air. The kinds
// override them and move the body.
//
// The versions of PushBack differ in whom they push. PushBack moves anybody who isn't immune, and
// PushBackV2(force) only the walkers among the older enemies (src/zombies/classic). With a direction, V2 and
// V3 do the same, and also push enemies in a rush attack.

// Whether the player's double ("hologram") has hit this enemy last. The double pushes nobody.
bool ZombieBase::IsHitByHologram() const { return LastShotPlayer && LastShotPlayer->isHologram; }

bool ZombieBase::CanPushBack() {
    using enum ZombieState;
    return !CCImmune() && stateManager && !IsHitByHologram() && !rushAttack && !IsBossType() &&
           IsOneOf(stateManager->currentState, {Idle, Move, Attack, BeHit, Run, Stand});
}

bool ZombieBase::CanPushBackV2() { return !IsHitByHologram() && IsWalkingKind() && !IsBossType(); }

void ZombieBase::MarkPushBack() {
    constexpr float kPushTime = 0.5f;  // seconds
    isPushBack = true;
    timePushBack = Time::Now() + kPushTime;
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
    constexpr float kAirTime = 1.5f;  // seconds
    isThrowUp = true;
    timeThrowUp = Time::Now() + kAirTime;
}

void ZombieBase::StopThrowUp() {
    if (shadowRenderer) shadowRenderer->SetEnabled(true);
    isThrowUp = false;
    timeThrowUp = 0;
}

// ---- Parasites sit on an enemy's head like a hat. A parasite that has been activated controls its host and
// protects him: until it is dead, he neither dies nor suffers conditions.

bool ZombieBase::hasParasite() { return zombieEquipment && zombieEquipment->Parasite(); }
bool ZombieBase::hasDeactivateParasite() {
    return ZombieBase::hasParasite() && !zombieEquipment->Parasite()->isParasiteActivated;
}

bool ZombieBase::IsZombieActivatedParasite() const {
    const Equipment* parasite = zombieEquipment ? zombieEquipment->Parasite() : nullptr;
    return parasite && parasite->isParasiteActivated && parasite->curHP > 0;
}

}  // namespace Orvale
