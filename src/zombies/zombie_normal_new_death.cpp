#include "battle/camera_slow_motion.h"
#include "battle/gameplay.h"
#include "config/tables/enemies/config_zombie.h"
#include "core/is_one_of.h"
#include "effects/effect_pool_manager.h"
#include "effects/particle_effects.h"
#include "effects/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "engine/physics/collider.h"
#include "engine/physics/ragdoll.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "zombies/body/part_groups.h"
#include "zombies/body/ragdoll_stand_up_helper.h"
#include "zombies/cuts/dismemberment.h"
#include "zombies/d_anim_param.h"
#include "zombies/zombie_effect.h"
#include "zombies/zombie_normal_new.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

using engine::ForceMode, engine::Vec3;

// ---- Death
//
// `hasFallen` is true as soon as the body lies there, `isDeadAlready` only when the death has been counted.
// Between the two, an enemy can be revived.

void ZombieNormalNew::Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) {
    if (isDeadAlready || hasFallen) return;
    hasFallen = true;
    death = {part, skill, strength, skillType};
    boxCollider->SetEnabled(false);
    animator->SetEnabled(false);
    ResetCheckPositionAvailable();
    SetAgentEnable(false);
    ApplyRagdoll(RagdollBoneType::HumanBone, /*despawn=*/false, /*reuseRagdoll=*/false);

    const bool bodyStays = HandleDead(part);
    if (bodyStays && !myRagdollEff) SetRagdollEnable(true);  // without a push the ragdoll is still off
    if (bodyStays && WaitingRevive()) {
        constexpr float TimeWaitRevive = 10;  // seconds
        // The body needs a moment to start moving, or it would seem to have come to rest already.
        frameStartCheckWaitingRevive = engine::Time::Frame() + 2;
        counterCheckWaitingRevive = TimeWaitRevive;
        // Fire and poison end, because each of their ticks would count as another kill.
        beingToxic = false;
        StopOnFire();
        return;
    }
    FinishDeath();
    if (!bodyStays) Despawn(/*force=*/deadByToxic || deadbyexplosion);  // `force` has no effect
}

void ZombieNormalNew::StopAndDie(ZombiePart part, AnimSkill skill, AnimStrength strength,
                                 Skill_Type skillType) {
    hasFallen = true;
    ResetCheckPositionAvailable();
    SetAgentEnable(false);
    BaseDead(part, skill, strength, skillType);
    animator->SetSpeed(1);
    boxCollider->SetEnabled(false);
    // The hit that has killed the enemy still needs his object in this frame.
    if (!HandleDead(part)) DespawnNextFrame();
}

void ZombieNormalNew::DieByClip(ZombiePart part, AnimSkill skill, AnimStrength strength,
                                Skill_Type skillType) {
    if (isDeadAlready) return;
    hasFallen = true;
    SetBool(DAnimParam::IsDead, true);
    ResetCheckPositionAvailable();
    SetAgentEnable(false);
    BaseDead(part, skill, strength, skillType);
    animator->SetSpeed(1);  // the enemy may have been frozen or slowed
}

// `uuid` is new in each life. If the object has already been used for another enemy, nothing happens.
void ZombieNormalNew::DespawnNextFrame() {
    const auto despawn = [this, life = uuid] {
        if (uuid == life) Despawn(/*force=*/false);
    };
    engine::Timer::After(0, despawn, this);
}

void ZombieNormalNew::FinishDeath() {
    counterCheckWaitingRevive.reset();
    BaseDead(death.part, death.skill, death.strength, death.skillType);
    Gameplay::instance()->RemoveZombieWaitingRevive(*this);
}

// Shows how the enemy dies, and returns whether his body stays. `fallsApart` means that shots can tear parts
// off this enemy.
//   Ice has killed him, or he `fallsApart` and no hit has pushed him: the body goes without an effect.
//   He was torn to pieces, poisoned or blown up: an effect plays. The body stays only if he `fallsApart`.
//   Any other hit: the body stays, without its head if the hit was a headshot.
bool ZombieNormalNew::HandleDead(ZombiePart part) {
    const bool fallsApart = Gameplay::IsApplyLogicDismemberPart() &&
                            (zombieConfig->canBeCutOff || zombieConfig->canBeCutOffAfterDead);
    if (isDeadByIceExplosion || (fallsApart && !myRagdollEff)) return false;

    if (isDeadImmediate) {
        if (!fallsApart) ZombieEffect::instance()->PlayEffectExplosionZombie(posEffexplore, LastShotPlayer);
    } else if (deadByToxic) {
        if (const auto cloud = EffectPoolManager::instance()->SpawnEff("Effects/Ef_PoisonExplosion_01"))
            cloud->SetPosition(Position());
    } else if (deadbyexplosion) {
        if (const auto& effects = ParticleEffects::instance()) {
            effects->EffZombieExplosion()->SetPosition(bodyPart ? bodyPart->Position() : Position());
            effects->EffZombieExplosion()->Emit();
        }
    } else {
        if (part == ZombiePart::Head || curHeadHP <= 0) {
            curHeadHP = 0;
            Explode(ZombiePart::Head);
        }
        return true;
    }
    if (!fallsApart) SoundManager::instance()->ZombieExplosivePart(partDead);
    return fallsApart;
}

void ZombieNormalNew::Despawn(bool force) {
    if (counterCheckWaitingRevive) FinishDeath();  // without a body nobody can revive him
    WayPointPath = nullptr;
    ResetCheckPositionAvailable();
    SetAgentEnable(false);
    SetRagdollEnable(false);
    EnableShadow(false);
    animator->SetEnabled(false);
    ZombieBase::Despawn(force);
}

// ---- The ragdoll

// When the ragdoll is switched off, the limbs stay as they lie. RestoreBody puts them back for the next life.
void ZombieNormalNew::SetRagdollEnable(bool on) {
    if (!on) _delayRagdollDisposable.Dispose();
    for (const auto& collider : BipColliders) {
        const auto part = Gameplay::IsApplyLogicDismemberPart() ? collider->Get<FastCollider>() : nullptr;
        collider->SetEnabled(on && (!part || part->isActive));  // a lost limb has no collisions
    }
    if (on && ragdoll) {
        if (const auto rising = Get<RagdollStandUpHelper>()) rising->SetEnabled(false);
        ragdoll->GoLimp();
    }
    for (const auto& body : BipRigidbodies) body->SetEnabled(on);
}

// The forces of hits, about 1500, are far too strong for these ragdolls, so this factor reduces them. In the
// slow motion of the kill-cam the push is weaker still.
float ZombieNormalNew::forceModify() const { return CameraSlowMotion::IsRunning() ? 0.0001f : 0.01f; }

// Pushes the body as the killing hit has prepared it in `myRagdollEff`, at once or after `_delayRagdoll`
// seconds. The arguments are ignored. The other ApplyRagdoll below prepares the push.
void ZombieNormalNew::ApplyRagdoll(RagdollBoneType, bool, bool) {
    if (!myRagdollEff) return;
    const RagdollEffect effect = *myRagdollEff;
    if (_delayRagdoll <= 0) return PushRagdoll(effect, /*isLate=*/false);
    RemoveHoleCap();  // the chest has burst, so the hole that a shot has left in it has to go
    _delayRagdollDisposable = engine::Timer::After(
        _delayRagdoll, [this, effect] { PushRagdoll(effect, /*isLate=*/true); }, this);
}

engine::Routine<> ZombieNormalNew::ApplyRagdolWithDuration(RagdollBoneType boneType, float duration) {
    co_await ZombieBase::ApplyRagdolWithDuration(boneType, duration);
    if (isDead()) co_return;
    SetRagdollEnable(false);
    if (ragdoll) ragdoll->Recover();
}

// `isLate` is for an enemy whose chest has just burst: he falls forward, wherever the hit came from. The
// forces here and in PushCutBody were tuned by eye.
void ZombieNormalNew::PushRagdoll(const RagdollEffect& effect, bool isLate) {
    // A shot may make a forearm spin so fast that it throws the whole body away, so the spin is limited.
    // Jumpers have no limit, because their bodies need the spin to fall over.
    const bool isByBlaster = LastShotPlayer && LastShotPlayer->gun->Is(GunType::Blaster);
    const bool isJumper = IsOneOf(ZOMBIE_TYPE(), {ZombieModel::Jumper, ZombieModel::JumperElite});
    const float fastestSpin = isByBlaster ? 20 : isJumper ? engine::kInfinity : 100;  // radians a second
    SetRagdollEnable(true);
    if (IsOneOf(effect.type, {RagdollEffectType::None, RagdollEffectType::FallDown})) return;
    for (const auto& body : BipRigidbodies) {
        body->SetDrag(1);
        body->SetTurnDrag(5);
        if (isLate)
            body->ApplyForce(Object().Forward() * 400);
        else if (effect.type == RagdollEffectType::Explosion)
            body->ApplyExplosion(effect.explosionPoint, effect.explosionForce * forceModify(),
                                 effect.explosionRadius, 0, ForceMode::Impulse);
        else if (_cutBodyAndLeg)
            PushCutBody(*body);
        else
            body->ApplyForceAt(effect.forcePoint, effect.force * forceModify(), ForceMode::Impulse);
        body->SetSpin(ClampLength(body->Spin(), fastestSpin));
    }
}

// Pushes one body of a ragdoll that has been sawn in two. The trunk flies up and back, the rest forward.
void ZombieNormalNew::PushCutBody(engine::RigidBody& body) {
    const Vec3 forward = Object().Forward(), up = Object().Up();
    const PartRef detector = body.Get<ZombiePartDetectOnHit>();
    if (!detector)
        body.ApplyForce((forward + up * 3).Normalized() * 450);
    else if (Has(PartGroups::Body, detector->part))
        body.ApplyForce((up * 3 - forward).Normalized() * 400, ForceMode::Acceleration);
    else
        body.ApplyForce(forward * 800);
}

// Prepares the push of a killing skill. Dead() then pushes the body with the other ApplyRagdoll.
void ZombieNormalNew::ApplyRagdoll(const PlayerRef& player, Vec3 pointHit, Vec3 dir, bool, Blaster* blaster) {
    if (!PrepareSpecialStatePush(player, pointHit, dir, blaster) &&
        Has(myRagdollState, RagdollState::DeadBySkill))
        PrepareKillingPush(player, pointHit, dir, blaster);
}

// ---- Revival. A Mad Genius is an enemy who can revive others if they have lost no limbs. While a fallen
// enemy waits for that, his death isn't counted. If nobody revives him in time, his death counts.

// Whether the enemy may be revived. He must be whole and killed by a gun, but not by the two guns named here.
// And a Mad Genius must be alive or still to come.
bool ZombieNormalNew::WaitingRevive() {
    if (!LastShotPlayer) return false;
    const auto& gun = LastShotPlayer->gun;
    return LastDamageDealer == gun.Get() && !gun->Is(GunType::Vulcan) && !gun->Is(GunType::SmokingHorizon) &&
           TypeZombieCanRevive() && IsFullParts() &&
           Gameplay::instance()->HadZombieLeftByType(engine::Index(ZombieModel::MadGenius));
}

bool ZombieNormalNew::TypeZombieCanRevive() const { return traits->isRevivable; }

bool ZombieNormalNew::IsFullParts() const {
    using enum ZombiePart;
    return curHeadHP > 0 && CanBuff() &&
           !IsLostPart(Head | LeftArmBelow | RightArmBelow | LeftLegBelow | RightLegBelow);
}

// When the fallen body has come to rest, the Mad Geniuses learn of it. If none of them can revive the enemy,
// or his time is over, his death is counted.
void ZombieNormalNew::UpdateAddWaitingRevive() {
    if (!IsLiving() || !counterCheckWaitingRevive) return;
    const bool mayHaveComeToRest =
        frameStartCheckWaitingRevive && engine::Time::Frame() >= *frameStartCheckWaitingRevive;
    const auto mainBody = static_cast<std::size_t>(IndexMainRigidbody());
    if (mayHaveComeToRest && BipRigidbodies.at(mainBody)->Velocity().SquaredLength() < 0.1f) {
        const bool isReviverNear = Gameplay::instance()->AddZombieWaitingRevive(*this);
        if (!isReviverNear) counterCheckWaitingRevive = 0;
        frameStartCheckWaitingRevive.reset();
        ListIsReviving.clear();
    }
    if (IsReviving()) return;  // the time stands still while somebody is about to revive him
    *counterCheckWaitingRevive -= engine::Time::Delta();
    if (*counterCheckWaitingRevive <= 0) FinishDeath();
}

void ZombieNormalNew::AddListIsReviving(const engine::Ref<ZombieNormalNew>& reviver) {
    if (!IsOneOf(reviver, ListIsReviving)) ListIsReviving.push_back(reviver);
}

void ZombieNormalNew::RemoveListIsReviving(const engine::Ref<ZombieNormalNew>& reviver) {
    std::erase(ListIsReviving, reviver);
}

// The enemy begins to get up. When he stands, ReviveDone gives him his health and his parts back.
void ZombieNormalNew::Revive(float heal) {
    reviveHeal = heal;
    counterCheckWaitingRevive.reset();
    ResetConditions();  // an enemy who was nearly frozen would take minutes to get up
    ForceUnSlowZombie();
    RagdollStandUpHelper::Of(*this).Play(*this);
}

void ZombieNormalNew::ReviveDone() {
    SetRagdollEnable(false);
    hasFallen = false;
    myRagdollEff.reset();
    counterCheckWaitingRevive.reset();
    SetCurTotalHP(totalHP * reviveHeal);
    // If shots can tear parts off, each part gets its share of the new health. Otherwise only the total
    // counts.
    if (CanZombieBeCutOff()) {
        SetPools(CurTotalHP() * HeadHP_Proportion, CurTotalHP() * BodyPartHP_Proportion);
        HandlePartWhenRevive();
    } else {
        misspart = ZombiePart::None;
        SetPools(kEndlessHP, kEndlessHP);
        SetupPartHP();
    }
    numOfDeadPart = 0;
    RestoreParts();
}

}  // namespace Orvale
