#include "zombies/kinds/elite_spitter/zombie_elite_spitter.h"

#include "config/tables/enemies/config_zombie.h"
#include "core/is_one_of.h"
#include "engine/animation/animator.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/particle_system.h"
#include "zombies/behaviours/zombie_state_behaviour.h"

namespace Orvale {

using engine::Time;

constexpr float kTooSlowToBreathe = 0.15f;  // of his usual pace

DESCRIBE(ZombieEliteSpitter, attackRange, angryDuration, attackDuration, cancelAttackHPPercent, smokeL,
         smokeR, flameFire, StartAttack)

// Ends his reaction to a skill, of which his state machine knows nothing.
class OnEliteSpitterBehitSkill : public ZombieStateBehaviour<ZombieEliteSpitter> {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float progress) override {
        if (moment.ComesNow(progress >= normalizedTime)) zombie->Trigger(ZombieState::Idle);
    }

    float normalizedTime = 0.9f;
};
DESCRIBE(OnEliteSpitterBehitSkill, normalizedTime)

void ZombieEliteSpitter::Enter(AppearanceType appType) {
    life = {.cancelAttackHP = CurTotalHP() * cancelAttackHPPercent};
    ZombieWalkMinion::Enter(appType);
}

void ZombieEliteSpitter::InitStateMachine() {
    ZombieWalkMinion::InitStateMachine();
    sm->RegisterState(ZombieState::Howl, this, &ZombieEliteSpitter::StateAngry);
}

void ZombieEliteSpitter::OnStateChangeHandler(StateMachine&) {
    if (!IsIn(ZombieState::Howl)) StopAngry();
    if (!IsIn(ZombieState::Attack)) StopAttack();
}

// ---- His rage and his breath

void ZombieEliteSpitter::StateAngry(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        life.angryTime = angryDuration;
        StartAngry();
    } else if (phase == Phase::Update && (life.angryTime -= Time::Delta()) <= 0) {
        life.wasAngry = true;
        Trigger(ZombieState::Attack);
    }
}

void ZombieEliteSpitter::StartAngry() {
    smokeL->Play();
    smokeR->Play();
    Play("StartAngry", true);
}

void ZombieEliteSpitter::StopAngry() {
    smokeL->Stop();
    smokeR->Stop();
    StopSound("StartAngry", 0);
}

void ZombieEliteSpitter::StateAttack(StateMachine& machine, Phase phase) {
    ZombieWalkMinion::StateAttack(machine, phase);
    if (phase == Phase::Enter) {
        life.canAttack = true;
        SetTurn(engine::Rotation::Look(GetHorizontalDir(GetTargetPosition())));
        Play("StartAttack", false);
    } else if (phase == Phase::Update && life.attackTime > 0 &&
               ((life.attackTime -= Time::Delta()) <= 0 || animSpeed < kTooSlowToBreathe)) {
        Trigger(ZombieState::Idle);
    }
}

void ZombieEliteSpitter::StartAttack() {
    if (!std::exchange(life.canAttack, false)) return;
    life.attackTime = attackDuration;
    flameFire->Play();
    Play("LoopAttack", true);
    burning = StartRoutine(Burn());
}

engine::Routine<> ZombieEliteSpitter::Burn() {
    while (life.attackTime > 0.5f) {
        AttackDone();
        co_await engine::Seconds(1);
    }
}

void ZombieEliteSpitter::StopAttack() {
    life.canAttack = false;
    life.attackTime = 0;
    flameFire->Stop();
    StopSound("LoopAttack", 0);
    burning.Stop();
}

// ---- Hits

void ZombieEliteSpitter::OnBeHit(ZombiePart part, Vec3, double damage) {
    life.receivedDamage += damage;
    if (isBehit || !CanFlinch() || !CanCancelAttack()) return;
    life.behitPart = part;
    life.receivedDamage = 0;
    Flinch();
}

void ZombieEliteSpitter::StateBeHit(StateMachine& machine, Phase phase) {
    ZombieWalkMinion::StateBeHit(machine, phase);
    if (phase == Phase::Exit)
        life.delayAttackTime =
            CanAttackPlayer() && life.wasAngry ? static_cast<float>(zombieConfig->attackSpeed) / 1000 : 0;
}

bool ZombieEliteSpitter::RestsInIdle() {
    if (life.delayAttackTime <= 0) return false;
    life.delayAttackTime -= Time::Delta();
    return true;
}

void ZombieEliteSpitter::PlayAnimBehitNoneCutStateBehit(ZombiePart, AnimSkill skill) {
    using enum AnimSkill;
    if (isDead() || !CanFlinch()) return;
    const BehitSkillType reaction = IsOneOf(skill, {OnFire1, OnFire2, OnFire3}) ? BehitSkillType::Fire
                                    : IsOneOf(skill, {Lightning, Electric})     ? BehitSkillType::Lightning
                                                                                : BehitSkillType::Normal;
    animator->SetTrigger("Behit");
    animator->SetInt("HitType", 2);
    if (reaction == BehitSkillType::Fire)
        animator->SetFloat("BehitType", static_cast<float>(engine::Random::Range(0, 3)));
    animator->SetFloat("BehitSkillType", static_cast<float>(reaction));
}

void ZombieEliteSpitter::LockZombieInDuration(float seconds, Unlocked callback, bool useStun,
                                              const ObjectRef& stunEffect) {
    if (CanFlinch()) Trigger(ZombieState::Idle);  // a jump goes on to its end
    ZombieWalkMinion::LockZombieInDuration(seconds, std::move(callback), useStun, stunEffect);
}

// ---- His animator

void ZombieEliteSpitter::TriggerAnimator(ZombieState state) {
    ZombieWalkMinion::TriggerAnimator(state);
    if (state == ZombieState::Howl) animator->SetTrigger("Angry");
}

void ZombieEliteSpitter::TriggerMove() { animator->SetTrigger("Walk"); }

void ZombieEliteSpitter::TriggerBehit() {
    animator->SetTrigger("Behit");
    animator->SetInt("HitType", life.behitPart == ZombiePart::Head ? 0 : 1);
}

}  // namespace Orvale
