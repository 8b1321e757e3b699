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

void ZombieNormalNew::Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) {
    if (isDeadAlready || hasFallen) return;
    hasFallen = true;
    death = {part, skill, strength, skillType};
    boxCollider->SetEnabled(false);
    animator->SetEnabled(false);
    ResetCheckPositionAvailable();
    SetAgentEnable(false);
    ApplyRagdoll(RagdollBoneType::HumanBone, false, false);

    const bool bodyStays = HandleDead(part);
    if (bodyStays && !myRagdollEff) SetRagdollEnable(true);  // nothing has pushed it
    if (bodyStays && WaitingRevive()) {
        constexpr float TimeWaitRevive = 10;
        frameStartCheckWaitingRevive = engine::Time::Frame() + 2;
        counterCheckWaitingRevive = TimeWaitRevive;
        beingToxic = false;  // each tick of these would count as another kill
        StopOnFire();
        return;
    }
    FinishDeath();
    if (!bodyStays) Despawn(deadByToxic || deadbyexplosion);  // after the kill is counted
}

void ZombieNormalNew::StopAndDie(ZombiePart part, AnimSkill skill, AnimStrength strength,
                                 Skill_Type skillType) {
    hasFallen = true;
    ResetCheckPositionAvailable();
    SetAgentEnable(false);
    BaseDead(part, skill, strength, skillType);
    animator->SetSpeed(1);
    boxCollider->SetEnabled(false);
    if (!HandleDead(part)) DespawnNextFrame();  // the hit that kills him still asks for him
}

void ZombieNormalNew::DieByClip(ZombiePart part, AnimSkill skill, AnimStrength strength,
                                Skill_Type skillType) {
    if (isDeadAlready) return;
    hasFallen = true;
    SetBool(DAnimParam::IsDead, true);
    ResetCheckPositionAvailable();
    SetAgentEnable(false);
    BaseDead(part, skill, strength, skillType);
    animator->SetSpeed(1);  // it may have been frozen or slow
}

void ZombieNormalNew::DespawnNextFrame() {
    engine::Timer::After(
        0,
        [this, life = uuid] {
            if (uuid == life) Despawn(false);
        },
        this);
}

void ZombieNormalNew::FinishDeath() {
    counterCheckWaitingRevive.reset();
    BaseDead(death.part, death.skill, death.strength, death.skillType);
    Gameplay::instance()->RemoveZombieWaitingRevive(*this);
}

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
    if (counterCheckWaitingRevive) FinishDeath();  // nobody can raise him any more
    WayPointPath = nullptr;
    ResetCheckPositionAvailable();
    SetAgentEnable(false);
    SetRagdollEnable(false);
    EnableShadow(false);
    animator->SetEnabled(false);
    ZombieBase::Despawn(force);
}

// ---- Its ragdoll

// Switched off, the limbs stay as they lie; RestoreBody sets them up again.
void ZombieNormalNew::SetRagdollEnable(bool on) {
    if (!on) _delayRagdollDisposable.Dispose();
    for (const auto& collider : BipColliders) {
        const auto part = Gameplay::IsApplyLogicDismemberPart() ? collider->Get<FastCollider>() : nullptr;
        collider->SetEnabled(on && (!part || part->isActive));  // what it has lost bumps into nothing
    }
    if (on && ragdoll) {
        if (const auto rising = Get<RagdollStandUpHelper>()) rising->SetEnabled(false);
        ragdoll->GoLimp();
    }
    for (const auto& body : BipRigidbodies) body->SetEnabled(on);
}

float ZombieNormalNew::forceModify() const { return CameraSlowMotion::IsRunning() ? 0.0001f : 0.01f; }

void ZombieNormalNew::ApplyRagdoll(RagdollBoneType, bool, bool) {
    if (!myRagdollEff) return;
    const RagdollEffect effect = *myRagdollEff;
    if (_delayRagdoll <= 0) return PushRagdoll(effect, false);
    RemoveHoleCap();  // its chest has burst
    _delayRagdollDisposable = engine::Timer::After(
        _delayRagdoll, [this, effect] { PushRagdoll(effect, true); }, this);
}

engine::Routine<> ZombieNormalNew::ApplyRagdolWithDuration(RagdollBoneType boneType, float duration) {
    co_await ZombieBase::ApplyRagdolWithDuration(boneType, duration);
    if (isDead()) co_return;
    SetRagdollEnable(false);
    if (ragdoll) ragdoll->Recover();
}

void ZombieNormalNew::PushRagdoll(const RagdollEffect& effect, bool isLate) {
    // A shot may set a forearm spinning so fast that it flings the body off. Jumpers need theirs to topple.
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

// Sawn in two: the trunk flies up and back, the rest forward.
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

void ZombieNormalNew::ApplyRagdoll(const PlayerRef& player, Vec3 pointHit, Vec3 dir, bool, Blaster* blaster) {
    if (!PrepareSpecialStatePush(player, pointHit, dir, blaster) &&
        Has(myRagdollState, RagdollState::DeadBySkill))
        PrepareKillingPush(player, pointHit, dir, blaster);
}

// ---- Revival: a whole body lies and waits for a mad genius to raise it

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

void ZombieNormalNew::UpdateAddWaitingRevive() {
    if (!IsLiving() || !counterCheckWaitingRevive) return;
    if (frameStartCheckWaitingRevive && engine::Time::Frame() >= *frameStartCheckWaitingRevive &&
        BipRigidbodies.at(static_cast<std::size_t>(IndexMainRigidbody()))->Velocity().SquaredLength() <
            0.1f) {
        if (!Gameplay::instance()->AddZombieWaitingRevive(*this)) counterCheckWaitingRevive = 0;
        frameStartCheckWaitingRevive.reset();
        ListIsReviving.clear();
    }
    if (!IsReviving() && (*counterCheckWaitingRevive -= engine::Time::Delta()) <= 0) FinishDeath();
}

void ZombieNormalNew::AddListIsReviving(const engine::Ref<ZombieNormalNew>& reviver) {
    if (!IsOneOf(reviver, ListIsReviving)) ListIsReviving.push_back(reviver);
}

void ZombieNormalNew::RemoveListIsReviving(const engine::Ref<ZombieNormalNew>& reviver) {
    std::erase(ListIsReviving, reviver);
}

void ZombieNormalNew::Revive(float heal) {
    reviveHeal = heal;
    counterCheckWaitingRevive.reset();
    ResetConditions();  // at the pace at which a skill held him he would be up in some minutes
    ForceUnSlowZombie();
    RagdollStandUpHelper::Of(*this).Play(*this);
}

void ZombieNormalNew::ReviveDone() {
    SetRagdollEnable(false);
    hasFallen = false;
    myRagdollEff.reset();
    counterCheckWaitingRevive.reset();
    SetCurTotalHP(totalHP * reviveHeal);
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
